namespace Tarn.Json;

public struct JsonParserSettings
{
    public bool AllowComment { get; set; }

    /// <summary>Whether one comma may stand before a closing bracket.</summary>
    public bool AllowTrailingComma { get; set; }
}
