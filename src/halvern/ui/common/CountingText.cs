namespace Halvern;

using Engine;

/// <summary>Shows a number in the text beside it and counts to each new one.</summary>
public sealed class CountingText : Component
{
    private const float Duration = 0.6f;

    private int? _value;
    private int _shown;

    public void Show(int value)
    {
        var from = _value is null ? value : _shown;
        _value = value;
        Tweens.Kill(this);
        if (from == value)
            Write(value);
        else
            this.Animate(static () => 0, share => Write((int)(from + ((double)value - from) * share)), 1, Duration).OnRealTime();
    }

    private void Write(int value)
    {
        _shown = value;
        Require<Text>().ShowNumber(value, NumberTexts.Grouped);
    }
}
