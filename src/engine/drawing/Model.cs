using System;
using System.Numerics;

namespace Engine;

/// <summary>A solid, flat-shaded thing of plain colours, such as a hull.</summary>
public sealed class Model : IDisposable
{
    internal Model(MeshFile content)
    {
        Content = content;
        Bounds = Bounds.Around(content.Positions);
    }

    public string Name { get; init; } = "";

    public Bounds Bounds { get; }

    /// <summary>Where turrets stand on a hull, in its own space.</summary>
    public Vector3[] TurretBases => Content.TurretBases;

    /// <summary>Where flames leave a hull.</summary>
    public Nozzle[] Nozzles => Content.Nozzles;

    /// <summary>Where running lights blink on a hull.</summary>
    public Vector3[] Lamps => Content.Lamps;

    internal int Key { get; } = Rendering.NewKey();

    internal MeshFile Content { get; }

    public void Dispose() => Rendering.Graphics.Forget(Key);

    public override string ToString() => Name;
}

/// <summary>Draws a lit model. Its material's colour tints it; "_Glow" dims its lamps, which shine fully at 1.</summary>
public sealed class ModelRenderer : Renderer
{
    public const string Glow = "_Glow";

    public static readonly Material Lit = LitMaterial();

    public ModelRenderer() => Material = Lit;

    public Model? Model { get; set; }

    protected override Bounds LocalBounds => Model?.Bounds ?? default;

    /// <summary>Solid things have no place among flat ones: only cameras show them.</summary>
    public override void Draw(DrawList list) { }

    internal void DrawModel(DrawList list)
    {
        if (Model is { } model)
            list.AddModel(new(model, Transform.ToWorld, Material));
    }

    private static Material LitMaterial()
    {
        var material = new Material();
        material.SetFloat(Glow, 1);
        return material;
    }
}
