/*
 * Lays out a column of buttons, each bound to a method of one TestHttp, beside a frame for the
 * reply. The table of labels and actions drives the column, so a new request needs only a new
 * entry there.
 */
using System;
using System.Collections.Generic;
using System.Linq;

namespace Halvern.Templates;

using Engine;

/// <summary>A developer's screen: a button for each request to the game server, and its reply.</summary>
internal static class TestHttpScreen
{
    [Scene("TestHttp")]
    private static IReadOnlyList<SceneObject> Scene()
    {
        var reply = new Text("", TextStyles.Body) { Align = Anchor.TopLeft, Wraps = true };
        // The test writes into the same Text that the frame shows below, so both must get this one
        // object.
        var test = new TestHttp { _requestText = reply };
        (string Label, Action Send)[] requests =
        [
            ("Login", test.Login),
            ("Tutorial complete", test.TutorialComplete),
            ("Select battleship 0", () => test.SelectBattleship(0)),
            ("Battleships", test.Battleships),
            ("Add Dreadnought", () => test.AddBattleship(
                "Dreadnought", ["Battleship_PhysicalTurret", "Battleship_OpticalTurret", "Battleship_PowerStone"], ["AMT"], ["Dread_Vulcan"])),
            ("Upgrade tier", () => test.UpgradeTierBattleship(battleshipServerId: 1, currentTier: 2, cost: 0)),
            ("Security", test.SecurityTest),
            ("Time stamp", test.TimeStempTest),
            ("Event", test.UIEvent),
        ];
        return
        [
            new("TestHttp", Place.Screen(), new Canvas(), test)
            {
                // Buttons are 64 high and start 80 apart, which leaves gaps of 16; the ninth
                // starts at 48 + 8 * 80 = 688. They end at 48 + 480 = 528, clear of the reply's
                // frame at 576.
                Children =
                [
                    .. requests.Select((request, row) => Buttons.Glass(request.Label, Place.TopLeft(48, 48 + row * 80, 480, 64), request.Send)),
                    Frames.Glass(Place.Fill(576, 48, 48, 48), 24, new SceneObject("Reply", Place.Fill(24), reply)),
                ],
            },
        ];
    }
}
