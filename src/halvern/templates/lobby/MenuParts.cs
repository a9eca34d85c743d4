using System;
using Engine;

namespace Halvern.Templates;

/// <summary>What the lobby's menus have in common: a head, a stage from 128 to 888, and a bottom row.</summary>
internal static class MenuParts
{
    private static readonly TextStyle Action = new(40) { IsBold = true, IsCapitals = true, Spacing = 4 };

    public static SceneObject BackButton(Action? clicked = null) => Buttons.Icon("back", Place.TopLeft(48, 40, 64, 64), clicked);

    /// <summary>An empty title between the back button and the purse.</summary>
    public static SceneObject Title() =>
        new("Title", Place.Left(136, 468, 970, 64), new Text("", TextStyles.Title) { Color = Palette.Text, Align = Anchor.Left }, new ShrinksToFit());

    /// <summary>It is 1824 x 120.</summary>
    public static SceneObject BottomRow(params SceneObject[] content) => new("Bottom row", Place.Bottom(0, 48, 1824, 120)) { Children = content };

    /// <summary>The filled button at the right end of the bottom row.</summary>
    public static SceneObject MainButton(string label, Action? clicked = null)
    {
        var button = Buttons.Primary(label, Place.Right(0, 0, 420, 120), clicked);
        Buttons.LabelOf(button).Style = Action;
        return button;
    }

    /// <summary>The sign of act points before the cost on a start button.</summary>
    public static SceneObject PointsIcon(float size, Button start) => new("Points", Place.Center(size, size), new Image("icons/ap"), new WarnsWhileLocked(start));

    /// <summary>The thin frame around a stage. It grows from its middle.</summary>
    public static SceneObject Outline(float left, float width) =>
        new("Outline", Place.Center(left + width / 2 - 960, 32, width + 8, 768), new Image("frames/stage"));
}
