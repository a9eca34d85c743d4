using System;
using R3;

namespace Halvern.Battle.UI;

using Engine;
using Tarn;

/// <summary>The card of a turret in the turret window. A press selects it; once selected, it can be dragged onto a base.</summary>
public sealed class TurretButton : Component, IPointerPress, IPointerDrag
{
    private const float SwitchSeconds = 0.1f;

    internal bool _ignoreTimeScale;
    internal Image _selected = null!;
    internal Image _portrait = null!;
    internal Text _name = null!;

    /// <summary>Darkens the card while the turret can't be installed.</summary>
    internal Image _disabled = null!;

    internal Image _lock = null!;
    internal Text _cost = null!;
    internal SceneObject _stoneSign = null!;
    internal SceneObject _coreSign = null!;

    /// <summary>How far above the pointer the dragged turret floats.</summary>
    internal float _dragOffset;

    internal float _dragScale = 1.5f;
    internal float _disabledOpacity = 0.5f;

    private Subject<Unit>? _onPointerDown;
    private bool _installable;
    private bool _isSelected;
    private SceneObject? _draggingObject;

    /// <summary>None before <see cref="Init"/>.</summary>
    public TurretData? Data { get; private set; }

    public bool IsLocked { get; private set; }

    /// <summary>Whether the player can pay for the turret. One that can't be paid for isn't selected either.</summary>
    public bool Installable
    {
        get => _installable;
        set
        {
            if (IsLocked)
                throw new InvalidOperationException("잠겨있을 때 설정할 수 없습니다.");
            if (_installable == value)
                return;

            if (!value)
                Selected = false;
            Switch(_disabled, value ? 0 : _disabledOpacity);
            _installable = Require<Group>().IsInteractable = value;
        }
    }

    public bool Selected
    {
        get => _isSelected;
        set
        {
            if (!_installable || _isSelected == value)
                return;

            if (!value)
                EndDrag();
            Switch(_selected, value ? 1 : 0);
            _isSelected = value;
        }
    }

    /// <summary>Gives the card its turret, once.</summary>
    public void Init(TurretData data, Sprite sprite, bool isLocked)
    {
        if (Data is not null)
            return;

        ArgumentNullException.ThrowIfNull(data);
        (Data, IsLocked) = (data, isLocked);
        _portrait.Sprite = sprite;
        _name.Value = StringTable.GetText("TurretManagement_" + data.RootName);
        _cost.Value = isLocked ? "" : data.InstallCost.ToString("0", Application.PlayerCulture);
        (_lock.SceneObject.Active, _cost.SceneObject.Active) = (isLocked, !isLocked);
        Reset();
    }

    public void ShowCurrency(bool isCoreEnergy) => (_stoneSign.Active, _coreSign.Active) = (!isCoreEnergy, isCoreEnergy);

    /// <summary>Fades in, neither installable nor selected.</summary>
    public void Show(float delay)
    {
        Reset();
        var group = Require<Group>();
        group.Alpha = 0;
        group.FadeTo(1, Reveal.Duration).Delayed(delay).OnRealTime(_ignoreTimeScale);
    }

    /// <summary>The presses that ask for this turret to be selected.</summary>
    public Observable<Unit> PointerDownStream() => this.SubjectOf(ref _onPointerDown);

    void IPointerPress.OnPointerDown(PointerEvent pointer)
    {
        if (_installable && !_isSelected)
            _onPointerDown?.OnNext(Unit.Default);
    }

    void IPointerDrag.OnDragBegin(PointerEvent pointer)
    {
        if (!_isSelected)
            return;

        EndDrag();
        _draggingObject = GameTemplates.Require(Data!.ImagePath).Spawn(Canvas.Of(SceneObject)!.SceneObject);
        _draggingObject.Transform.SetLocalScale(_dragScale);
        Follow(pointer);
    }

    void IPointerDrag.OnDrag(PointerEvent pointer) => Follow(pointer);

    void IPointerDrag.OnDragEnd(PointerEvent pointer) => EndDrag();

    // A window that closes in mid-drag hears nothing of the drag's end.
    protected override void OnDisabled() => EndDrag();

    private void Reset()
    {
        _installable = _isSelected = Require<Group>().IsInteractable = false;
        (_selected.Alpha, _disabled.Alpha) = (0, _disabledOpacity);
    }

    private void Follow(PointerEvent pointer) => _draggingObject?.Transform.SetPosition(pointer.Position.X, pointer.Position.Y + _dragOffset, 0);

    private void EndDrag()
    {
        _draggingObject?.Destroy();
        _draggingObject = null;
    }

    private static void Switch(Image overlay, float alpha)
    {
        Tweens.Kill(overlay);
        overlay.FadeTo(alpha, SwitchSeconds).OnRealTime();
    }
}
