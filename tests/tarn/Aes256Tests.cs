/*
 * Checks an AES-256 cipher class with its string, stream and file helpers, and a hex converter.
 * The cipher field is built from one 48-byte constant, and the CBC test slices the same constant
 * to feed the platform's own AES, so both sides must agree byte for byte. Where a wrong key is
 * tried, a small helper turns the padding exception into null.
 */
using System;
using System.IO;
using System.Security.Cryptography;
using System.Text;
using Ferro.Util;
using Xunit;

namespace Tests;

public sealed class Aes256Tests : FolderTest
{
    /// <summary>
    /// The first 32 bytes are the key and the last 16 the IV; the cipher takes both joined, as
    /// Base64.
    /// </summary>
    private static readonly byte[] KeyAndIV = [.. "0123456789abcdef0123456789abcdef"u8, .. "fedcba9876543210"u8];

    private readonly Aes256 _cipher = new(Convert.ToBase64String(KeyAndIV));

    [Theory]
    [InlineData(0, 16)]
    [InlineData(15, 16)]
    [InlineData(16, 32)]
    [InlineData(17, 32)]
    public void Pads_to_whole_blocks(int length, int expected)
    {
        // One spare byte on each side shows that offset and length are respected, even when the
        // length is 0.
        var plain = new byte[length + 2];
        Random.Shared.NextBytes(plain);

        // Padding adds at least one byte, so 15 bytes fill one block while 16 need a second.
        var sealedBytes = _cipher.Encrypt(plain, 1, length);

        Assert.Equal(expected, sealedBytes.Length);
        Assert.Equal(plain[1..^1], _cipher.Decrypt(sealedBytes, 0, sealedBytes.Length));
    }

    [Fact]
    public void Is_aes_in_cbc_mode_under_the_given_key()
    {
        using var aes = Aes.Create();
        using var stream = new MemoryStream();
        using (var transform = new CryptoStream(stream, aes.CreateEncryptor(KeyAndIV[..32], KeyAndIV[32..]), CryptoStreamMode.Write))
            transform.Write("\uFEFFId\t이름"u8);

        var file = stream.ToArray();

        Assert.Equal(file, _cipher.EncryptString("\uFEFFId\t이름"));
        Assert.Equal("\uFEFFId\t이름", _cipher.DecryptString(file, 0, file.Length));
        // DecryptString keeps the byte order mark, but StreamReader swallows it, so the text read
        // here starts at "Id".
        using var reader = new StreamReader(_cipher.DecryptToStream(file, 0, file.Length), new UTF8Encoding(false));
        Assert.Equal("Id\t이름", reader.ReadToEnd());
    }

    [Fact]
    public void Writes_and_reads_files()
    {
        var path = Path.Combine(Folder, "file");
        // The longer text goes first, so a file that was not cut on rewriting would show its old
        // tail.
        _cipher.EncryptStringToFile(path, "a longer text than the next one");
        _cipher.EncryptStringToFile(path, "short");
        Assert.Equal("short", _cipher.DecryptStringFromFile(path));
    }

    [Fact]
    public void Refuses_keys_of_another_length_and_files_of_another_key()
    {
        var error = Assert.Throws<Exception>(() => new Aes256(Convert.ToBase64String(KeyAndIV[1..])));
        Assert.Equal("Wrong Key And IV", error.Message);

        var file = _cipher.EncryptString("text");
        // 15 bytes are not a whole block.
        Assert.Throws<CryptographicException>(() => _cipher.Decrypt(file, 0, 15));
        Assert.NotEqual("text"u8.ToArray(), Opened(new Aes256(), file));
    }

    [Fact]
    public void Writes_bytes_as_hex()
    {
        Assert.Equal("0AFF", Hex.ToString([0x0A, 0xFF]));
        // Either letter case is read, and the odd last digit is dropped.
        Assert.Equal([0x0A, 0xFF], Hex.FromString("0aFf0"));
    }

    // One wrong key in 256 leaves padding that looks right.
    private static byte[]? Opened(Aes256 cipher, byte[] file)
    {
        try
        {
            return cipher.Decrypt(file, 0, file.Length);
        }
        catch (CryptographicException)
        {
            return null;
        }
    }
}
