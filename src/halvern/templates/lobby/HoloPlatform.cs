/*
 * Builds a platform from flat pictures on the ground, an upright curtain of light and drifting
 * motes. At makes new objects for each call, with the place and scale on the parent, so the parts
 * keep their proportions. The curtain's mesh is computed once, when the class is initialised, and
 * shared by all platforms.
 */
using System;
using System.Numerics;
using Engine;

namespace Halvern.Templates;

/// <summary>The ring of light over which things are shown in the lobby. It lies on the ground; its bright ring has a radius of 64.</summary>
internal static class HoloPlatform
{
    /// <summary>Of all pictures of rings.</summary>
    private const float Width = 200;

    private static readonly Color Light = Color.Hex("#7FE4FB");
    /// <summary>
    /// Changing this mesh at run time would change every platform that shows it. Its radius must
    /// match the bright ring in the picture, or the light would not rise from it.
    /// </summary>
    private static readonly Mesh Curtain = MakeCurtain(radius: 64, height: 13);

    public static SceneObject At(Vector3 place, float scale = 1) => new("Platform")
    {
        At = place,
        Scaled = new(scale),
        Children =
        [
            Lights.OnGround("Effects/glow", 236, Color.Hex("#2A86B4").WithAlpha(0.4f)),
            Lights.OnGround("Lobby/platform", Width, Light),
            Lights.OnGround("Lobby/platform-dots", Width, Light, new Spin(-1.5f)),
            Lights.OnGround("Lobby/platform-arcs", Width, Light, new Spin(4)),
            new("Curtain") { Components = [new MeshRenderer { Mesh = Curtain, Material = Material.Additive }] },
            new("Motes")
            {
                At = new(0, 14, 0),
                Components =
                [
                    new ParticleSystem
                    {
                        // The radius of 62 keeps the motes' source just inside the ring of 64.
                        Sprite = GameResources.Require<Sprite>("Effects/spark"),
                        Radius = 62, Rate = 9, StartLifetime = 5, LifetimeSpread = 0.4f, StartSpeed = 5, SpeedSpread = 0.6f,
                        StartSize = 1.1f, SizeSpread = 0.5f, Color = Light,
                        ColorOverLife = new((0, Color.Clear), (0.3f, Color.White), (1, Color.Clear)),
                    },
                ],
            },
        ],
    };

    /// <summary>Light that rises from the ring and fades; its front is the brightest.</summary>
    private static Mesh MakeCurtain(float radius, float height)
    {
        // The ring has 73 columns of two vertices, 146 in all, because the last column repeats the
        // first to close it. The 72 bands need 6 indices each, 432 in all.
        const int Pieces = 72;
        var mesh = new Mesh
        {
            Positions = new Vector3[(Pieces + 1) * 2],
            Colors = new Color32[(Pieces + 1) * 2],
            Triangles = new ushort[Pieces * 6],
        };
        for (var i = 0; i <= Pieces; i++)
        {
            var (sin, cos) = MathF.SinCos(i * MathF.Tau / Pieces);
            // Column 0 has sin 0 and cos 1 and so lies at -z, the front. There the foot's alpha is
            // 0.08 + 0.38 = 0.46; at the sides and all round the back, Max holds it at 0.08.
            var foot = new Vector3(sin * radius, 0, -cos * radius);
            mesh.Positions[i * 2] = foot;
            mesh.Positions[i * 2 + 1] = foot + new Vector3(0, height, 0);
            mesh.Colors[i * 2] = Palette.Holo.WithAlpha(0.08f + 0.38f * MathF.Max(0, cos));
            mesh.Colors[i * 2 + 1] = Palette.Holo.WithAlpha(0);
        }
        for (var i = 0; i < Pieces; i++)
        {
            // Even vertices are feet and odd ones tops, so 0 and 1 are this column and 2 and 3 the
            // next. The last band, i = 71, reaches vertex 142 + 3 = 145, the end of the array.
            ReadOnlySpan<int> band = [0, 1, 3, 0, 3, 2];
            for (var corner = 0; corner < 6; corner++)
                mesh.Triangles[i * 6 + corner] = (ushort)(i * 2 + band[corner]);
        }
        mesh.RecomputeBounds();
        return mesh;
    }
}
