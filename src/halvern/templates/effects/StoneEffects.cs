using Engine;

namespace Halvern.Templates;

using Halvern.Battle.effects;
using Halvern.Battle.Looks;

/// <summary>How a power stone ends: lost, or in the ship and on its counter.</summary>
internal static class StoneEffects
{
    /// <summary>Dull on purpose: it neither hurts nor pays.</summary>
    [Template("Effects/PowerStone_Explosion")]
    private static SceneObject Explosion() => new OneShot("PowerStone_Explosion")
    {
        Parts =
        [
            new Glow { Radius = 40, Color = Palette.Stone.WithAlpha(0.5f), IsSolid = true, Seconds = 0.3f },
            new Ring { Radius = 34, Width = 1.5f, Color = Palette.Stone.WithAlpha(0.6f), IsSolid = true, Seconds = 0.35f },
            new Shards { Count = 7, Reach = 36, Size = 10, Color = Color.Hex("#B32A5E") },
        ],
    };

    /// <summary>The last stretch of a collected stone. Its up axis points to the ship; nothing of it is white, as a hit would be.</summary>
    [Template("Effects/PowerStone_Arrival")]
    private static SceneObject Arrival() => new OneShot("PowerStone_Arrival")
    {
        Parts =
        [
            new Figure { Sprite = "trail", Radius = 45, At = new(0, 10), Color = Palette.Stone, IsSolid = true, Seconds = 0.14f },
            new Glow { Radius = 36, From = 0.6f, At = new(0, 50), Color = Palette.Stone.WithAlpha(0.6f), IsSolid = true, Seconds = 0.25f },
            new Figure { Sprite = "stone", Radius = 4, From = 3, At = new(0, 45), IsSolid = true, Seconds = 0.16f },
        ],
    };

    [Template("Effects/PowerStoneGainS")]
    private static SceneObject SmallGain() => Gain("PowerStoneGainS", size: 100, strength: 0.7f);

    [Template("Effects/PowerStoneGainM")]
    private static SceneObject MiddleGain() => Gain("PowerStoneGainM", size: 130, strength: 0.85f);

    [Template("Effects/PowerStoneGainL")]
    private static SceneObject LargeGain() => Gain("PowerStoneGainL", size: 170, strength: 1);

    /// <summary>A ring that leaves the counter's icon.</summary>
    private static SceneObject Gain(string name, float size, float strength) => new(name, Place.Center(size, size),
        new Image("Effects/ring") { Color = Palette.Stone.WithAlpha(strength) },
        new UIEffect { _sizeRate = 18, _maxSize = size },
        new FadeWithProgress());
}
