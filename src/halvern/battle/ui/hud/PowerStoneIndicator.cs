/*
 * Shows the stone count between two brackets. OnFirstFrame hides the parts, and Show, which must
 * come after it, lets Open bring them on. Set does not look at the state, so the number can be
 * written before it is seen.
 */
using System.Collections;

namespace Halvern.Battle.UI;

using Engine;

/// <summary>Counts the battleship's power stones.</summary>
public sealed class PowerStoneIndicator : Component
{
    internal Image _leftBracket = null!;
    internal Image _rightBracket = null!;
    internal Image _icon = null!;
    internal Text _value = null!;

    private ShowState _state;

    public void Show()
    {
        _state.RequireStarted();
        if (_state.TryActivate())
            this.StartTask(Open());
    }

    public void Set(int value) => _value.ShowNumber(value, NumberTexts.Grouped);

    protected override void OnFirstFrame()
    {
        _leftBracket.SceneObject.Active = _rightBracket.SceneObject.Active = false;
        _icon.SceneObject.Active = _value.SceneObject.Active = false;
        _state = ShowState.Inactive;
    }

    /// <summary>
    /// Each step waits for the one before: brackets, icon, number.
    /// </summary>
    private IEnumerator Open()
    {
        yield return Brackets.Open(_leftBracket, _rightBracket);
        yield return Reveal.OnRealTime.Blink(_icon.SceneObject);
        yield return Reveal.OnRealTime.Blink(_value.SceneObject);
    }
}
