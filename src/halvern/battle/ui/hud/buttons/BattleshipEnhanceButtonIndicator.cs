namespace Halvern.Battle.UI;

using Engine;

/// <summary>The mark of one purchase. Its template makes it unlit.</summary>
public sealed class BattleshipEnhanceButtonIndicator : Component
{
    internal Image _active = null!;
    internal Image _effect = null!;
    internal float _effectScale = 3;
    internal float _effectDuration = 0.3f;

    public void ShowImmediate() => _active.Enabled = true;

    /// <summary>Lights it with a flash.</summary>
    public void Show()
    {
        if (_active.Enabled)
            return;
        _active.Enabled = _effect.Enabled = true;
        _effect.Transform.ScaleTo(new(_effectScale, _effectScale, 1), _effectDuration).OnRealTime();
        _effect.FadeTo(0, _effectDuration).OnRealTime().WhenDone(() => _effect.Enabled = false);
    }
}
