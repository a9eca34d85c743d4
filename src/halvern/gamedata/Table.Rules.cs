using System;
using System.Collections.Generic;
using System.Linq;
using System.Numerics;

namespace Halvern;

using Tarn;
using Tarn.Collections;

public abstract partial class Table<T, TFieldType>
{
    /// <summary>The columns of a numbered row: "Turret1", "Turret2" and so on, up to the first that is missing.</summary>
    protected internal static TFieldType[] NumberedColumns(string prefix, string suffix = "") =>
    [
        .. Enumerable.Range(1, RequiredNames.Length)
            .Select(k => $"{prefix}{k}{suffix}")
            .TakeWhile(RequiredNames.Contains)
            .Select(Enum.Parse<TFieldType>),
    ];

    /// <summary>Cells with a rule: whoever breaks it gets the column, and mostly the value, by name.</summary>
    public readonly partial struct RecordEnumerator
    {
        private const string Empty = "빈 필드일 수 없습니다.";

        public string ParseFilled(TFieldType field, string message = Empty) =>
            ParseString(field) is { Length: > 0 } text ? text : throw new InvalidFieldException(field, message);

        public string ParseFilledPath(TFieldType field) =>
            ParsePath(field) is { Length: > 0 } path ? path : throw new InvalidFieldException(field, Empty);

        /// <summary>Reads a path below one of the resource roots; an empty cell stays empty.</summary>
        public string ParsePath(TFieldType field, string root) =>
            ParsePath(field) is { Length: > 0 } path ? root + path : "";

        /// <summary>Reads a whole number that has a least value.</summary>
        public int ParseCount(TFieldType field, int least = 0, int defaultValue = 0) =>
            AtLeast(field, ParseInt32(field, defaultValue), least, $"{least}보다 작을 수 없습니다.");

        /// <summary>Reads a number that isn't below 0.</summary>
        public float ParseAmount(TFieldType field) => AtLeast(field, ParseSingle(field, 0), 0, "0보다 작을 수 없습니다.");

        public int ParsePositiveInt32(TFieldType field) => Positive(field, ParseInt32(field, 0));

        public float ParsePositiveSingle(TFieldType field) => Positive(field, ParseSingle(field, 0));

        public ReadOnlyList<string> ParseStrings(TFieldType[] fields)
        {
            var row = this;
            return new(Array.ConvertAll(fields, field => row.ParseString(field)));
        }

        /// <summary>Reads two bounds; the second must not be below the first.</summary>
        public Range ParseRange(TFieldType begin, TFieldType end)
        {
            var from = ParseSingle(begin, 0);
            return new(from, AtLeast(end, ParseSingle(end, 0), from, $"{begin}보다 작을 수 없습니다."));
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
                span = Utils.NormalizeAngle(span) is < 0 and var negative ? negative + 360 : Utils.NormalizeAngle(span);

            var begin = Utils.NormalizeAngle(min) - (min < 0 ? 360 : 0);
            return new(begin, begin + span);
        }

        /// <summary>Reads the columns named like the given stats, each 0 or more.</summary>
        public IReadOnlyDictionary<StatAttributeType, float> ParseStats(StatAttributeType[] stats, string prefix = "")
        {
            var values = new Dictionary<StatAttributeType, float>(stats.Length);
            foreach (var stat in stats)
                values.Add(stat, ParseAmount(Enum.Parse<TFieldType>(prefix + stat)));

            return new ReadOnlyDictionary<StatAttributeType, float>(values);
        }

        internal static TNumber AtLeast<TNumber>(TFieldType field, TNumber value, TNumber least, string message)
            where TNumber : INumber<TNumber> =>
            value < least ? throw new InvalidFieldException(field, value, message) : value;

        private static TNumber Positive<TNumber>(TFieldType field, TNumber value) where TNumber : INumber<TNumber> =>
            value > TNumber.Zero ? value : throw new InvalidFieldException(field, value, "0보다 작거나 같을 수 없습니다.");
    }
}
