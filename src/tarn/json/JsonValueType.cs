namespace Tarn.Json;

public enum JsonValueType
{
    /// <summary>A member or element that doesn't exist.</summary>
    Undefined,
    Object,
    Array,
    String,
    Number,
    Boolean,
    Null,
}
