using System;
using Engine;
using Halvern.Battle.UI;

namespace Halvern.Templates;

/// <summary>The turret button, and the parts that all buttons of the HUD share.</summary>
internal static class HudButtons
{
    public static SceneObject Turrets(Rectangle place)
    {
        var frame = new Overlay("Battle/turret-frame", Palette.Holo, Outset: 4);
        var looks = new Looks
        {
            Normal = new() { Sprite = "frames/button-24", Overlays = [Buttons.Halo(24, Palette.Holo.WithAlpha(0.7f)), frame] },
            Hovered = new() { Sprite = "frames/selected-24", Overlays = [Buttons.Halo(24, Palette.Holo), Buttons.Bold(24, Palette.Holo), frame] },
            Pressed = Buttons.Pressed(24),
        };
        var button = new SceneObject("Button", Place.Fill(), new Image(), new Button { Looks = looks })
        {
            Children =
            [
                Frames.Scan(24),
                Icons.Of("turret", Place.Top(0, 26, 72, 72)),
                Texts.Of(StringTable.GetText("BattleHUD_Turrets"), Place.Bottom(0, 14, 146, 32), TextStyles.Label with { Size = 22 }, Palette.Holo),
            ],
        };
        var opening = new Opening();
        var management = new TurretManagementButton
        {
            _buttonGuide = opening.Guide,
            _buttonGuideOutline = opening.Outline,
            _blocker = opening.Blocker,
            _button = button.Require<Button>(),
        };
        return new("Turrets", place, management) { Children = [button, .. opening.Parts] };
    }

    /// <summary>Unseen, and swallows touches.</summary>
    public static SceneObject Cover(Rectangle place) => new("Cover", place, new Image(Color.Clear) { IsTouchTarget = true });

    /// <summary>Widgets that are seen while a button is held down.</summary>
    public static SceneObject WhileHeld(Control control, params ReadOnlySpan<SceneObject> content) =>
        new("Held", Place.Fill(), new Group(), new ShownWhileHeld(control)) { Children = [.. content] };

    /// <summary>The stone and the core, of which a button keeps one.</summary>
    public static SceneObject[] Currencies(Func<Rectangle> place) => [Icons.Of("stone", place(), Palette.Stone), Icons.Of("core", place(), Palette.Core)];

    /// <summary>Darkens a button that the player doesn't have yet.</summary>
    public static SceneObject Lock(int cut, Rectangle padlock) => new("Lock", Place.Fill(2), new Image($"frames/fill-{cut}") { Color = Palette.Space.WithAlpha(0.8f) })
    {
        Children = [Icons.Of("lock", padlock, Palette.Faint)],
    };

    /// <summary>What a button grows out of, and what covers it meanwhile.</summary>
    public sealed class Opening
    {
        public Opening() => Parts = [new("Guide", Place.Fill(), Guide), new("Outline", Place.Fill(), Outline), Blocker];

        public Image Guide { get; } = new(Palette.Holo.WithAlpha(0.45f));

        public Image Outline { get; } = new("Battle/guide") { Color = Palette.Holo };

        public SceneObject Blocker { get; } = Dialogs.Blocker();

        public SceneObject[] Parts { get; }
    }
}
