/*
 * Shows one place for a turret and reports the wish to install there. Enabling makes it Inactive;
 * Show then runs the entrance through Activating to Active, and only an Active button reacts to
 * Installable or grows under a dragged turret. A click and a drop both end at the Button behind
 * ClickStream; the installing itself is left to the listener, which sets Data.
 */
using System.Collections;
using System.Numerics;
using R3;

namespace Halvern.Battle.UI;

using Engine;
using Tarn;

/// <summary>A base on the battleship's picture. It lights up when the selected turret may stand there, and takes a click or a drop.</summary>
public sealed class TurretBaseButton : Component, IPointerHover, IPointerDrop
{
    private const float SwitchSeconds = 0.1f;

    internal bool _ignoreTimeScale;
    internal Image _innerRotator = null!;
    internal Image _outerRotator = null!;
    internal Image _background = null!;

    /// <summary>Its scale while a turret is dragged over it.</summary>
    internal float _pointerEnterScale = 1;

    internal float _disabledOpacity = 0.5f;

    private ShowState _state;
    private bool _installable;
    private bool _droppable;
    private Group _uiGroup = null!;
    private TurretData? _turret;
    private SceneObject? _turretImage;

    /// <summary>Whether the selected turret can be installed here. A button that still appears shows it afterwards.</summary>
    public bool Installable
    {
        get => _installable;
        set
        {
            if (_installable == value)
                return;

            _installable = value;
            if (_state == ShowState.Active)
                SetInstallable();
        }
    }

    /// <summary>The turret that stands here, or none.</summary>
    public TurretData? Data
    {
        get => _turret;
        set
        {
            // The image is a sibling and wouldn't go with the button's own content, so the old one
            // is destroyed here before another takes its place.
            _turretImage?.Destroy();
            _turretImage = null;
            // Beside the button, not below it: the button is turned and dimmed.
            if (value is not null)
                _turretImage = GameTemplates.Require(value.ImagePath).Spawn(SceneObject.Parent);
            _turret = value;
        }
    }

    public Observable<Unit> ClickStream() => Require<Button>().Clicks;

    public void Show()
    {
        if (_state != ShowState.Inactive)
            return;

        // A button switched off while enlarged keeps its scale, and OnEnabled clears _droppable
        // without touching it. SetDroppable(false) would then see no change and never shrink it.
        Transform.LocalScale = Vector3.One;
        _uiGroup.Alpha = _disabledOpacity;
        // Drops a value that was set earlier, so Installable has to be set after Show.
        _installable = _uiGroup.IsInteractable = false;
        _background.Alpha = _innerRotator.Alpha = _outerRotator.Alpha = 0;
        _state = ShowState.Activating;
        this.StartTask(ShowFrameTask());
    }

    /// <summary>Takes the look that <see cref="Installable"/> asks for.</summary>
    public void SetInstallable()
    {
        // Takes back the enlargement first, as the turret under the pointer may no longer fit. The
        // pointer must enter again to bring it back.
        SetDroppable(false);
        // A fade still running toward the other opacity would compete with the new one.
        Tweens.Kill(_uiGroup);
        _uiGroup.FadeTo(_installable ? 1 : _disabledOpacity, SwitchSeconds).OnRealTime(_ignoreTimeScale);
        _uiGroup.IsInteractable = _installable;
    }

    void IPointerHover.OnPointerEnter(PointerEvent pointer)
    {
        if (_state == ShowState.Active && _installable && CarriesTurret(pointer))
            SetDroppable(true);
    }

    void IPointerHover.OnPointerExit(PointerEvent pointer) => SetDroppable(false);

    void IPointerDrop.OnDrop(PointerEvent pointer)
    {
        SetDroppable(false);
        // A drop of something else, or of a card that isn't selected, ends without a click.
        if (CarriesTurret(pointer))
            Require<Button>().Click();
    }

    protected override void OnCreated()
    {
        _uiGroup = Require<Group>();
        // Copied once at creation; a later change of _ignoreTimeScale doesn't reach the rotators.
        _innerRotator.Require<Rotator>().IgnoreTimeScale = _outerRotator.Require<Rotator>().IgnoreTimeScale = _ignoreTimeScale;
    }

    protected override void OnEnabled()
    {
        (_state, _installable, _droppable) = (ShowState.Inactive, false, false);
        _turretImage?.Active = false;
    }

    protected override void OnDisabled() => _state = ShowState.NONE;

    private IEnumerator ShowFrameTask()
    {
        var reveal = new Reveal(_ignoreTimeScale);
        yield return reveal.Blink(_background);
        // The blink runs beside the closing rings. It looks up the field at each step, so it
        // follows a turret that is exchanged meanwhile and does nothing once there is none.
        if (_turretImage is not null)
            this.StartTask(reveal.Blink(isShown => _turretImage?.Active = isShown));
        yield return reveal.To(CloseRings, easing: EasingFunctionType.ExpoOut);

        _state = ShowState.Active;
        SetInstallable();
    }

    private void CloseRings(float share)
    {
        _innerRotator.Alpha = _outerRotator.Alpha = share;
        // The rings meet from both sides: at share 0.5 the inner one is at 0.9 and the outer one
        // at 1.1.
        _innerRotator.Transform.SetLocalScale(float.Lerp(0.8f, 1, share));
        _outerRotator.Transform.SetLocalScale(float.Lerp(1.2f, 1, share));
    }

    private void SetDroppable(bool isDroppable)
    {
        // Lets exit, drop and SetInstallable call this freely without starting a needless tween.
        if (_droppable == isDroppable)
            return;

        _droppable = isDroppable;
        Transform.ScaleTo(new(isDroppable ? _pointerEnterScale : 1), SwitchSeconds).OnRealTime(_ignoreTimeScale);
    }

    private static bool CarriesTurret(PointerEvent pointer) => pointer.Dragged?.Find<TurretButton>() is { Selected: true };
}
