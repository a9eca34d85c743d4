using System;
using System.Numerics;
using Engine;

namespace Halvern.Templates;

using Halvern.Battle.Effects;

/// <summary>Lightning that flashes and fades, each bolt elsewhere.</summary>
internal sealed record Bolts : EffectPart
{
    public Bolts() => Seconds = 0.16f;

    /// <summary>How far from the middle they end.</summary>
    public required float Radius { get; init; }

    /// <summary>The share of the radius at which they begin.</summary>
    public float From { get; init; }

    /// <summary>The degrees that they go round on their way.</summary>
    public float Sweep { get; init; }

    /// <summary>Lets them come from elsewhere and strike the middle.</summary>
    public Func<Vector2?>? Source { get; init; }

    protected override ParticleSystem Pieces() => new()
    {
        Shape = new BoltShape(From, Sweep, Source),
        StartSize = 2 * Radius,
        IsTurnedAnyhow = true,
        ColorOverLife = Fades.Even,
    };
}

/// <summary>Needles, or another picture, evenly around a circle and pointing outward.</summary>
internal sealed record Crown : Figure
{
    public Crown() => Sprite = "needle";

    public required int Points { get; init; }

    /// <summary>Of one, whatever the radius and the effect's scale.</summary>
    public required Vector2 Size { get; init; }

    protected override IParticleShape Shape => new CrownShape(GameResources.Require<Sprite>($"Effects/{Sprite}"), Points, Size);
}

/// <summary>Small signs or lines that appear anywhere in a circle, drift evenly towards their heading and fade.</summary>
internal sealed record Signs : EffectPart
{
    public required float Within { get; init; }

    public required float Size { get; init; }

    public float Speed { get; init; }

    /// <summary>Degrees around the heading in which they leave.</summary>
    public float Cone { get; init; }

    /// <summary>They stand upright in the view, instead of pointing towards their heading.</summary>
    public bool IsUpright { get; init; }

    protected override ParticleSystem Pieces() => new()
    {
        LiesWithObject = !IsUpright,
        Radius = Within,
        StartSize = Size,
        SizeSpread = 0.25f,
        LifetimeSpread = 0.2f,
        StartSpeed = Speed,
        SpeedSpread = 0.25f,
        Cone = Cone,
        ColorOverLife = new((0, Color.White.WithAlpha(0)), (0.15f, Color.White), (0.6f, Color.White), (1, Color.White.WithAlpha(0))),
    };
}
