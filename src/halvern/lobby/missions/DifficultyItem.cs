using System.Collections;

namespace Halvern.LobbyNew;

using Engine;

/// <summary>The tab of a difficulty, locked until the profile holds its flag.</summary>
public sealed class DifficultyItem : ChoiceItem
{
    /// <summary>Holds a string id until <see cref="Init"/>.</summary>
    internal Text _difficultyText = null!;

    internal Image _activeIcon = null!;
    internal Image _lockIcon = null!;
    internal Image _buttonBg = null!;

    /// <summary>What the filter over the background becomes when this difficulty is chosen.</summary>
    internal Color _difficultyBgColor = new(0, 0, 0, 0);

    internal Image _difficultyBgFillter = null!;
    internal string _unlockFlag = "";

    public bool IsLocked => !PlayerManager.Instance.HasUnlockFlag(_unlockFlag);

    public void Init() => _difficultyText.Value = StringTable.GetText(_difficultyText.Value);

    /// <summary>Looks whether it is still locked.</summary>
    public void PublicSet()
    {
        _isLocked = IsLocked;
        _toggle.IsInteractable = !_isLocked;
        Set();
    }

    private protected override IEnumerator Entrance()
    {
        Hide(_difficultyText, _activeIcon, _lockIcon, _buttonBg);
        yield return 0.2f;
    }

    private protected override void Redraw()
    {
        Hide(_activeIcon, _lockIcon);
        FadeIn(_difficultyText);
        FadeIn(_buttonBg);
        if (_isLocked)
        {
            FadeIn(_lockIcon);
        }
        else if (IsOn)
        {
            FadeIn(_activeIcon);
            _difficultyBgFillter.Color = _difficultyBgColor;
        }
    }
}
