using System;
using System.Collections.Generic;
using R3;

namespace Engine;

/// <summary>Is on or off. While it is on it looks selected.</summary>
public sealed class Toggle : Control
{
    private Subject<bool>? _values;
    private ToggleGroup? _group;
    private SceneObject? _shownWhenOn;
    private SceneObject? _shownWhenOff;

    public Toggle(bool isOn = false) => IsSelected = isOn;

    /// <summary>Raised with the new value at each change, also while the widget is inactive.</summary>
    public event Action<bool>? Changed;

    public bool IsOn
    {
        get => IsSelected;
        set => Set(value, isSilent: false);
    }

    /// <summary>The present value at once, then each change.</summary>
    public Observable<bool> Values => Observable.Defer(() => this.SubjectOf(ref _values).Prepend(IsOn));

    /// <summary>Toggles of which at most one is on.</summary>
    public ToggleGroup? Group
    {
        get => _group;
        set
        {
            _group?._members.Remove(this);
            _group = value;
            _group?._members.Add(this);
            if (IsOn)
                _group?.SwitchOff(except: this, isSilent: false);
        }
    }

    /// <summary>A child that is seen only while it is on.</summary>
    public SceneObject? ShownWhenOn
    {
        get => _shownWhenOn;
        set
        {
            _shownWhenOn = value;
            ShowValue();
        }
    }

    /// <summary>A child that is seen only while it is off.</summary>
    public SceneObject? ShownWhenOff
    {
        get => _shownWhenOff;
        set
        {
            _shownWhenOff = value;
            ShowValue();
        }
    }

    /// <summary>Sets the value without telling anybody.</summary>
    public void SetSilently(bool isOn) => Set(isOn, isSilent: true);

    protected override void OnDestroyed() => Group = null;

    private protected override void OnTapped(PointerEvent pointer)
    {
        if (!IsOn || _group is null)
            IsOn = !IsOn;
    }

    internal void Set(bool isOn, bool isSilent)
    {
        if (IsOn == isOn)
            return;

        IsSelected = isOn;
        ShowValue();
        if (isOn)
            _group?.SwitchOff(except: this, isSilent);
        if (isSilent)
            return;
        Guard.Run(Changed, isOn);
        _values?.OnNext(isOn);
    }

    private void ShowValue()
    {
        if (_shownWhenOn is not null)
            _shownWhenOn.Active = IsOn;
        if (_shownWhenOff is not null)
            _shownWhenOff.Active = !IsOn;
    }
}

/// <summary>Toggles of which at most one is on. A tap on that one leaves it on; only code switches all off.</summary>
public sealed class ToggleGroup : Component
{
    internal readonly List<Toggle> _members = [];

    public IReadOnlyList<Toggle> Members => _members;

    /// <summary>The one that is on; none when all are off.</summary>
    public Toggle? Chosen => _members.Find(static toggle => toggle.IsOn);

    /// <summary>Switches all off, inactive ones too.</summary>
    public void SetAllOff() => SwitchOff(except: null, isSilent: false);

    internal void SwitchOff(Toggle? except, bool isSilent)
    {
        foreach (var toggle in _members.ToArray())
        {
            if (toggle != except)
                toggle.Set(false, isSilent);
        }
    }
}
