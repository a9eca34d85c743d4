using System.Collections.Generic;
using System.Linq;
using System.Numerics;

namespace Halvern.Templates;

using Engine;
using Halvern.Battle.Looks;

/// <summary>What is seen of an enemy: its model in parts, the glow that it wears, and how its faction moves and shines.</summary>
internal sealed class EnemyFigure
{
    /// <summary>Their plates are dark, and must stand out against the darkest place.</summary>
    private const float Brightness = 1.25f;

    /// <summary>Of the halo that every small one wears, however small.</summary>
    private const float LeastHalo = 46;

    /// <summary>Before every enemy's hull, behind the player's.</summary>
    private const float BlazeDepth = Depths.Player + 2;

    private static readonly Material Plates = new() { Color = new(Brightness, Brightness, Brightness) };

    /// <summary>Small Creatures stand in their own green light; else they would be as rose as stones, and darker.</summary>
    private static readonly Material SmallFlesh = new() { Color = new(1.5f, 1.85f, 1.5f) };

    private readonly Dictionary<string, ModelRenderer> _parts;

    private EnemyFigure(string model, Color color, float pulse, Material smallPlates, float smallHalo, string[] parts)
    {
        Shape = GameResources.Require<Model>("Models/" + model);
        Color = color;
        // Small ones need their glow to be seen at all; on large ones it is only a breath.
        var radius = float.Max(LeastHalo, 1.1f * Shape.Bounds.Extents.Y);
        var (plates, opacity) = radius > LeastHalo ? (Plates, 0.13f) : (smallPlates, smallHalo);
        _parts = parts.Length == 0
            ? new() { ["body"] = new() { Model = Shape, Material = plates } }
            : parts.Prepend("body").ToDictionary(name => name, name => new ModelRenderer { Model = Shape.Part(name), Material = plates });
        Root = new("Figure")
        {
            Children = [.. _parts.Select(part => new SceneObject(part.Key) { At = part.Value.Model!.Pivot, Components = [part.Value] })],
        };

        var halo = Templates.Lights.Glow(2 * radius, color.WithAlpha(opacity), new(0, 0, Depths.Glows));
        var blaze = Templates.Lights.Glow(1.6f * radius, Color.Clear, new(0, 0, BlazeDepth));
        Halo = new("Halo") { At = new(0, Shape.Bounds.Center.Y, 0), Children = [halo, blaze] };
        Lights = new()
        {
            _renderers = [.. _parts.Values],
            _halo = halo.Require<SpriteRenderer>(),
            _blaze = blaze.Require<SpriteRenderer>(),
            _pulse = pulse,
            // Even at the bottom of its pulse a lamp has nearly its own colour.
            _restingGlow = (1 + pulse * 0.7f) / Brightness,
        };
        Looks = [Lights];
    }

    public Model Shape { get; }

    /// <summary>That of its faction's light.</summary>
    public Color Color { get; }

    /// <summary>How many times as large as its model it is.</summary>
    public float Size { get; private set; } = 1;

    /// <summary>Holds the parts; poses may move and scale it.</summary>
    public SceneObject Root { get; }

    /// <summary>The glows behind and before it; they don't bank.</summary>
    public SceneObject Halo { get; }

    public EnemyLights Lights { get; }

    /// <summary>Components for the enemy's root.</summary>
    public List<Component> Looks { get; }

    public List<ParticleSystem> Boosters { get; } = [];

    /// <summary>A model with hollows, such as the gap between claws, marks the "edge" of its right half from nose to tail.</summary>
    public Vector2[] Outline
    {
        get
        {
            var right = Shape.Marks("edge").Select(mark => mark.AsVector2()).ToArray();
            Vector2[] outline = right.Length == 0
                ? Shape.Outline(cuts: 6)
                : [.. right, .. right.Select(point => point with { X = -point.X }).Reverse()];
            return [.. outline.Select(point => point * Size)];
        }
    }

    /// <summary>The object of a part, standing at its pivot.</summary>
    public SceneObject this[string part] => _parts[part].SceneObject;

    /// <param name="model">Its name below "Models".</param>
    /// <param name="swimming">How it swims.</param>
    /// <param name="parts">What it has beside the part "body". Those with a pivot are stiff; the others swim with the body.</param>
    public static EnemyFigure Creature(string model, Swimming swimming, params string[] parts)
    {
        var figure = new EnemyFigure(model, Palette.Creature, pulse: 0, SmallFlesh, smallHalo: 0.42f, parts);
        swimming._renderers = [.. figure._parts.Values.Where(part => part.Model!.Pivot == default)];
        figure.Looks.Add(swimming);
        return figure;
    }

    /// <summary>It never bends, and a needle of flame burns at each nozzle.</summary>
    public static EnemyFigure Flenarret(string model, params string[] parts)
    {
        var figure = new EnemyFigure(model, Palette.Flenarret, pulse: 0.25f, Plates, smallHalo: 0.3f, parts);
        foreach (var nozzle in figure.Shape.Nozzles)
            figure.AddBooster(nozzle, hasFlame: true);
        return figure;
    }

    public EnemyFigure Enlarged(float size)
    {
        Size = size;
        return this;
    }

    /// <summary>Hangs something on the figure, so that it banks and poses with it.</summary>
    public void Wear(params SceneObject[] things)
    {
        foreach (var thing in things)
            thing.SetParent(Root, keepWorld: false);
    }

    /// <summary>An emitter that leaves a wake while the enemy thrusts.</summary>
    public void AddBooster(Nozzle nozzle, bool hasFlame)
    {
        var wake = new ParticleSystem
        {
            Sprite = GameResources.Require<Sprite>("Effects/glow"),
            PlaysAtOnce = false,
            Color = Color.WithAlpha(0.22f),
            ColorOverLife = Fades.Even,
            SizeOverLife = Curve.Linear(0, 1, 1, 0.4f),
            Rate = 60,
            StartLifetime = 0.3f,
            StartSize = nozzle.Width * 2.4f,
            StaysBehind = true,
        };
        Boosters.Add(wake);
        Wear(new SceneObject("Booster") { At = nozzle.Position + new Vector3(0, 0, 8), Components = [wake] });
        if (hasFlame)
            Wear(Needle(nozzle, wake));
    }

    private static SceneObject Needle(Nozzle nozzle, ParticleSystem booster) => new("Flame")
    {
        At = nozzle.Position + new Vector3(0, 0, 6),
        Components = [new Thrust(), new Flame(), new BoosterThrust { _booster = booster }],
        Children =
        [
            new("Needle")
            {
                Scaled = new(nozzle.Width / 16, nozzle.Width * 4.5f / 70, 1),
                Components = [Templates.Lights.Of("Effects/flame-violet", Color.White, Facing.Upright)],
            },
        ],
    };
}
