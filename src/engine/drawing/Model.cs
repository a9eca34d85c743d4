using System;
using System.Collections.Generic;
using System.Linq;
using System.Numerics;

namespace Engine;

/// <summary>A solid, flat-shaded thing of plain colours, such as a hull.</summary>
public sealed class Model : IDisposable
{
    private readonly Model?[] _parts;

    internal Model(MeshFile content)
    {
        Content = content;
        Bounds = Bounds.Around(content.Positions);
        _parts = new Model[content.Parts.Length];
    }

    public string Name { get; init; } = "";

    public Bounds Bounds { get; }

    /// <summary>Where a part's own origin lies in the whole model: its object stands there, and turns about it.</summary>
    public Vector3 Pivot { get; private init; }

    /// <summary>Where turrets stand on a hull, in its own space.</summary>
    public Vector3[] TurretBases => Content.TurretBases;

    /// <summary>Where flames leave a hull.</summary>
    public Nozzle[] Nozzles => Content.Nozzles;

    /// <summary>Where running lights blink on a hull.</summary>
    public Vector3[] Lamps => Content.Lamps;

    /// <summary>The soft lights that it wears.</summary>
    public ModelGlow[] Glows => Content.Glows;

    internal int Key { get; } = Rendering.NewKey();

    internal MeshFile Content { get; }

    /// <summary>A named part as a model of its own, so that it can move alone.</summary>
    public Model Part(string name)
    {
        var index = Array.FindIndex(Content.Parts, part => part.Name == name);
        if (index < 0)
            throw new ArgumentException($"'{Name}' has no part '{name}'; its file begins one with 'o {name}'.", nameof(name));
        var part = Content.Parts[index];
        return _parts[index] ??= new(Content.Cut(part)) { Name = $"{Name}/{name}", Pivot = part.Pivot };
    }

    /// <summary>All places of a name, in the order of the file.</summary>
    public Vector3[] Marks(string name) => [.. Content.Marks.Where(mark => mark.Name == name).Select(mark => mark.Position)];

    /// <summary>The one place of a name.</summary>
    public Vector3 Mark(string name) => Marks(name) is [var only]
        ? only
        : throw new ArgumentException($"'{Name}' has {Marks(name).Length} marks '{name}', not one.", nameof(name));

    /// <summary>Its shape from above, for a <see cref="Polygon"/>: the leftmost and rightmost points of even cuts from tail to nose.</summary>
    public Vector2[] Outline(int cuts = 9)
    {
        var (left, right) = (new Vector2[cuts], new Vector2[cuts]);
        for (var i = 0; i < cuts; i++)
        {
            // The very ends would be single points.
            var y = Maths.Lerp(Bounds.Min.Y, Bounds.Max.Y, Maths.Lerp(0.02f, 0.98f, i / (cuts - 1f)));
            var crossings = Crossings(y).DefaultIfEmpty(Bounds.Center.X).ToArray();
            (left[i], right[i]) = (new(crossings.Min(), y), new(crossings.Max(), y));
        }
        return [.. right, .. Enumerable.Reverse(left)];
    }

    public void Dispose()
    {
        Rendering.Graphics.Forget(Key);
        foreach (var part in _parts)
            part?.Dispose();
    }

    public override string ToString() => Name;

    /// <summary>The x of every edge that crosses a height.</summary>
    private IEnumerable<float> Crossings(float y)
    {
        var corners = Content.Positions;
        for (var i = 0; i < corners.Length; i++)
        {
            var (from, to) = (corners[i], corners[i % 3 == 2 ? i - 2 : i + 1]);
            if (from.Y <= y != to.Y <= y)
                yield return Maths.Lerp(from.X, to.X, (y - from.Y) / (to.Y - from.Y));
        }
    }
}

/// <summary>How a living model bends, nose up. Both movements grow with the square of the distance from its origin.</summary>
/// <param name="Beat">Counts the strokes: each whole number is the same pose.</param>
/// <param name="Lobes">How far its sides sweep to and fro, as a share of its half width.</param>
/// <param name="Tendrils">How far its tail waves, as a share of its length behind the origin.</param>
/// <param name="Light">How clearly a light runs over its lamps from tail to nose with each stroke, 0 to 1.</param>
public readonly record struct Stroke(float Beat, float Lobes, float Tendrils, float Light);

/// <summary>Draws a lit model. Its material's colour tints it, and lets it fade. None of its settings changes another renderer.</summary>
public sealed class ModelRenderer : Renderer
{
    public Model? Model { get; set; }

    /// <summary>How brightly its lamps shine; 1 is their own colour.</summary>
    public float Glow { get; set; } = 1;

    /// <summary>How far all of it is white, 0 to 1.</summary>
    public float Flash { get; set; }

    /// <summary>What all its colours sink into, lamps too; the alpha says how far.</summary>
    public Color Haze { get; set; }

    public Stroke Stroke { get; set; }

    protected override Bounds LocalBounds => Model?.Bounds ?? default;

    /// <summary>Solid things have no place among flat ones: only cameras show them.</summary>
    public override void Draw(DrawList list) { }

    internal void DrawModel(DrawList list)
    {
        if (Model is { } model)
            list.AddModel(new(model, Transform.ToWorld, Material.Color, Glow, Flash, Haze, Stroke));
    }
}
