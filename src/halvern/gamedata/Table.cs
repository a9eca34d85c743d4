using System;
using System.Linq;

namespace Halvern;

using Engine;
using Ferro.Util;
using Tarn;
using Tarn.Collections;
using Tarn.Csv;
using Tarn.ExtensionMethods;
using Tarn.Logging;

/// <summary>A data table of the game: one enciphered tab-separated file, read into what its subclass makes of it.</summary>
/// <typeparam name="TFieldType">The columns that the table needs, named as in its file and numbered from 0 without gaps.</typeparam>
public abstract partial class Table<T, TFieldType> : Singleton<T>, ITable
    where T : Table<T, TFieldType>, new()
    where TFieldType : struct, Enum
{
    private static readonly string[] RequiredNames = Enum.GetNames<TFieldType>();

    private bool _hasLeftovers;

    public bool IsLoaded { get; private set; }

    /// <summary>The class name without "Table"; the file is named so too.</summary>
    public virtual string Name
    {
        get
        {
            var name = GetType().Name;
            var end = name.LastIndexOf("Table", StringComparison.Ordinal);
            return end < 0 ? name : name[..end];
        }
    }

    public bool Load(string rootSuffix)
    {
        if (IsLoaded)
            throw new InvalidOperationException("이미 로드된 테이블을 다시 로드할 수 없습니다.");

        DropLeftovers();
        var path = Utils.CombinePath(Constants.EncryptTableRoot, rootSuffix, Name);
        if (Resources.Load<byte[]>(path) is not { } file)
            return Fail("{0}: 파일을 찾을 수 없습니다.".FormatWith(path));

        if (Open(file, path) is not { FieldNames: { } names } reader)
            return Fail("{0}: 유효한 CSV 형식이 아닙니다.".FormatWith(path));

        var columns = Array.ConvertAll(RequiredNames, name => names.IndexOf(name));
        var missing = string.Join(", ", RequiredNames.Where((_, i) => columns[i] < 0));
        if (missing != "")
            return Fail("{0}: {1} 필드가 없습니다.".FormatWith(path, missing));

        try
        {
            _hasLeftovers = true;
            OnLoad(new RecordEnumerator(reader, new ReadOnlyList<int>(columns)));
            _hasLeftovers = false;
            return IsLoaded = true;
        }
        catch (Exception error)
        {
            return Fail("{0}: {1} 번 레코드를 파싱하는 중에 에러가 발생했습니다.\n{2}"
                .FormatWith(path, reader.CurrentRecordIndex, error));
        }
    }

    public void Unload()
    {
        if (!IsLoaded)
            return;

        IsLoaded = false;
        OnUnload();
    }

    /// <summary>Reads the records; whatever it throws fails the load with the record's number.</summary>
    protected abstract void OnLoad(RecordEnumerator enumerator);

    /// <summary>Drops the data, a half-read table's too.</summary>
    protected abstract void OnUnload();

    private void DropLeftovers()
    {
        if (!_hasLeftovers)
            return;

        _hasLeftovers = false;
        OnUnload();
    }

    // The errors of the cipher and the reader don't know which table they are about.
    private CsvReader? Open(byte[] file, string path)
    {
        try
        {
            var text = EncrypManager.Instance.AES256.DecryptString(file, 0, file.Length);
            return CsvReader.Create(text, new CsvReaderSettings('\t'));
        }
        catch (Exception error)
        {
            Fail("{0}: 테이블을 열 수 없습니다.\n{1}".FormatWith(path, error));
            throw;
        }
    }

    private bool Fail(object message)
    {
        LogManager.Instance.GetLogger(GetType()).Error(message);
        return false;
    }
}
