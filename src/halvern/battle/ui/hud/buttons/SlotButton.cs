using System;
using System.Collections;

namespace Halvern.Battle.UI;

using Engine;

/// <summary>A button that sells one of the battleship's slots for power stones.</summary>
public abstract class SlotButton : GuidedButton
{
    internal SceneObject _lock = null!;
    internal SceneObject _info = null!;
    internal Image _disabled = null!;

    /// <summary>Lies over the disabled picture and fades in while the button is lit.</summary>
    internal Image _enable = null!;

    internal Image _pressed = null!;
    internal Text _cost = null!;
    internal Text _name = null!;
    internal float _fadeDuration = 0.1f;

    private protected bool _isLocked;
    private protected ColorFade _enableFade = null!;

    /// <summary>What takes the clicks.</summary>
    private protected abstract Control Widget { get; }

    public abstract void OnPowerStoneModified(int powerStone);

    /// <summary>Takes its pictures and its lock, and hides until it is shown.</summary>
    private protected void Prepare(UpgradeData data, Sprite disabledSprite, Sprite enableSprite, Sprite pressedSprite)
    {
        (_disabled.Sprite, _enable.Sprite, _pressed.Sprite) = (disabledSprite, enableSprite, pressedSprite);
        _enable.Alpha = 0;
        _enableFade = new(_enable, _fadeDuration);
        _isLocked = data.UpgradeValue == 1 && data.UnlockFlagId != "" && !PlayerManager.Instance.HasUnlockFlag(data.UnlockFlagId);
        Widget.SceneObject.Active = _lock.Active = _info.Active = false;
        Prepare();
    }

    private protected static void RequireSprites(Sprite disabledSprite, Sprite enableSprite, Sprite pressedSprite)
    {
        ArgumentNullException.ThrowIfNull(disabledSprite);
        ArgumentNullException.ThrowIfNull(enableSprite);
        ArgumentNullException.ThrowIfNull(pressedSprite);
    }

    /// <summary>Leaves one of two icons: the stone or, behind it, the core.</summary>
    private protected static Image ChooseCurrency(Image[] icons, bool usesCore)
    {
        (icons[0].SceneObject.Active, icons[1].SceneObject.Active) = (!usesCore, usesCore);
        return icons[usesCore ? 1 : 0];
    }

    private protected void SetLight(bool isLit, bool isTappable)
    {
        _enableFade.To(Color.White.WithAlpha(isLit ? 1 : 0));
        Widget.IsInteractable = isTappable;
    }

    private protected override IEnumerator Appear()
    {
        Widget.SceneObject.Active = true;
        _lock.Active = _isLocked;
        yield return Reveal.OnRealTime.Wait(Reveal.Duration);
        _info.Active = true;
    }
}
