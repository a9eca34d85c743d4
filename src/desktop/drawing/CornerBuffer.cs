using System;
using Engine;
using Raylib_cs;

namespace Desktop.Drawing;

/// <summary>
/// Takes a frame's flat triangles in one piece. There are several, used in turn, so that the card never has to
/// finish with one before the next frame can be handed over.
/// </summary>
internal sealed unsafe class CornerBuffer
{
    private readonly uint _array = Rlgl.LoadVertexArray();
    private uint _corners;
    private uint _triangles;
    private int _cornerRoom;
    private int _triangleRoom;

    public void Fill(ReadOnlySpan<BatchVertex> corners, ReadOnlySpan<ushort> triangles)
    {
        Rlgl.EnableVertexArray(_array);
        if (corners.Length > _cornerRoom)
        {
            Rlgl.UnloadVertexBuffer(_corners);
            _corners = Rlgl.LoadVertexBuffer(null, (_cornerRoom = Room(corners.Length)) * sizeof(BatchVertex), true);
        }
        if (triangles.Length > _triangleRoom)
        {
            Rlgl.UnloadVertexBuffer(_triangles);
            _triangles = Rlgl.LoadVertexBufferElement(null, (_triangleRoom = Room(triangles.Length)) * sizeof(ushort), true);
        }

        fixed (BatchVertex* first = corners)
            Rlgl.UpdateVertexBuffer(_corners, first, corners.Length * sizeof(BatchVertex), 0);
        fixed (ushort* first = triangles)
            Rlgl.UpdateVertexBufferElements(_triangles, first, triangles.Length * sizeof(ushort), 0);
        for (var i = 0u; i < 4; i++)
            Rlgl.EnableVertexAttribute(i);
    }

    public void Draw(in DrawBatch batch)
    {
        // The numbers of a batch's corners count from its first one.
        var start = batch.FirstVertex * sizeof(BatchVertex);
        Rlgl.EnableVertexArray(_array);
        Rlgl.EnableVertexBuffer(_corners);
        Rlgl.SetVertexAttribute(0, 3, Rlgl.FLOAT, false, sizeof(BatchVertex), start);
        Rlgl.SetVertexAttribute(1, 2, Rlgl.FLOAT, false, sizeof(BatchVertex), start + 12);
        Rlgl.SetVertexAttribute(2, 4, Rlgl.UNSIGNED_BYTE, true, sizeof(BatchVertex), start + 20);
        Rlgl.SetVertexAttribute(3, 4, Rlgl.UNSIGNED_BYTE, false, sizeof(BatchVertex), start + 24);
        Rlgl.DrawVertexArrayElements(batch.FirstIndex, batch.IndexCount, null);
    }

    private static int Room(int needed) => Math.Max(16384, needed * 3 / 2);
}
