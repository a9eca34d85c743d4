using Engine;

namespace Halvern.Templates;

/// <summary>Pieces that are thrown out, slowing.</summary>
internal abstract record Spray : EffectPart
{
    /// <summary>They have lost all but a twentieth of their speed when they die.</summary>
    private const float Slowing = 3;

    /// <summary>How far they fly, on average.</summary>
    public required float Reach { get; init; }

    /// <summary>The longer side of one piece.</summary>
    public float Size { get; init; } = 10;

    /// <summary>Degrees around <see cref="EffectPart.Heading"/> in which they leave.</summary>
    public float Cone { get; init; } = 360;

    /// <summary>They start anywhere within this distance.</summary>
    public float Within { get; init; }

    protected override ParticleSystem Pieces()
    {
        var system = Look();
        system.StartSize = Size;
        system.SizeSpread = 0.35f;
        system.LifetimeSpread = 0.2f;
        system.StartSpeed = Reach * Slowing / Seconds;
        system.SpeedSpread = 0.3f;
        system.Drag = Slowing / Seconds;
        system.Cone = Cone;
        system.Radius = Within;
        return system;
    }

    protected abstract ParticleSystem Look();
}

/// <summary>Short bright lines along their way.</summary>
internal sealed record Sparks : Spray
{
    public Sparks() => (Sprite, Count) = ("streak", 6);

    protected override ParticleSystem Look() => new() { Stretch = 0.012f, ColorOverLife = Fades.Late, SizeOverLife = Curve.EaseInOut(0.4f, 1, 1, 0.5f) };
}

/// <summary>Solid splinters that tumble.</summary>
internal sealed record Shards : Spray
{
    public Shards() => (Sprite, IsSolid, Count, Seconds) = ("shard-3", true, 9, 0.5f);

    /// <summary>The most degrees a second.</summary>
    public float Spin { get; init; } = 500;

    /// <summary>Else they start along their heading.</summary>
    public bool IsTurnedAnyhow { get; init; } = true;

    protected override ParticleSystem Look() => new()
    {
        LiesWithObject = !IsTurnedAnyhow,
        IsTurnedAnyhow = IsTurnedAnyhow,
        Spin = Spin,
        ColorOverLife = Fades.Late,
        SizeOverLife = Curve.EaseInOut(0.3f, 1, 1, 0.6f),
    };
}

/// <summary>Soft clouds or motes that swell as they fade.</summary>
internal sealed record Puffs : Spray
{
    public Puffs() => (Sprite, Count, Seconds, Size) = ("smoke", 5, 0.6f, 40);

    protected override ParticleSystem Look() =>
        new() { IsTurnedAnyhow = true, ColorOverLife = Fades.Even, SizeOverLife = Curve.Linear(0, 0.5f, 1, 1) };
}

/// <summary>Sparks that start all around and fall to the middle, faster and faster.</summary>
internal sealed record InwardSparks : EffectPart
{
    public InwardSparks() => (Sprite, Count, Seconds) = ("streak", 12, 0.5f);

    public required float Radius { get; init; }

    public float Size { get; init; } = 10;

    protected override ParticleSystem Pieces() => new()
    {
        RunsInward = true,
        Radius = Radius,
        StartSize = Size,
        SizeSpread = 0.25f,
        LifetimeSpread = 0.15f,
        Stretch = 0.03f,
        ColorOverLife = Fades.Rising,
    };
}
