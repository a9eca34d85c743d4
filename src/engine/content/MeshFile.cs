using System.IO;
using System.Linq;
using System.Numerics;

namespace Engine;

/// <summary>A flat-shaded model: three corners for each triangle, all with the triangle's own normal and colour.</summary>
/// <remarks>
/// x right, y to the nose, z away from the viewer. Colours are four bytes a corner; the fourth says how far
/// the colour gives light itself: 255 for lamps, which take no shading, 0 for everything else.
/// </remarks>
public sealed record MeshFile(Vector3[] Positions, Vector3[] Normals, byte[] Colors)
{
    public const string Ending = ".mesh";
    private const string Mark = "MSH3";

    public Vector3[] TurretBases { get; init; } = [];

    public Nozzle[] Nozzles { get; init; } = [];

    public Vector3[] Lamps { get; init; } = [];

    public ModelGlow[] Glows { get; init; } = [];

    public MeshMark[] Marks { get; init; } = [];

    public MeshPart[] Parts { get; init; } = [];

    public static MeshFile Read(string path) => ContentFile.Read(path, Mark, reader =>
        new MeshFile(reader.ReadArray<Vector3>(), reader.ReadArray<Vector3>(), reader.ReadArray<byte>())
        {
            TurretBases = reader.ReadArray<Vector3>(),
            Nozzles = reader.ReadArray<Nozzle>(),
            Lamps = reader.ReadArray<Vector3>(),
            Glows = reader.ReadArray<ModelGlow>(),
            Marks = [.. reader.ReadArray<Vector3>().Select(position => new MeshMark(reader.ReadString(), position))],
            Parts = [.. reader.ReadArray<Vector3>().Select(pivot => new MeshPart(reader.ReadString(), pivot, reader.ReadArray<int>()))],
        });

    public void Write(Stream target) => ContentFile.Write(target, Mark, writer =>
    {
        writer.WriteArray(Positions);
        writer.WriteArray(Normals);
        writer.WriteArray(Colors);
        writer.WriteArray(TurretBases);
        writer.WriteArray(Nozzles);
        writer.WriteArray(Lamps);
        writer.WriteArray(Glows);
        writer.WriteArray(Marks.Select(mark => mark.Position).ToArray());
        foreach (var mark in Marks)
            writer.Write(mark.Name);
        writer.WriteArray(Parts.Select(part => part.Pivot).ToArray());
        foreach (var part in Parts)
        {
            writer.Write(part.Name);
            writer.WriteArray(part.Corners);
        }
    });

    /// <summary>The triangles of one part, with its pivot as their origin.</summary>
    public MeshFile Cut(MeshPart part) => new(
        [.. part.Corners.Select(corner => Positions[corner] - part.Pivot)],
        [.. part.Corners.Select(corner => Normals[corner])],
        [.. part.Corners.SelectMany(corner => Colors[(corner * 4)..(corner * 4 + 4)])]);
}

/// <summary>Where an engine's flame leaves a hull, backwards.</summary>
public readonly record struct Nozzle(Vector3 Position, float Width);

/// <summary>A soft light on a model, seen from above.</summary>
public readonly record struct ModelGlow(Vector2 Position, float Radius, Color32 Color);

/// <summary>A named place on a model, such as a muzzle.</summary>
public readonly record struct MeshMark(string Name, Vector3 Position);

/// <summary>Some of a model's triangles, by the numbers of their corners, and the point about which they turn.</summary>
public sealed record MeshPart(string Name, Vector3 Pivot, int[] Corners);
