using System;
using System.Collections.Generic;
using System.Linq;

namespace Halvern;

using Tarn;
using Tarn.Collections;

public abstract partial class Table<T, TFieldType>
{
    /// <summary>The columns of a numbered row: "Turret1", "Turret2" and so on, up to the first that is missing.</summary>
    protected internal static TFieldType[] NumberedColumns(string prefix, string suffix = "") =>
    [
        .. Enumerable.Range(1, ColumnNames.Length)
            .Select(k => $"{prefix}{k}{suffix}")
            .TakeWhile(ColumnNames.Contains)
            .Select(Column),
    ];

    protected internal static TFieldType Column(string name) => (TFieldType)Enum.Parse(typeof(TFieldType), name);

    /// <summary>Cells with a rule: whoever breaks it gets the column, and mostly the value, by name.</summary>
    public readonly partial struct RecordEnumerator
    {
        private const string Empty = "빈 필드일 수 없습니다.";
        private const string NotPositive = "0보다 작거나 같을 수 없습니다.";

        public string ParseFilled(TFieldType field, string message = Empty) =>
            ParseString(field) is { Length: > 0 } text ? text : throw new InvalidFieldException(field, message);

        public string ParseFilledPath(TFieldType field) =>
            ParsePath(field) is { Length: > 0 } path ? path : throw new InvalidFieldException(field, Empty);

        /// <summary>Reads a path below one of the resource roots; an empty cell stays empty.</summary>
        public string ParsePath(TFieldType field, string root) =>
            ParsePath(field) is { Length: > 0 } path ? root + path : "";

        /// <summary>Reads a whole number that has a least value.</summary>
        public int ParseCount(TFieldType field, int least = 0, int defaultValue = 0)
        {
            var value = ParseInt32(field, defaultValue);
            return value >= least ? value : throw new InvalidFieldException(field, value, $"{least}보다 작을 수 없습니다.");
        }

        /// <summary>Reads a whole number that isn't below 0, for tables that say it in their own words.</summary>
        public int ParseCount(TFieldType field, string belowZero, bool namesValue = true)
        {
            var value = ParseInt32(field, 0);
            return value >= 0 ? value : throw new InvalidFieldException(field, namesValue ? value : null, belowZero);
        }

        /// <summary>Reads a number that isn't below 0.</summary>
        public float ParseAmount(TFieldType field, string belowZero = "0보다 작을 수 없습니다.", bool namesValue = true)
        {
            var value = ParseSingle(field, 0);
            return value >= 0 ? value : throw new InvalidFieldException(field, namesValue ? value : null, belowZero);
        }

        public int ParsePositiveInt32(TFieldType field)
        {
            var value = ParseInt32(field, 0);
            return value > 0 ? value : throw new InvalidFieldException(field, value, NotPositive);
        }

        public float ParsePositiveSingle(TFieldType field)
        {
            var value = ParseSingle(field, 0);
            return value > 0 ? value : throw new InvalidFieldException(field, value, NotPositive);
        }

        public ReadOnlyList<string> ParseStrings(TFieldType[] fields)
        {
            var row = this;
            return new(Array.ConvertAll(fields, field => row.ParseString(field)));
        }

        /// <summary>Reads two bounds; the second must not be below the first.</summary>
        public Range ParseRange(TFieldType begin, TFieldType end)
        {
            var (from, to) = (ParseSingle(begin, 0), ParseSingle(end, 0));
            return to >= from ? new(from, to) : throw new InvalidFieldException(end, to, $"{begin}보다 작을 수 없습니다.");
        }

        /// <summary>
        /// Reads the directions from one angle counter-clockwise to another, so 350 to 10 are 20 degrees.
        /// Only their sines and cosines matter: the range may begin below -180.
        /// </summary>
        public Range ParseAngles(TFieldType minAngle, TFieldType maxAngle, float defaultMax)
        {
            var min = ParseSingle(minAngle, 0);
            var span = ParseSingle(maxAngle, defaultMax) - min;
            if (span is < 0 or > 360)
                span -= MathF.Floor(span / 360) * 360;

            var begin = Utils.NormalizeAngle(min) - (min < 0 ? 360 : 0);
            return new(begin, begin + span);
        }

        /// <summary>Reads the columns named like the given stats, each 0 or more.</summary>
        public IReadOnlyDictionary<StatAttributeType, float> ParseStats(StatAttributeType[] stats, string prefix = "")
        {
            var values = new Dictionary<StatAttributeType, float>(stats.Length);
            foreach (var stat in stats)
                values.Add(stat, ParseAmount(Column(prefix + stat)));

            return new ReadOnlyDictionary<StatAttributeType, float>(values);
        }
    }
}
