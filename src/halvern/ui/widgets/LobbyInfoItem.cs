namespace Halvern.LobbyNew;

using Engine;

/// <summary>A title and its number.</summary>
public sealed class LobbyInfoItem : Component
{
    internal Text _tile = null!;
    internal Text _value = null!;

    public void Init(string tile, float value)
    {
        _tile.Value = tile;
        SetValue(value);
    }

    // More digits than seven are a float's noise.
    public void SetValue(float value) => SetValueWithFmt(value, "G7");

    public void SetValueWithFmt(float value, string format) => _value.Value = value.ToString(format, Application.PlayerCulture);
}
