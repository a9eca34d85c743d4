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

    [Theory]
    [InlineData("f 1 2 3", "no corner '1'")]
    [InlineData("v 1 2 x", "'x' is no number")]
    [InlineData("usemtl rust", "'rust'")]
    [InlineData("# turret base 1 at 0 0 0", "turret base 0")]
    [InlineData("# nozzle 0 at 0 0 0", "width WIDTH")]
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
