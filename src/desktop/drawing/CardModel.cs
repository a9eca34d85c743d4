using System;
using System.Numerics;
using System.Runtime.InteropServices;
using Engine;
using Raylib_cs;

namespace Desktop.Drawing;

/// <summary>A model's corners in the graphics card's memory.</summary>
internal sealed unsafe class CardModel : IDisposable
{
    private readonly uint _array;
    private readonly uint _buffer;
    private readonly int _count;

    public CardModel(MeshFile content)
    {
        _count = content.Positions.Length;
        var corners = new Corner[_count];
        for (var i = 0; i < _count; i++)
            corners[i] = new(content.Positions[i], content.Normals[i], BitConverter.ToUInt32(content.Colors, i * 4));

        _array = Rlgl.LoadVertexArray();
        Rlgl.EnableVertexArray(_array);
        fixed (Corner* first = corners)
            _buffer = Rlgl.LoadVertexBuffer(first, _count * sizeof(Corner), false);
        Rlgl.SetVertexAttribute(0, 3, Rlgl.FLOAT, false, sizeof(Corner), 0);
        Rlgl.SetVertexAttribute(1, 3, Rlgl.FLOAT, false, sizeof(Corner), 12);
        Rlgl.SetVertexAttribute(2, 4, Rlgl.UNSIGNED_BYTE, true, sizeof(Corner), 24);
        for (var i = 0u; i < 3; i++)
            Rlgl.EnableVertexAttribute(i);
        Rlgl.DisableVertexArray();
    }

    public void Draw()
    {
        Rlgl.EnableVertexArray(_array);
        Rlgl.DrawVertexArray(0, _count);
    }

    public void Dispose()
    {
        Rlgl.UnloadVertexArray(_array);
        Rlgl.UnloadVertexBuffer(_buffer);
    }

    [StructLayout(LayoutKind.Sequential)]
    private readonly record struct Corner(Vector3 Position, Vector3 Normal, uint Color);
}
