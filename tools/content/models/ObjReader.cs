/*
 * Reads an OBJ file line by line into a mesh without shared corners: each triangle adds three
 * positions, three normals and three colours of its own. A line acts on what earlier ones left
 * behind, namely the corners, the palette, the current colour and the current part, so their order
 * in the file matters. Comments of a fixed form carry places such as lamps and nozzles. Anything
 * that doesn't fit stops the reading with a BrokenSource at the current line.
 */
using System;
using System.Collections.Generic;
using System.Globalization;
using System.IO;
using System.Linq;
using System.Numerics;
using Engine;

namespace Content.Models;

/// <summary>Reads one model and turns it from z towards the viewer to z away from it.</summary>
internal sealed class ObjReader
{
    private readonly string _path;
    /// <summary>
    /// The "v" lines so far, already mirrored; "f" lines pick from them by number.
    /// </summary>
    private readonly List<Vector3> _corners = [];
    /// <summary>
    /// Runs in step with _normals, and with _colors at four bytes a position, so all three must
    /// grow together.
    /// </summary>
    private readonly List<Vector3> _positions = [];
    private readonly List<Vector3> _normals = [];
    private readonly List<byte> _colors = [];
    private readonly List<Vector3> _turretBases = [];
    private readonly List<Nozzle> _nozzles = [];
    private readonly List<Vector3> _lamps = [];
    private readonly List<ModelGlow> _glows = [];
    private readonly List<MeshMark> _marks = [];
    private readonly List<Part> _parts = [];
    private Part? _part;
    private Dictionary<string, byte[]> _palette = [];
    private byte[]? _color;
    /// <summary>
    /// Counts from 1 and is raised before a line is read, so that Broken names the line at hand.
    /// </summary>
    private int _line;

    private ObjReader(string path) => _path = path;

    public static MeshFile Read(string path) => new ObjReader(path).Read();

    private MeshFile Read()
    {
        foreach (var line in File.ReadLines(_path))
        {
            _line++;
            ReadLine(line);
        }
        return new([.. _positions], [.. _normals], [.. _colors])
        {
            TurretBases = [.. _turretBases],
            Nozzles = [.. _nozzles],
            Lamps = [.. _lamps],
            Glows = [.. _glows],
            Marks = [.. _marks],
            Parts = [.. _parts.Select(part => new MeshPart(part.Name, part.Pivot, [.. part.Corners]))],
        };
    }

    private void ReadLine(string line)
    {
        var words = line.Split(' ', StringSplitOptions.RemoveEmptyEntries);
        // The exact forms of a marker come before the catch-all for its first word, and that
        // before plain comments. So a marker with a slip in it is an error and isn't skipped as a
        // comment. A comment needs a blank after its "#": "#lamp" ends in the default case.
        switch (words)
        {
            case ["#", "turret", "base", var index, "at", var x, var y, var z]:
                _turretBases.Add(Mark("turret base", index, _turretBases.Count, x, y, z));
                break;
            case ["#", "nozzle", var index, "at", var x, var y, var z, "width", var width]:
                _nozzles.Add(new(Mark("nozzle", index, _nozzles.Count, x, y, z), Number(width)));
                break;
            case ["#", "lamp", var index, "at", var x, var y, var z]:
                _lamps.Add(Mark("lamp", index, _lamps.Count, x, y, z));
                break;
            case ["#", "turret" or "nozzle" or "lamp", ..]:
                throw Broken($"'{line}' should read '# turret base INDEX at X Y Z', '# nozzle INDEX at X Y Z width WIDTH' or '# lamp INDEX at X Y Z'");
            // A colour that can't be read fails the condition and ends at the error for malformed
            // markers below.
            case ["#", "glow", "at", var x, var y, "radius", var radius, "colour", var hex] when Color32.TryRead("#" + hex, out var color):
                _glows.Add(new(new(Number(x), Number(y)), Number(radius), color));
                break;
            case ["#", "mark", var name, "at", var x, var y, var z]:
                _marks.Add(new(name, Vector(x, y, z)));
                break;
            case ["#", "pivot", "at", var x, var y, var z]:
                (_part ?? throw Broken("a pivot stands before the first part")).Pivot = Vector(x, y, z);
                break;
            case ["#", "glow" or "mark" or "pivot", ..]:
                throw Broken($"'{line}' should read '# glow at X Y radius RADIUS colour RRGGBB', '# mark NAME at X Y Z' or '# pivot at X Y Z'");
            case [] or ["#", ..]:
                break;
            case ["o", var name]:
                BeginPart(name);
                break;
            case ["mtllib", var name]:
                // A second mtllib replaces the whole palette, while the current colour stays until
                // the next usemtl.
                _palette = ReadPalette(name);
                break;
            case ["usemtl", var name]:
                _color = _palette.GetValueOrDefault(name) ?? throw Broken($"the colour '{name}' is in no colour file");
                break;
            case ["v", var x, var y, var z]:
                _corners.Add(Vector(x, y, z));
                break;
            case ["f", var a, var b, var c]:
                AddTriangle(Corner(a), Corner(b), Corner(c));
                break;
            // Faces with four corners and lines such as "vn" or "vt" end here too.
            default:
                throw Broken($"'{line}' is no corner, triangle or plain colour");
        }
    }

