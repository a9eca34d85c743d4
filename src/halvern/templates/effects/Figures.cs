using Engine;

namespace Halvern.Templates;

using Halvern.Battle.Effects;

/// <summary>A single picture in the effect's middle, lying as the effect does. It grows, slowing, and fades.</summary>
internal record Figure : EffectPart
{
    /// <summary>Half its longer side, when it is full.</summary>
    public required float Radius { get; init; }

    /// <summary>The share of its radius at which it begins; above 1 it shrinks.</summary>
    public float From { get; init; } = 1;

    /// <summary>Degrees a second, counter-clockwise.</summary>
    public float Spin { get; init; }

    public bool IsTurnedAnyhow { get; init; }

    protected virtual ColorRamp OwnFade => Fades.Even;

    protected virtual Curve OwnGrowth => new(new(0, From, 0, (Stays ? 4 : 2) * (1 - From)), new(Stays ? 0.5f : 1, 1));

    protected virtual IParticleShape? Shape => null;

    protected sealed override ParticleSystem Pieces() => new()
    {
        Shape = Shape,
        StartSize = 2 * Radius,
        LiesWithObject = true,
        IsTurnedAnyhow = IsTurnedAnyhow,
        SharedSpin = Spin,
        ColorOverLife = OwnFade,
        SizeOverLife = OwnGrowth,
    };
}

/// <summary>A soft light.</summary>
internal sealed record Glow : Figure
{
    public Glow() => Sprite = "glow";

    protected override ColorRamp OwnFade => Fades.Quick;
}

/// <summary>A thin star that is there at once and shrinks away.</summary>
internal sealed record Flash : Figure
{
    public Flash() => (Sprite, Seconds) = ("flash", 0.1f);

    protected override ColorRamp OwnFade => Fades.Late;

    protected override Curve OwnGrowth => Stays ? base.OwnGrowth : Curve.EaseInOut(0, 1, 1, 0.35f);
}

/// <summary>The faceted ball of an explosion: full in a third of its time, then it falls in. It wants a glow behind it.</summary>
internal sealed record Ball : Figure
{
    /// <summary>The pictures have clear space around their ball.</summary>
    private const float Full = 48 / 42f;

    /// <summary>Orange is a kill; "explosion-creature", "-flenarret" and "-optical" are blasts that hurt.</summary>
    public Ball() => (Sprite, IsSolid, IsTurnedAnyhow, Spin, Seconds) = ("explosion", true, true, 40, 0.35f);

    protected override ColorRamp OwnFade => new((0.85f, Color.White), (1, Color.White.WithAlpha(0)));

    protected override Curve OwnGrowth => new(new(0, 0.45f, 0, 4), new(1 / 3f, Full), new(1, 0, -3.4f));
}

/// <summary>A ring that runs outward and fades.</summary>
internal record Ring : Figure
{
    public Ring() => From = 0.3f;

    /// <summary>Of its line, whatever the radius and the effect's scale.</summary>
    public float Width { get; init; } = 2;

    /// <summary>How much of its colour fills it, 0 to 1.</summary>
    public float Wash { get; init; }

    protected override IParticleShape Shape => new RingShape(Width, Wash, IsDashed: false);
}

/// <summary>The dashed ring that shows how far a harm will reach. It stays.</summary>
internal sealed record ReachRing : Ring
{
    public ReachRing() => (From, Width, Wash, Stays, Spin) = (1, 3, 0.06f, true, 4);

    protected override IParticleShape Shape => new RingShape(Width, Wash, IsDashed: true);
}

/// <summary>Grows evenly inside a <see cref="ReachRing"/>, and meets it as its seconds end.</summary>
internal sealed record FillingRing : Ring
{
    public FillingRing() => (From, Wash) = (0, 0.1f);

    protected override ColorRamp OwnFade => Fades.Rising;

    protected override Curve OwnGrowth => Curve.Linear(0, From, 1, 1);
}
