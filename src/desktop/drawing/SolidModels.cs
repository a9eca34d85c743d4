using System;
using System.Numerics;
using Engine;
using Raylib_cs;

namespace Desktop.Drawing;

/// <summary>
/// Draws solid models at twice the size and scales them down: the game's look lives on straight edges.
/// Only the part of the picture that they cover is touched.
/// </summary>
internal sealed class SolidModels(CardMemory memory, string shaderFolder)
{
    // Seen by the viewer: x right, y up, z away.
    private static readonly Vector3 Fill = Vector3.Normalize(new(0.6f, -0.6f, -0.5f));

    private readonly Shader _shader = Shader.Load(shaderFolder, "model.vert", "model.frag");
    private readonly Shader _shrink = Shader.Load(shaderFolder, "shrink.vert", "shrink.frag");
    private readonly uint _noCorners = Rlgl.LoadVertexArray();
    private PixelTarget? _large;

    public bool AreSmooth { get; set; } = true;

    /// <returns>Whether anything is seen; its depth then stands in the picture.</returns>
    public bool Draw(ReadOnlySpan<DrawModel> models, in DrawView view, in Matrix4x4 toView, uint framebuffer, Area area)
    {
        var covered = CoveredBy(models, toView, area);
        if (covered.Width <= 0 || covered.Height <= 0)
            return false;

        if (AreSmooth)
            DrawLarge(models, view, toView, area, covered);
        Rlgl.EnableFramebuffer(framebuffer);
        Rlgl.Viewport(area.X, area.Y, area.Width, area.Height);
        ClearDepth(area);
        Rlgl.Scissor(covered.X, covered.Y, covered.Width, covered.Height);
        if (AreSmooth)
            Shrink(area);
        else
            Draw(models, view, toView);
        return true;
    }

    private void DrawLarge(ReadOnlySpan<DrawModel> models, in DrawView view, in Matrix4x4 toView, Area area, Area covered)
    {
        if (_large is null || _large.Width < area.Width * 2 || _large.Height < area.Height * 2)
        {
            var (width, height) = (Math.Max(area.Width * 2, _large?.Width ?? 0), Math.Max(area.Height * 2, _large?.Height ?? 0));
            _large?.Dispose();
            _large = new(width, height);
        }

        Rlgl.EnableFramebuffer(_large.Framebuffer);
        Rlgl.Viewport(0, 0, area.Width * 2, area.Height * 2);
        Rlgl.EnableScissorTest();
        Rlgl.Scissor((covered.X - area.X) * 2, (covered.Y - area.Y) * 2, covered.Width * 2, covered.Height * 2);
        Rlgl.ClearColor(0, 0, 0, 0);
        Rlgl.EnableDepthMask();
        Rlgl.ClearScreenBuffers();
        Draw(models, view, toView);
    }

    private void Draw(ReadOnlySpan<DrawModel> models, in DrawView view, in Matrix4x4 toView)
    {
        Rlgl.DisableColorBlend();
        Rlgl.EnableDepthTest();
        _shader.Use();
        _shader.Set("toView", toView);
        _shader.Set("key", ToWorld(Vector3.Normalize(view.Light), view));
        _shader.Set("fill", ToWorld(Fill, view));
        foreach (ref readonly var model in models)
        {
            Describe(model);
            if (model.Tint.A < 1)
                DrawTranslucent(memory.ModelOf(model.Model));
            else
                memory.ModelOf(model.Model).Draw();
        }
    }

    private void Describe(in DrawModel model)
    {
        var (beat, lobes, tendrils, light) = model.Stroke;
        _shader.Set("toWorld", model.ToWorld);
        _shader.Set("tint", model.Tint);
        _shader.Set("haze", model.Haze);
        _shader.Set("shine", new Vector2(model.Glow, model.Flash));
        _shader.Set("stroke", new Vector4(beat - MathF.Floor(beat), lobes, tendrils, light));
        _shader.Set("body", BodyOf(model.Model.Bounds));
    }

    /// <summary>Its depth comes first, so that only its nearest faces are blended, not its insides.</summary>
    private static void DrawTranslucent(CardModel model)
    {
        Rlgl.ColorMask(false, false, false, false);
        model.Draw();
        Rlgl.ColorMask(true, true, true, true);
        Rlgl.EnableColorBlend();
        model.Draw();
        Rlgl.DisableColorBlend();
    }

    /// <summary>Half width, length behind the origin and length before it; never 0, since the shader divides by them.</summary>
    private static Vector3 BodyOf(Bounds bounds) =>
        Vector3.Max(new(MathF.Max(bounds.Max.X, -bounds.Min.X), -bounds.Min.Y, bounds.Max.Y), Vector3.One);

    private static Vector3 ToWorld(Vector3 seen, in DrawView view) =>
        view.Right * seen.X + view.Up * seen.Y + Vector3.Cross(view.Right, view.Up) * seen.Z;

    /// <summary>Earlier cameras may have left theirs.</summary>
    private static void ClearDepth(Area area)
    {
        Rlgl.Scissor(area.X, area.Y, area.Width, area.Height);
        Rlgl.ColorMask(false, false, false, false);
        Rlgl.ClearScreenBuffers();
        Rlgl.ColorMask(true, true, true, true);
    }

    private void Shrink(Area area)
    {
        _shrink.Use();
        _shrink.SetSlots("colors", 0);
        _shrink.SetSlots("depths", 1);
        _shrink.Set("origin", new Vector2(area.X, area.Y));
        Rlgl.ActiveTextureSlot(0);
        Rlgl.EnableTexture(_large!.Colors);
        Rlgl.ActiveTextureSlot(1);
        Rlgl.EnableTexture(_large.Depths);
        Rlgl.EnableColorBlend();
        Rlgl.EnableVertexArray(_noCorners);
        Rlgl.DrawVertexArray(0, 3);
    }

    /// <summary>The pixels that the models' boxes cover; all of them when one reaches behind the camera.</summary>
    private static Area CoveredBy(ReadOnlySpan<DrawModel> models, in Matrix4x4 toView, Area area)
    {
        var (min, max) = (new Vector2(float.PositiveInfinity), new Vector2(float.NegativeInfinity));
        foreach (ref readonly var model in models)
        {
            var matrix = model.ToWorld * toView;
            var bounds = model.Model.Bounds;
            var body = BodyOf(bounds);
            var extents = bounds.Extents + Vector3.Abs(new(model.Stroke.Tendrils * body.Y, model.Stroke.Lobes * body.X, 0));
            for (var i = 0; i < 8; i++)
            {
                var side = new Vector3((i & 1) * 2 - 1, (i & 2) - 1, (i >> 2) * 2 - 1);
                var corner = Vector4.Transform(bounds.Center + extents * side, matrix);
                if (corner.W <= 0.001f)
                    return area;
                var point = new Vector2(corner.X, corner.Y) / corner.W;
                (min, max) = (Vector2.Min(min, point), Vector2.Max(max, point));
            }
        }

        var size = new Vector2(area.Width, area.Height) / 2;
        (min, max) = (Vector2.Clamp(min, -Vector2.One, Vector2.One), Vector2.Clamp(max, -Vector2.One, Vector2.One));
        var (low, high) = ((min + Vector2.One) * size - Vector2.One, (max + Vector2.One) * size + new Vector2(2));
        return new Area(area.X + (int)low.X, area.Y + (int)low.Y, (int)(high.X - low.X), (int)(high.Y - low.Y)).Overlap(area);
    }
}