    /// <summary>A place on the model; those of one kind must come in their own order.</summary>
    private Vector3 Mark(string kind, string index, int expected, string x, string y, string z) =>
        index == expected.ToString() ? Vector(x, y, z) : throw Broken($"expected {kind} {expected}, not {index}");

    /// <summary>A name that was there before goes on with that part.</summary>
    private void BeginPart(string name)
    {
        // Looked up by name, so a part's triangles needn't stand together in the file.
        _part = _parts.Find(part => part.Name == name);
        if (_part is null)
            _parts.Add(_part = new(name));
    }

    private void AddTriangle(Vector3 a, Vector3 b, Vector3 c)
    {
        var color = _color ?? throw Broken("a triangle stands before the first colour");

        // Mirroring turned the corners' order round; exchanging two of them turns it back.
        (b, c) = (c, b);
        // For (0,0,0), (1,0,0), (0,1,0) the normal in the file points to +z; after the exchange
        // the cross product gives (0,0,-1), its mirror image. A triangle without area gives a zero
        // vector, which normalizes to NaN; it is dropped before any list has grown.
        var normal = Vector3.Normalize(Vector3.Cross(b - a, c - a));
        if (float.IsNaN(normal.X))
            return;

        // Must come before the positions are added, as their count is the index of the first new
        // one: the third triangle kept gets 6, 7 and 8. Triangles before the first "o" line are in
        // the mesh but in no part.
        _part?.Corners.AddRange(Enumerable.Range(_positions.Count, 3));
        _positions.AddRange([a, b, c]);
        _normals.AddRange([normal, normal, normal]);
        _colors.AddRange([.. color, .. color, .. color]);
    }

    /// <summary>
    /// Numbers start at 1 and reach only the corners read so far; negative ones and forms like
    /// "1/2/3" are refused.
    /// </summary>
    private Vector3 Corner(string index) =>
        int.TryParse(index, out var number) && number >= 1 && number <= _corners.Count
            ? _corners[number - 1]
            : throw Broken($"there is no corner '{index}'");

    /// <summary>
    /// The one place where z is turned round, for corners, markers and pivots alike.
    /// </summary>
    private Vector3 Vector(string x, string y, string z) => new(Number(x), Number(y), -Number(z));

    private float Number(string text) =>
        float.TryParse(text, NumberStyles.Float, CultureInfo.InvariantCulture, out var number) && float.IsFinite(number)
            ? number
            : throw Broken($"'{text}' is no number");

    /// <summary>
    /// The file is looked for beside the model. Errors in its numbers are reported at the model's
    /// mtllib line, because Broken knows only the model. The fourth byte of a colour is 255 for
    /// names that begin with "glow_" and 0 for others.
    /// </summary>
    private Dictionary<string, byte[]> ReadPalette(string name)
    {
        var path = Path.Combine(Path.GetDirectoryName(_path)!, name);
        if (!File.Exists(path))
            throw Broken($"the colour file '{name}' is missing");

        var palette = new Dictionary<string, byte[]>();
        var current = "";
        foreach (var words in File.ReadLines(path).Select(line => line.Split(' ')))
            if (words is ["newmtl", var material])
                current = material;
            else if (words is ["Kd", var r, var g, var b])
                palette[current] = [Byte(r), Byte(g), Byte(b), current.StartsWith("glow_") ? (byte)255 : (byte)0];
        return palette;
    }

    /// <summary>
    /// Values outside 0 to 1 are clamped first, so the cast can't overflow: 0.5 gives 127.5 and
    /// rounds to 128, 1.2 gives 255.
    /// </summary>
    private byte Byte(string channel) => (byte)MathF.Round(Math.Clamp(Number(channel), 0, 1) * 255);

    private BrokenSource Broken(string reason) => new(_path, _line, reason);

    private sealed record Part(string Name)
    {
        /// <summary>
        /// Stays at the origin unless a pivot line follows the part's "o" line.
        /// </summary>
        public Vector3 Pivot { get; set; }

        public List<int> Corners { get; } = [];
    }
}
