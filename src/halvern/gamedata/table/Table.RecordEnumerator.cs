using System;
using System.Collections.Generic;
using System.Linq;
using System.Numerics;
using System.Runtime.CompilerServices;

namespace Halvern;

using Tarn.Collections;
using Tarn.Csv;

public abstract partial class Table<T, TFieldType>
{
    /// <summary>Walks the records of a table file and reads the cells of the current one.</summary>
    /// <remarks>An empty cell gives the default; a bad one throws with its column and text. Numbers have a '.' on every machine.</remarks>
    public readonly partial struct RecordEnumerator
    {
        private readonly CsvReader _reader;
        private readonly IReadOnlyList<int> _fieldIndices;

        public RecordEnumerator(CsvReader reader, IReadOnlyList<int> fieldIndices)
        {
            ArgumentNullException.ThrowIfNull(reader);
            ArgumentNullException.ThrowIfNull(fieldIndices);
            _reader = reader;
            _fieldIndices = fieldIndices;
        }

        public bool MoveNext()
        {
            if (_reader.Read())
                return true;

            if (!_reader.EOF)
                throw BadQuoting();

            return false;
        }

        public string ParseString(TFieldType field, string defaultValue = "") => GetValue(field) ?? defaultValue;

        public bool ParseBoolean(TFieldType field, bool defaultValue) => Parse(field, defaultValue, "bool", bool.Parse);

        public int ParseInt32(TFieldType field, int defaultValue) => Parse(field, defaultValue, "int", CellText.ToInt32);

        public float ParseSingle(TFieldType field, float defaultValue) => Parse(field, defaultValue, "float", CellText.ToSingle);

        public double ParseDouble(TFieldType field, double defaultValue) => Parse(field, defaultValue, "double", CellText.ToDouble);

        /// <summary>Takes member names in exact case, several joined with ',', or any whole number.</summary>
        public TEnum ParseEnum<TEnum>(TFieldType field, TEnum defaultValue) where TEnum : struct, Enum =>
            Parse(field, defaultValue, typeof(TEnum).Name, Enum.Parse<TEnum>);

        public Vector2 ParseVector2(TFieldType field, Vector2 defaultValue) =>
            Parse(field, defaultValue, "Vector2", cell => new Vector2(CellText.ToSingles(cell, 2)));

        public Vector3 ParseVector3(TFieldType field, Vector3 defaultValue) =>
            Parse(field, defaultValue, "Vector3", cell => new Vector3(CellText.ToSingles(cell, 3)));

        public List<string> ParseStringArray(TFieldType field) =>
            Parse<List<string>>(field, [], "string 배열", cell => [.. cell.Split(',', StringSplitOptions.TrimEntries)]);

        public List<int> ParseInt32Array(TFieldType field) =>
            Parse<List<int>>(field, [], "int 배열", cell => [.. cell.Split(',').Select(CellText.ToInt32)]);

        /// <summary>Reads a path below the resource root, with '/' between its parts.</summary>
        public string ParsePath(TFieldType field) => Parse(field, "", "경로", CellText.ToResourcePath);

        private TValue Parse<TValue>(TFieldType field, TValue defaultValue, string kind, Func<string, TValue> parse)
        {
            var cell = GetValue(field);
            if (cell.Length == 0)
                return defaultValue;

            try
            {
                return parse(cell);
            }
            catch (Exception)
            {
                throw new InvalidFieldException(field, cell, $"유효한 {kind} 형식이 아닙니다.");
            }
        }

        private string GetValue(TFieldType field) => _reader[_fieldIndices[Unsafe.BitCast<TFieldType, int>(field)]];

        private InvalidFieldException BadQuoting() => new(
            _reader.FieldNames?[Math.Min(_reader.CurrentRecord.Count, _reader.FieldCount - 1)],
            _reader.RestOfLine,
            "인용 부호가 올바르지 않습니다.");
    }
}
