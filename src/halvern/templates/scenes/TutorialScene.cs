/*
 * Sets up the tutorial battle: a HUD and turret window, with a guide canvas that dims, blocks and
 * points. `Scene` makes the parts first, hands their images, rectangles and effects to a
 * TutorialStageController, and then nests the same parts in the Guide object. Controller and tree
 * share these objects, so making a part anew for one of them would break the link.
 */
using System.Collections.Generic;
using System.Linq;
using System.Numerics;
using Engine;

namespace Halvern.Templates;

using Halvern.Battle;
using Halvern.Battle.Effects;
using Halvern.Battle.Looks;
using Halvern.Battle.StageControllers;
using Halvern.Battle.UI;

internal static class TutorialScene
{
    private static readonly Color Dimmed = Color.Hex("#02050A").WithAlpha(0.6f);

    [Scene("Tutorial")]
    private static IReadOnlyList<SceneObject> Scene()
    {
        // Ship, turrets and skills come from a new starting profile and not from the player's own,
        // so the tutorial begins with the same equipment for everybody.
        var (hud, turretWindow, profile) = (Hud.Make(), TurretWindow.Make(), StartingProfile.Data());
        var turretBlind = TurretBlind();
        var blind = Blind();
        var blocker = HudButtons.Cover(Place.Fill());
        // Made on its own because the controller needs it before the Stone object exists. Stone's
        // clear image is the touch target that gives the click a surface.
        var stone = new Button();
        var (toPress, toSee) = (Highlight(Pointers()), Highlight([]));
        // At its usual place it would hide the first card of the turret window.
        var voice = OperatorPanels.Make(Place.TopRight(48, 24, OperatorPanels.Width, OperatorPanels.Height));
        var fade = new Image(Color.Black.WithAlpha(0)) { Enabled = false };
        var controller = new TutorialStageController
        {
            _battleship = profile.Battleship,
            _turrets = profile.Turrets,
            _skills = profile.Skills,
            _operatingSystem = voice.Require<OperatingSystem>(),
            _turretManagementWindow = turretWindow.FindBelow<TurretManagementWindow>()!,
            _TurretBlind = turretBlind.Require<Image>(),
            _blind = blind,
            _BlindPanels = blind.Require<SoftBlind>()._panels,
            _blocker = blocker,
            _invisibleButton = stone,
            _effect = toPress.Require<TutorialEffect>(),
            _effect1 = toSee.Require<TutorialEffect>(),
            _turretButtonEffectPosition = hud.FindBelow<TurretManagementButton>()!.SceneObject.Rectangle,
            _resumeButtonEffectPosition = turretWindow.FindBelow<TurretManagementWindow>()!._resumeButton.Rectangle,
            _powerStoneIndicatorEffectPosition = hud.FindBelow<PowerStoneIndicator>()!.SceneObject.Rectangle,
            _fadeScreen = fade,
            _hideCanvasGroups = Hud.GroupsOf(hud),
        };
        stone.Clicked += controller.OnResourceGet;

        // Later children lie over earlier ones: Stone follows the full-screen blocker so that it
        // can still be pressed, and Fade comes last to cover the rest of the guide.
        var guide = new SceneObject("Guide", Place.Screen(), new Canvas(ScreenOrder.Tutorial))
        {
            Children =
            [
                turretBlind,
                blind,
                blocker,
                new("Stone", Place.Center(210, 210), new Image(Color.Clear) { IsTouchTarget = true }, stone),
                toPress,
                toSee,
                voice,
                new("Fade", Place.Fill(), fade),
            ],
        };
        return BattleScene.Of(controller, hud, turretWindow, BattleDialogs.Restart(), guide);
    }

    private static SceneObject Blind()
    {
        SceneObject[] panels = [Panel(), Panel(), Panel(), Panel()];
        var edge = new Image("Battle/gap");
        // SoftBlind gets the panels' rectangles in array order, and `Scene` reads them back from
        // it for the controller. The edge image follows the panels so that it is drawn over them.
        return new("Blind", Place.Fill(), new Group(), new SoftBlind { _panels = [.. panels.Select(panel => panel.Rectangle)], _edge = edge })
        {
            Children = [.. panels, new("Gap", Place.Fill(), edge)],
        };
    }

    /// <summary>It has no size until the first gap is cut.</summary>
    private static SceneObject Panel() =>
        new("Panel", Place.Fill(left: 0, bottom: 0, right: Camera.ViewSize.X, top: 0), new Image(Dimmed) { IsTouchTarget = true });

    /// <summary>Dims the two strips that the panels leave open above and below the bases, and takes no clicks.</summary>
    private static SceneObject TurretBlind()
    {
        var gap = TutorialStageController.Framing.TurretBases;
        // The upper strip is a child of the lower one, so its x counts from `gap.Left` and is 0.
        // Its y can be plain `gap.Top` only because the parent starts at the bottom of the screen;
        // moving the parent up would shift both.
        return new("Below the bases", Place.BottomLeft(gap.Left, 0, gap.LowerLeft - gap.Left, gap.Bottom), new Image(Dimmed))
        {
            Children = [new("Above the bases", Place.BottomLeft(0, gap.Top, gap.UpperLeft - gap.Left, Camera.ViewSize.Y - gap.Top), new Image(Dimmed))],
        };
    }

    private static SceneObject Highlight(SceneObject[] pointers) => new(
        "Highlight",
        Place.Center(200, 200),
        new Image(
            "frames/bold-24",
            new Overlay("Battle/highlight", Palette.Holo.WithAlpha(0.2f), Outset: 9),
            new Overlay("Effects/glow", Palette.Holo.WithAlpha(0.2f), Outset: 160))
        {
            Color = Palette.Text,
        },
        new TutorialEffect { _ignoreTimeScale = true, _sizeRate = 28, _guideImages = [.. pointers.Select(pointer => pointer.Require<Image>())] })
    {
        Children = pointers,
    };

    /// <summary>They ride on the corners, of which two are cut.</summary>
    private static SceneObject[] Pointers() =>
    [
        Pointer(Anchor.TopLeft, degrees: 45, outset: 0),
        Pointer(Anchor.BottomLeft, degrees: 135, outset: 10),
        Pointer(Anchor.BottomRight, degrees: 225, outset: 0),
        Pointer(Anchor.TopRight, degrees: 315, outset: 10),
    ];

    private static SceneObject Pointer(Vector2 corner, float degrees, float outset)
    {
        // Both anchors sit on the corner, so SizeDelta is the full size, 36 by 22. The normalized
        // direction from the centre makes `outset` a true distance: 10 at the lower left moves the
        // pointer about 7 left and 7 down, and 0 leaves it on the corner.
        var place = new Rectangle { AnchorMin = corner, AnchorMax = corner, AnchoredPosition = Maths.Normalize(corner - Anchor.Center) * outset, SizeDelta = new(36, 22) };
        return new("Pointer", place, new Image("Battle/pointer") { Color = Palette.Holo }) { Turned = new(0, 0, degrees) };
    }
}
