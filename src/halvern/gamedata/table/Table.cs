using System;

namespace Halvern;

using Engine;
using Tarn;
using Tarn.ExtensionMethods;
using Tarn.Logging;

/// <summary>A data table of the game: one enciphered tab-separated file, read into what its subclass makes of it.</summary>
/// <typeparam name="TFieldType">The columns that the table needs, named as in its file and numbered from 0 without gaps.</typeparam>
public abstract partial class Table<T, TFieldType> : Singleton<T>, ITable
    where T : Table<T, TFieldType>, new()
    where TFieldType : struct, Enum
{
    private static readonly string[] ColumnNames = Enum.GetNames(typeof(TFieldType));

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
        var logger = LogManager.Instance.GetLogger(GetType());
        if (TableFile.Open(path, ColumnNames, logger) is not { } file)
            return false;

        try
        {
            _hasLeftovers = true;
            OnLoad(new RecordEnumerator(file.Reader, file.Columns));
            _hasLeftovers = false;
            return IsLoaded = true;
        }
        // A game that is closed while it loads has lost its options already.
        catch (Exception error) when (!Application.IsQuitting)
        {
            logger.Error("{0}: {1} 번 레코드를 파싱하는 중에 에러가 발생했습니다.\n{2}"
                .FormatWith(path, file.Reader.CurrentRecordIndex, error));
            return false;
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
}
