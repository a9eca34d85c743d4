using System;

namespace Halvern.Battle.UI;

using Engine;

/// <summary>One bonus of an enhancement, summed over its purchases. Its template makes it hidden.</summary>
public sealed class BattleshipEnhanceButtonValue : Component
{
    private const float FadeSeconds = 0.1f;

    /// <summary>How well it is seen while it adds nothing yet.</summary>
    private const float Faded = 0.5f;

    internal Image _icon = null!;
    internal Text _value = null!;

    /// <summary>Its one argument is the bonus.</summary>
    internal string _format = "";

    /// <summary>Fades in the icon, and the number after a delay.</summary>
    public void Show(float delay)
    {
        if (_value.Enabled)
            return;
        _icon.Enabled = _value.Enabled = true;
        _icon.Alpha = _value.Alpha = 0;
        Set(0);
        _icon.FadeTo(1, FadeSeconds).OnRealTime();
        _value.FadeTo(1, FadeSeconds).OnRealTime().Delayed(MathF.Max(delay, FadeSeconds));
    }

    public void Set(float value)
    {
        if (!_value.Enabled)
            return;
        _value.Value = string.Format(Application.PlayerCulture, _format, value);
        Require<Group>().Alpha = value > 0 ? 1 : Faded;
    }
}
