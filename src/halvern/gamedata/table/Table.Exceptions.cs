using System;

namespace Halvern;

public abstract partial class Table<T, TFieldType>
{
    /// <summary>A cell that its column doesn't allow.</summary>
    public sealed class InvalidFieldException : Exception
    {
        public InvalidFieldException()
        {
        }

        public InvalidFieldException(string message, Exception? inner = null) : base(message, inner)
        {
        }

        public InvalidFieldException(string? fieldName, string message) : this(fieldName, null, message)
        {
        }

        public InvalidFieldException(object fieldName, string message) : this(fieldName.ToString(), null, message)
        {
        }

        public InvalidFieldException(object fieldName, object? actualValue, string message)
            : this(fieldName.ToString(), actualValue, message)
        {
        }

        public InvalidFieldException(string? fieldName, object? actualValue, string message)
            : base(GetMessage(fieldName, actualValue, message))
        {
            FieldName = fieldName;
            ActualValue = actualValue;
        }

        public string? FieldName { get; }

        public object? ActualValue { get; }

        private static string GetMessage(string? fieldName, object? actualValue, string message)
        {
            if (!string.IsNullOrEmpty(fieldName))
                message += $"\n필드 이름: {fieldName}";

            if (actualValue != null)
                message += FormattableString.Invariant($"\n실제 값은 {actualValue}입니다.");

            return message;
        }
    }

    /// <summary>A record whose cells don't fit together.</summary>
    public sealed class InvalidRecordException : Exception
    {
        public InvalidRecordException()
        {
        }

        public InvalidRecordException(string message, Exception? inner = null) : base(message, inner)
        {
        }
    }
}
