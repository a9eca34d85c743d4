using System;
using System.Linq;

namespace Halvern;

using Engine;
using Ferro.Util;
using Tarn.Collections;
using Tarn.Csv;
using Tarn.ExtensionMethods;
using Tarn.Logging;

/// <summary>An opened table file.</summary>
/// <param name="Reader">Stands behind the header.</param>
/// <param name="Columns">Where each needed column is.</param>
internal sealed record TableFile(CsvReader Reader, ReadOnlyList<int> Columns)
{
    /// <returns>None after a failure that was logged; a file that can't be read at all throws.</returns>
    public static TableFile? Open(string path, string[] neededNames, ILogger logger)
    {
        if (Resources.Load<byte[]>(path) is not { } bytes)
            return Fail("{0}: 파일을 찾을 수 없습니다.".FormatWith(path));

        if (Decipher(bytes, path, logger) is not { FieldNames: { } names } reader)
            return Fail("{0}: 유효한 CSV 형식이 아닙니다.".FormatWith(path));

        var columns = Array.ConvertAll(neededNames, name => names.IndexOf(name));
        var missing = string.Join(", ", neededNames.Where((_, i) => columns[i] < 0));
        return missing == ""
            ? new(reader, new(columns))
            : Fail("{0}: {1} 필드가 없습니다.".FormatWith(path, missing));

        TableFile? Fail(object message)
        {
            logger.Error(message);
            return null;
        }
    }

    // The errors of the cipher and the reader don't know which table they are about.
    private static CsvReader? Decipher(byte[] file, string path, ILogger logger)
    {
        try
        {
            var text = EncrypManager.Instance.AES256.DecryptString(file, 0, file.Length);
            return CsvReader.Create(text, new CsvReaderSettings('\t'));
        }
        // A game that is closed while it loads has lost its cipher already; nobody needs to hear of that.
        catch (Exception error) when (!Application.IsQuitting)
        {
            logger.Error("{0}: 테이블을 열 수 없습니다.\n{1}".FormatWith(path, error));
            throw;
        }
    }
}
