using System;
using System.Collections.Generic;
using System.IO;
using System.Numerics;
using System.Text;
using Raylib_cs;

namespace Desktop.Drawing;

/// <summary>A program of the graphics card, read from the content.</summary>
internal sealed unsafe class Shader
{
    private readonly uint _id;
    private readonly Dictionary<string, int> _places = [];

    private Shader(uint id) => _id = id;

    /// <summary>Compiles a pair of files; a broken one raises with its name, the reason stands in the log before it.</summary>
    public static Shader Load(string folder, string vertices, string pixels)
    {
        fixed (byte* vertexCode = Read(folder, vertices), pixelCode = Read(folder, pixels))
        {
            var id = Rlgl.LoadShaderCode((sbyte*)vertexCode, (sbyte*)pixelCode);
            return id != 0 && id != Rlgl.GetShaderIdDefault()
                ? new(id)
                : throw new InvalidDataException($"The graphics card refuses the shader '{vertices}' with '{pixels}'.");
        }
    }

    public void Use() => Rlgl.EnableShader(_id);

    // System.Numerics multiplies from the left, the graphics card from the right.
    public void Set(string name, Matrix4x4 value) => Rlgl.SetUniformMatrix(PlaceOf(name), Matrix4x4.Transpose(value));

    public void Set(string name, float value) => Rlgl.SetUniform(PlaceOf(name), &value, (int)ShaderUniformDataType.Float, 1);

    public void Set(string name, Vector2 value) => Rlgl.SetUniform(PlaceOf(name), &value, (int)ShaderUniformDataType.Vec2, 1);

    public void Set(string name, Vector3 value) => Rlgl.SetUniform(PlaceOf(name), &value, (int)ShaderUniformDataType.Vec3, 1);

    public void Set(string name, Vector4 value) => Rlgl.SetUniform(PlaceOf(name), &value, (int)ShaderUniformDataType.Vec4, 1);

    public void Set(string name, Engine.Color value) => Set(name, value.ToVector());

    /// <summary>Tells a sampler, or the samplers of an array, in which texture slots to look.</summary>
    public void SetSlots(string name, params ReadOnlySpan<int> slots)
    {
        fixed (int* first = slots)
            Rlgl.SetUniform(PlaceOf(name), first, (int)ShaderUniformDataType.Int, slots.Length);
    }

    /// <summary>-1 for properties that the shader has no use for; setting those does nothing.</summary>
    private int PlaceOf(string name)
    {
        if (_places.TryGetValue(name, out var place))
            return place;
        fixed (byte* text = Encoding.ASCII.GetBytes(name + '\0'))
            place = Rlgl.GetLocationUniform(_id, (sbyte*)text);
        _places.Add(name, place);
        return place;
    }

    private static byte[] Read(string folder, string name) => [.. File.ReadAllBytes(Path.Combine(folder, name)), 0];
}
