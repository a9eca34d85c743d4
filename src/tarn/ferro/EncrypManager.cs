using System;
using System.IO;
using System.Text;

namespace Ferro.Util;

using Engine;
using Tarn;

/// <summary>Holds the cipher of the data tables. Its key is made by the content build and lies beside them.</summary>
public sealed class EncrypManager : ComponentSingleton<EncrypManager>
{
    public const string KeyPath = "EncryptTables/Key";

    private Aes256? _aes256;

    public override bool IsGlobal => true;

    /// <summary>The cipher, made when it is first needed, so that a key that was missing can still turn up.</summary>
    public Aes256 AES256 => _aes256 ??= ReadKey();

    private static Aes256 ReadKey()
    {
        var key = Resources.Load<byte[]>(KeyPath)
            ?? throw new FileNotFoundException($"{KeyPath} 파일을 찾을 수 없습니다.", KeyPath);
        try
        {
            return new(Encoding.ASCII.GetString(key));
        }
        catch (Exception error)
        {
            throw new InvalidDataException($"{KeyPath}: 유효한 테이블 키가 아닙니다.", error);
        }
    }
}
