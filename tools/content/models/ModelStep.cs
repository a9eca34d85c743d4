/*
 * Plans a job for each model, in which ObjReader reads the OBJ file and writes the mesh.
 */
using System.Collections.Generic;
using System.IO;
using System.Linq;

namespace Content.Models;

/// <summary>OBJ files with plain colours to flat-shaded meshes.</summary>
public sealed class ModelStep() : Step("models")
{
    public override IEnumerable<Job> Plan(string assets)
    {
        var folder = Path.Combine(assets, "models");
        // Sources of every model, since only its mtllib line tells which one it needs.
        var colours = Files(folder, ".mtl").ToArray();
        return Files(folder, ".obj").Select(source => new Job(
            "Models/" + Place(folder, source, Engine.MeshFile.Ending),
            [source, .. colours],
            target => ObjReader.Read(source).Write(target)));
    }
}
