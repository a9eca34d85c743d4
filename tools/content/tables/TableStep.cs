/*
 * Plans a job for each .tsv file found in the tables folder; the job checks the table, then writes
 * it enciphered. The key is read, or made if there is none, before the first job is handed out,
 * and one cipher serves them all. A table that fails the check throws BrokenSource, so nothing of
 * it is enciphered.
 */
using System;
using System.Collections.Generic;
using System.IO;
using System.Security.Cryptography;
using System.Text;
using Ferro.Util;
using Tarn.Csv;

namespace Content.Tables;

/// <summary>Tab-separated tables to enciphered ones, under a key that is made once and then kept.</summary>
public sealed class TableStep(string target) : Step("tables")
{
    private const string Ending = ".bytes";

    private readonly string _keyFile = Path.Combine(target, EncrypManager.KeyPath + Ending);

    // The key counts as a source: when it is new, every table is made again.
    public override IEnumerable<Job> Plan(string assets)
    {
        var folder = Path.Combine(assets, "tables");
        // Must come before the loop: it makes sure that the key file, a source of each job,
        // exists.
        var cipher = ReadKey();
        foreach (var source in Files(folder, ".tsv"))
            yield return new("EncryptTables/" + Place(folder, source, Ending), [source, _keyFile], file => file.Write(Encipher(source, cipher)));
    }

    private Aes256 ReadKey()
    {
        if (!File.Exists(_keyFile))
        {
            Directory.CreateDirectory(Path.GetDirectoryName(_keyFile)!);
            // Reached only when the file is missing, so a kept key is never overwritten; 48 bytes
            // become 64 characters of text.
            File.WriteAllText(_keyFile, Convert.ToBase64String(RandomNumberGenerator.GetBytes(48)));
        }

        try
        {
            return new(File.ReadAllText(_keyFile));
        }
        catch (Exception error)
        {
            throw new BrokenSource(_keyFile, 1, $"{error.Message} Delete the file to get a new key.");
        }
    }

    private static byte[] Encipher(string source, Aes256 cipher)
    {
        // The bytes are enciphered just as they were read; the decoded text serves only the check.
        var plain = File.ReadAllBytes(source);
        Check(source, Encoding.UTF8.GetString(plain));
        return cipher.Encrypt(plain, 0, plain.Length);
    }

    private static void Check(string source, string text)
    {
        // GetString keeps a byte-order mark, where File.ReadAllText would drop it, so it can be
        // seen here.
        if (text.StartsWith('\uFEFF'))
            throw new BrokenSource(source, 1, "The table begins with a byte-order mark, which would become part of its first column's name. Save it without.");

        CsvReader? reader = null;
        try
        {
            reader = CsvReader.Create(text, new('\t'))!;
            // The rows themselves aren't needed: reading them all makes the reader throw at a bad
            // one.
            while (reader.Read())
            {
            }
        }
        // The reader's own reasons are Korean, for the game's log.
        catch (ArgumentException)
        {
            throw new BrokenSource(source, 1, "The first row must give each column a name of its own.");
        }
        catch (InvalidRecordException error)
        {
            throw new BrokenSource(source, error.RecordNumber, $"The row needs {reader!.FieldCount} cells, as the first one has.");
        }

        // Reading can also stop without an exception before the end of the text, which only EOF
        // tells.
        if (!reader.EOF)
            throw new BrokenSource(source, reader.CurrentRecordIndex, $"A cell that begins with a quote must end with one: {reader.RestOfLine}");
    }
}
