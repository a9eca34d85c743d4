/*
 * Encrypts and decrypts bytes, UTF-8 text and files with a symmetric key. The instance methods
 * pass their own Aes object to static methods of the same name, which also serve callers that
 * bring their own. In the static methods, text and file variants build on the byte ones, and a
 * decrypting stream works through a CryptoStream instead. Key and vector must be set alike on both
 * sides, since neither is written into the output.
 */
using System;
using System.IO;
using System.Security.Cryptography;
using System.Text;

namespace Ferro.Util;

/// <summary>AES-256 in CBC mode under one key and one initialisation vector.</summary>
/// <remarks>Every call starts the chain anew, so equal texts give equal cipher texts.</remarks>
public sealed class Aes256
{
    private const int KeyLength = 32;
    private const int IVLength = 16;

    /// <summary>
    /// Keeps the defaults of Aes.Create, CBC with PKCS7 padding. The stream decryptor takes its
    /// mode and padding from this object, whereas EncryptCbc and DecryptCbc fix the mode by their
    /// name and pad with PKCS7 by default.
    /// </summary>
    private readonly Aes aes = Aes.Create();

    /// <summary>Takes a random key and vector.</summary>
    public Aes256()
    {
        aes.GenerateKey();
        aes.GenerateIV();
    }

    public Aes256(byte[] key, byte[] iv)
    {
        aes.Key = key;
        aes.IV = iv;
    }

    /// <inheritdoc cref="SetKeyAndIV"/>
    public Aes256(string keyAndIV) => SetKeyAndIV(aes, keyAndIV);

    /// <param name="keyAndIV">Base64 of the 32 bytes of the key and the 16 bytes of the vector.</param>
    public static void SetKeyAndIV(Aes aes, string keyAndIV)
    {
        // Text that is not Base64 throws a FormatException here. The 48 bytes needed correspond to
        // 64 Base64 characters; both checks come before the assignments, so a rejected string
        // leaves the Aes object unchanged.
        var bytes = Convert.FromBase64String(keyAndIV);
        if (bytes.Length != KeyLength + IVLength)
            throw new Exception("Wrong Key And IV");

        aes.Key = bytes[..KeyLength];
        aes.IV = bytes[KeyLength..];
    }

    public byte[] Encrypt(byte[] buffer, int offset, int count) => Encrypt(aes, buffer, offset, count);

    public byte[] EncryptString(string text) => EncryptString(aes, text);

    public Stream EncryptToStream(byte[] buffer, int offset, int count) => EncryptToStream(aes, buffer, offset, count);

    public void EncryptToFile(string path, byte[] buffer, int offset, int count) =>
        EncryptToFile(path, aes, buffer, offset, count);

    public void EncryptStringToFile(string path, string text) => EncryptStringToFile(path, aes, text);

    public byte[] Decrypt(byte[] buffer, int offset, int count) => Decrypt(aes, buffer, offset, count);

    public string DecryptString(byte[] buffer, int offset, int count) => DecryptString(aes, buffer, offset, count);

    /// <summary>
    /// The transform runs as the caller reads, so wrong padding shows up during reading and not at
    /// this call.
    /// </summary>
    public Stream DecryptToStream(byte[] buffer, int offset, int count) => DecryptToStream(aes, buffer, offset, count);

    public Stream DecryptToStream(Stream stream) => DecryptToStream(aes, stream);

    public byte[] DecryptFromFile(string path) => DecryptFromFile(path, aes);

    public string DecryptStringFromFile(string path) => DecryptStringFromFile(path, aes);

    /// <summary>
    /// Padding always adds 1 to 16 bytes, so the result is longer than the input: 0 bytes give 16,
    /// 16 give 32, and 20 give 32.
    /// </summary>
    public static byte[] Encrypt(Aes aes, byte[] buffer, int offset, int count) =>
        aes.EncryptCbc(buffer.AsSpan(offset, count), aes.IV);

    public static byte[] EncryptString(Aes aes, string text) => aes.EncryptCbc(Encoding.UTF8.GetBytes(text), aes.IV);

    /// <summary>
    /// Everything is encrypted before the stream is returned, and reading starts at its beginning.
    /// </summary>
    public static Stream EncryptToStream(Aes aes, byte[] buffer, int offset, int count) =>
        new MemoryStream(Encrypt(aes, buffer, offset, count));

    /// <summary>
    /// Encryption finishes before the file is opened, so if it fails, an existing file keeps its
    /// content; otherwise that content is replaced.
    /// </summary>
    public static void EncryptToFile(string path, Aes aes, byte[] buffer, int offset, int count) =>
        File.WriteAllBytes(path, Encrypt(aes, buffer, offset, count));

    public static void EncryptStringToFile(string path, Aes aes, string text) =>
        File.WriteAllBytes(path, EncryptString(aes, text));

    /// <summary>
    /// Throws a CryptographicException when the count is not a multiple of 16 or the padding
    /// doesn't check out, as a wrong key usually causes.
    /// </summary>
    public static byte[] Decrypt(Aes aes, byte[] buffer, int offset, int count) =>
        aes.DecryptCbc(buffer.AsSpan(offset, count), aes.IV);

    public static string DecryptString(Aes aes, byte[] buffer, int offset, int count) =>
        Encoding.UTF8.GetString(Decrypt(aes, buffer, offset, count));

    /// <summary>Deciphers while the result is read, without copying the buffer.</summary>
    public static Stream DecryptToStream(Aes aes, byte[] buffer, int offset, int count) =>
        DecryptToStream(aes, new MemoryStream(buffer, offset, count, writable: false));

    /// <summary>Deciphers while the result is read; closing it closes the given stream.</summary>
    public static Stream DecryptToStream(Aes aes, Stream stream) =>
        new CryptoStream(stream, aes.CreateDecryptor(), CryptoStreamMode.Read);

    public static byte[] DecryptFromFile(string path, Aes aes) => aes.DecryptCbc(File.ReadAllBytes(path), aes.IV);

    public static string DecryptStringFromFile(string path, Aes aes) =>
        Encoding.UTF8.GetString(DecryptFromFile(path, aes));
}
