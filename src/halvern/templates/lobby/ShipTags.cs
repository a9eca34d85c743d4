using System.Linq;
using Engine;

namespace Halvern.Templates;

/// <summary>The small signs that tell how far a thing has come, and that it can go further.</summary>
internal static class ShipTags
{
    private static readonly TextStyle LevelStyle = new(25) { IsBold = true, Spacing = 1 };

    /// <summary>The badges of all tiers, from the first on.</summary>
    public static Sprite[] Tiers() => [.. Enumerable.Range(1, Hulls.Tiers).Select(tier => GameResources.Require<Sprite>($"Tiers/{tier}"))];

    /// <summary>The number for a <see cref="Level"/>.</summary>
    public static Text LevelNumber() => new("", LevelStyle) { Color = Palette.Ink };

    /// <summary>A filled tag, about 100 wide.</summary>
    public static SceneObject Level(Text number, Rectangle place) => new("Level", place, new Image("frames/fill-8") { Color = Palette.Holo })
    {
        Children =
        [
            Texts.Of(StringTable.GetText("UpgradeMenu_Level"), Place.Center(-19, 0, 36, 32), LevelStyle, Palette.Ink),
            new("Number", Place.Center(20, 0, 36, 32), number),
        ],
    };

    /// <summary>Says that something can be bought now; it keeps to the upper right corner.</summary>
    public static SceneObject Upgradable(float size) => new("Upgradable", Place.TopRight(12, 12, size, size), new Image("frames/fill-8") { Color = Palette.Holo })
    {
        Children = [Icons.Of("rise", Place.Fill(size / 6), Palette.Ink)],
    };
}
