using System.Linq;
using System.Numerics;
using Engine;

namespace Halvern.Templates;

/// <summary>
/// One layer of an effect. It comes once, unless it <see cref="Stays"/>, comes <see cref="Every"/> so often or streams at
/// a <see cref="Rate"/>.
/// </summary>
internal abstract record EffectPart
{
    /// <summary>Small, since an effect's scale stretches it too.</summary>
    private const float LayerDepth = 0.01f;

    /// <summary>The picture below "Effects/".</summary>
    public string Sprite { get; init; } = "";

    public Color Color { get; init; } = Color.White;

    /// <summary>It covers what lies below; else it adds its light.</summary>
    public bool IsSolid { get; init; }

    /// <summary>How long each piece lives. One that stays comes in half of this and goes in the other half.</summary>
    public float Seconds { get; init; } = 0.3f;

    public float Delay { get; init; }

    /// <summary>How many pieces come at once.</summary>
    public int Count { get; init; } = 1;

    public bool Stays { get; init; }

    /// <summary>Seconds after which it comes again.</summary>
    public float Every { get; init; }

    /// <summary>Pieces a second, in place of <see cref="Count"/>.</summary>
    public float Rate { get; init; }

    /// <summary>How long it stays, comes again or streams; in a looping effect, 0 is until the stop.</summary>
    public float Lasts { get; init; }

    public Vector2 At { get; init; }

    /// <summary>Degrees from the effect's up axis, counter-clockwise.</summary>
    public float Heading { get; init; }

    /// <summary>How far it lies behind the effect's own depth: the difference of two <see cref="Depths"/>.</summary>
    public float Behind { get; init; }

    /// <summary>Its pieces stay where they came when the effect moves on.</summary>
    public bool StaysBehind { get; init; }

    /// <summary>Its colour over a piece's life, in place of the kind's own; see <see cref="Fades"/>.</summary>
    public ColorRamp? Fade { get; init; }

    /// <summary>Its size over a piece's life, in place of the kind's own.</summary>
    public Curve? Growth { get; init; }

    public SceneObject Make(int layer, bool isLooping)
    {
        var system = Pieces();
        system.PlaysAtOnce = false;
        system.Sprite = Sprite == "" ? null : GameResources.Require<Sprite>($"Effects/{Sprite}");
        system.Material = IsSolid ? Material.Default : Material.Additive;
        system.Color = Color;
        system.ColorOverLife = Fade ?? (Stays ? Fades.InAndOut : system.ColorOverLife);
        system.SizeOverLife = Growth ?? system.SizeOverLife;
        system.StartLifetime = Seconds;
        system.StaysBehind = StaysBehind;
        Schedule(system, isEndless: isLooping && Lasts == 0);
        return new(GetType().Name) { At = new(At, Behind - layer * LayerDepth), Turned = new(0, 0, Heading), Components = [system] };
    }

    /// <summary>For a thing that is no effect: it begins whenever that appears.</summary>
    public SceneObject MakeRunning()
    {
        var made = Make(layer: 0, isLooping: true);
        made.Require<ParticleSystem>().PlaysAtOnce = true;
        return made;
    }

    /// <summary>How the pieces of this kind look and move.</summary>
    protected abstract ParticleSystem Pieces();

    private void Schedule(ParticleSystem system, bool isEndless)
    {
        system.StartDelay = Delay;
        system.HoldsAt = Stays ? 0.5f : 0;
        system.Rate = Rate;
        system.Loops = isEndless && Every > 0;
        system.Duration = !isEndless ? Lasts : Every > 0 ? Every : float.PositiveInfinity;
        var times = Rate > 0 ? 0 : Every > 0 && !isEndless ? 1 + (int)(Lasts / Every) : 1;
        system.Bursts = [.. Enumerable.Range(0, times).Select(time => (time * Every, Count))];
    }
}

/// <summary>How pieces come and go over their life.</summary>
internal static class Fades
{
    private static readonly Color Gone = Color.White.WithAlpha(0);

    /// <summary>Bright at once, most of it soon gone.</summary>
    public static readonly ColorRamp Quick = new((0, Color.White), (0.4f, Color.White.WithAlpha(0.45f)), (1, Gone));

    public static readonly ColorRamp Even = new((0, Color.White), (1, Gone));

    /// <summary>Whole for most of its life.</summary>
    public static readonly ColorRamp Late = new((0.6f, Color.White), (1, Gone));

    public static readonly ColorRamp InAndOut = new((0, Gone), (0.5f, Color.White), (1, Gone));

    /// <summary>Brightest at its end, for whatever gathers.</summary>
    public static readonly ColorRamp Rising = new((0, Gone), (0.3f, Color.White.WithAlpha(0.6f)), (1, Color.White));
}
