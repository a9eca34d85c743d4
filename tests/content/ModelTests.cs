using System;
using System.IO;
using System.Linq;
using System.Numerics;
using Content;
using Content.Models;
using Engine;
using Xunit;

namespace Tests.Content;

public sealed class ModelTests : FolderTest
{
    [Fact]
    public void A_model_is_turned_to_look_away_from_the_viewer()
    {
        var mesh = ObjReader.Read(Write(
            "# turret base 0 at 1 2 3", "# nozzle 0 at 4 5 6 width 7", "# lamp 0 at 8 9 0", "mtllib c.mtl",
            "v 0 0 5", "v 1 0 5", "v 0 1 5", "usemtl plate_336699", "f 1 2 3", "usemtl glow_ff0000", "f 1 2 3"));

        Assert.Equal([new Vector3(1, 2, -3)], mesh.TurretBases);
        Assert.Equal([new Nozzle(new(4, 5, -6), 7)], mesh.Nozzles);
        Assert.Equal([new Vector3(8, 9, 0)], mesh.Lamps);
        Assert.All(mesh.Positions, corner => Assert.Equal(-5, corner.Z));
        Assert.All(mesh.Normals, normal => Assert.Equal(-Vector3.UnitZ, normal));
        Assert.Equal([0x33, 0x66, 0x99, 0], mesh.Colors[..4]);
        Assert.Equal([0xff, 0, 0, 255], mesh.Colors[^4..]);
    }

    [Fact]
    public void Parts_turn_about_their_pivots_and_marks_are_found_by_name()
    {
        var path = Path.Combine(Folder, "model.mesh");
        using (var file = File.Create(path))
        {
            ObjReader.Read(Write(
                "# mark muzzle at 1 9 2", "# mark muzzle at -1 9 2", "# glow at 3 4 radius 5 colour ff0000", "mtllib c.mtl",
                "v 0 0 0", "v 1 0 0", "v 0 1 0", "usemtl plate_336699",
                "o gun", "# pivot at 0 1 0", "f 1 2 3", "o foot", "f 1 2 3", "o gun", "usemtl glow_ff0000", "f 1 2 3")).Write(file);
        }

        var model = new Model(MeshFile.Read(path));
        var gun = model.Part("gun");
        Assert.Equal((9, 6, Vector3.UnitY, -1), (model.Content.Positions.Length, gun.Content.Positions.Length, gun.Pivot, gun.Bounds.Min.Y));
        Assert.Equal([0xff, 0, 0, 255], gun.Content.Colors[^4..]);
        Assert.Equal([new Vector3(1, 9, -2), new(-1, 9, -2)], model.Marks("muzzle"));
        Assert.Equal([new ModelGlow(new(3, 4), 5, new(255, 0, 0, 255))], model.Glows);
        Assert.Throws<ArgumentException>(() => model.Part("wing"));
        Assert.Throws<ArgumentException>(() => model.Mark("muzzle"));
    }

    [Theory]
    [InlineData("f 1 2 3", "no corner '1'")]
    [InlineData("v 1 2 x", "'x' is no number")]
    [InlineData("usemtl rust", "'rust'")]
    [InlineData("# turret base 1 at 0 0 0", "turret base 0")]
    [InlineData("# nozzle 0 at 0 0 0", "width WIDTH")]
    [InlineData("# mark muzzle at 0 0", "NAME at X Y Z")]
    [InlineData("# pivot at 0 0 0", "before the first part")]
    [InlineData("vt 0 0", "'vt 0 0'")]
    public void A_broken_model_names_file_line_and_reason(string line, string reason)
    {
        var path = Write("mtllib c.mtl", "usemtl plate_336699", line);

        var error = Assert.Throws<BrokenSource>(() => ObjReader.Read(path));

        Assert.StartsWith($"{path}(3): error : ", error.Message);
        Assert.Contains(reason, error.Message);
    }

    [Fact]
    public void Built_hulls_show_their_faces_outward_and_carry_their_turret_bases()
    {
        var hull = MeshFile.Read(Path.Combine(AppContext.BaseDirectory, "content/Models/hull_standard_3.mesh"));

        // Summed over a closed body this is its volume, and negative if the faces look inward.
        var volume = hull.Positions.Chunk(3).Sum(corner => Vector3.Dot(corner[0], Vector3.Cross(corner[1], corner[2])));
        Assert.True(volume > 0, $"volume {volume}");
        Assert.Equal(6, hull.TurretBases.Length);
    }

    private string Write(params string[] lines)
    {
        File.WriteAllText(Path.Combine(Folder, "c.mtl"), "newmtl plate_336699\nKd 0.2 0.4 0.6\nnewmtl glow_ff0000\nKd 1 0 0\n");
        var path = Path.Combine(Folder, "model.obj");
        File.WriteAllLines(path, lines);
        return path;
    }
}
