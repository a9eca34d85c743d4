using System.IO;
using System.Numerics;

namespace Engine;

/// <summary>A flat-shaded model: three corners for each triangle, all with the triangle's own normal and colour.</summary>
/// <remarks>
/// x right, y to the nose, z away from the viewer. Colours are four bytes a corner; the fourth says how far
/// the colour gives light itself: 255 for lamps, which take no shading, 0 for everything else.
/// </remarks>
public sealed record MeshFile(Vector3[] Positions, Vector3[] Normals, byte[] Colors, Vector3[] TurretBases, Nozzle[] Nozzles, Vector3[] Lamps)
{
    public const string Ending = ".mesh";
    private const string Mark = "MSH2";

    public static MeshFile Read(string path) => ContentFile.Read(path, Mark, reader => new MeshFile(
        reader.ReadArray<Vector3>(), reader.ReadArray<Vector3>(), reader.ReadArray<byte>(),
        reader.ReadArray<Vector3>(), reader.ReadArray<Nozzle>(), reader.ReadArray<Vector3>()));

    public void Write(Stream target) => ContentFile.Write(target, Mark, writer =>
    {
        writer.WriteArray(Positions);
        writer.WriteArray(Normals);
        writer.WriteArray(Colors);
        writer.WriteArray(TurretBases);
        writer.WriteArray(Nozzles);
        writer.WriteArray(Lamps);
    });
}

/// <summary>Where an engine's flame leaves a hull, backwards.</summary>
public readonly record struct Nozzle(Vector3 Position, float Width);
