/*
 * Frames content data with an ASCII mark and turns a wrong mark or a broken body into an error
 * that names the file. Callers pass a function for the body; it must read values in the order in
 * which they were written, since nothing in the data names them.
 */
using System;
using System.IO;
using System.Runtime.InteropServices;
using System.Text;

namespace Engine;

/// <summary>What the files of the content build share: a mark for the kind, then plain little-endian data.</summary>
internal static class ContentFile
{
    public static void Write(Stream target, string mark, Action<BinaryWriter> write)
    {
        using var writer = new BinaryWriter(target, Encoding.UTF8, leaveOpen: true);
        writer.Write(Encoding.ASCII.GetBytes(mark));
        write(writer);
    }

    public static T Read<T>(string path, string mark, Func<BinaryReader, T> read)
    {
        using var reader = new BinaryReader(File.OpenRead(path));
        if (Encoding.ASCII.GetString(reader.ReadBytes(mark.Length)) != mark)
            throw new InvalidDataException($"'{path}' is not a '{mark}' file. Build the content again.");
        try
        {
            return read(reader);
        }
        catch (Exception error) when (error is EndOfStreamException or InvalidDataException)
        {
            throw new InvalidDataException($"'{path}' is damaged or cut off. Build the content again.", error);
        }
    }

    public static void WriteArray<T>(this BinaryWriter writer, T[] items) where T : unmanaged
    {
        writer.Write(items.Length);
        // Copies the items' memory as it lies, so a new field order in T makes files written
        // before misread unless their mark changes too.
        writer.Write(MemoryMarshal.AsBytes<T>(items));
    }

    public static unsafe T[] ReadArray<T>(this BinaryReader reader) where T : unmanaged
    {
        var count = reader.ReadInt32();
        var left = reader.BaseStream.Length - reader.BaseStream.Position;
        // Checked before allocating, so that a damaged count can't claim huge memory. The long
        // matters: 400,000,000 items of 12 bytes make 4.8 billion, beyond an int.
        if (count < 0 || (long)count * sizeof(T) > left)
            throw new EndOfStreamException();
        var items = GC.AllocateUninitializedArray<T>(count);
        reader.BaseStream.ReadExactly(MemoryMarshal.AsBytes(items.AsSpan()));
        return items;
    }
}
