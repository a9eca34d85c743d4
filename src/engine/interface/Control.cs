using System;
using System.Collections.Generic;
using R3;

namespace Engine;

/// <summary>What a state of a button makes of its pictures; colours multiply those that they have.</summary>
public sealed record Look
{
    public Color Tint { get; init; } = Color.White;

    /// <summary>For texts and icons on the button.</summary>
    public Color ContentTint { get; init; } = Color.White;

    /// <summary>The path of a sprite that takes the place of the button's own.</summary>
    public string? Sprite { get; init; }

    /// <summary>Take the place of the button's own.</summary>
    public IReadOnlyList<Overlay>? Overlays { get; init; }

    /// <summary>How much smaller the picture is drawn, on each side.</summary>
    public float Inset { get; init; }
}

/// <summary>The looks of a kind of button, shared by all of them.</summary>
public sealed record Looks
{
    public static readonly Looks Default = new()
    {
        Pressed = new() { Tint = new(0.78f, 0.78f, 0.78f), Inset = 1.5f },
        Disabled = new() { Tint = new(1, 1, 1, 0.3f), ContentTint = new(1, 1, 1, 0.3f) },
    };

    public Look Normal { get; init; } = new();

    /// <summary>Below the mouse.</summary>
    public Look? Hovered { get; init; }

    public Look? Pressed { get; init; }

    public Look? Selected { get; init; }

    /// <summary>Selected and below the mouse; without it, that looks just selected.</summary>
    public Look? SelectedHovered { get; init; }

    public Look? Disabled { get; init; }

    /// <summary>Reads the sprites of all its looks, so that no touch has to wait for a file.</summary>
    internal void Load()
    {
        foreach (var look in (ReadOnlySpan<Look?>)[Normal, Hovered, Pressed, Selected, SelectedHovered, Disabled])
        {
            if (look?.Sprite is { } sprite)
                Resources.Load<Sprite>(sprite);
            Overlay.Load(look?.Overlays ?? []);
        }
    }
}

/// <summary>A widget that reacts to touches and shows it.</summary>
public abstract class Control : Component, IPointerPress, IPointerClick, IPointerHover
{
    private const float PressSeconds = 0.08f;
    private const float HoverSeconds = 0.12f;

    private bool _isInteractable = true;
    private bool _isSelected;
    private bool _isHovered;
    private bool _isPressed;
    private Looks _looks = Looks.Default;
    private Look? _shown;
    private Look? _before;
    private Tween<float>? _pressFade;
    private Tween<float>? _hoverFade;

    public Looks Looks
    {
        get => _looks;
        set
        {
            _looks = value;
            value.Load();
            ShowState();
        }
    }

    /// <summary>Its own flag; groups above may lock it too.</summary>
    public bool IsInteractable
    {
        get => _isInteractable;
        set
        {
            _isInteractable = value;
            ShowState();
        }
    }

    /// <summary>Whether it looks chosen; this alone changes nothing else.</summary>
    public bool IsSelected
    {
        get => _isSelected;
        set
        {
            _isSelected = value;
            ShowState();
        }
    }

    /// <summary>Whether touches do something: it is on, and neither it nor a group above is locked.</summary>
    public bool Reacts
    {
        get
        {
            if (!_isInteractable || !_isOn)
                return false;
            for (var node = SceneObject; node is not null; node = node.Parent)
            {
                foreach (var component in node._components)
                {
                    if (component is Group { Enabled: true, IsInteractable: false })
                        return false;
                }
            }
            return true;
        }
    }

    /// <summary>Whether it looks pressed: a pointer went down on it and is still there.</summary>
    public bool IsHeld => _isPressed && _isHovered && Reacts;

    void IPointerPress.OnPointerDown(PointerEvent pointer) => ShowState(_isHovered, isPressed: true);

    void IPointerPress.OnPointerUp(PointerEvent pointer) => ShowState(_isHovered, isPressed: false);

    void IPointerHover.OnPointerEnter(PointerEvent pointer) => ShowState(isHovered: true, _isPressed);

    void IPointerHover.OnPointerExit(PointerEvent pointer) => ShowState(isHovered: false, _isPressed);

    void IPointerClick.OnPointerClick(PointerEvent pointer)
    {
        if (Reacts)
            OnTapped(pointer);
    }

    private protected abstract void OnTapped(PointerEvent pointer);

    protected override void OnEnabled()
    {
        _shown = null;
        ShowState();
    }

    protected override void OnDisabled()
    {
        (_isHovered, _isPressed) = (false, false);
        if (SceneObject.ActiveInScene)
            ShowState();
    }

    /// <summary>Lets the look of the present state take the place of the last one; the first comes at once.</summary>
    internal void ShowState()
    {
        if (!_isCreated)
            return;
        var look = LookNow();
        if (look == _shown)
            return;

        (_before, _shown) = (_shown, look);
        (_pressFade ??= MakeFade(PressSeconds)).Kill();
        (_hoverFade ??= MakeFade(HoverSeconds)).Kill();
        if (_before is null)
            Show(1);
        else
            (_before == _looks.Pressed || look == _looks.Pressed ? _pressFade : _hoverFade).Restart(0, 1);
    }

    // Kept for its whole life: buttons come on and go off in the middle of play.
    private Tween<float> MakeFade(float seconds)
    {
        var fade = this.Animate(static () => 0, Show, 1, seconds);
        fade.OnRealTime();
        return fade;
    }

    private void Show(float share)
    {
        var (before, look) = (_before ?? _shown!, _shown!);
        if (Find<Image>() is { } image)
            image.Show(before, look, share);
        if (Find<Graphic>() is { } picture)
            picture.StateTint = Color.Lerp(before.Tint, look.Tint, share);
        TintContent(SceneObject, Color.Lerp(before.ContentTint, look.ContentTint, share));
    }

    private static void TintContent(SceneObject node, Color tint)
    {
        foreach (var child in node._children)
        {
            // Buttons on buttons show their own state.
            if (child.Find<Control>() is not null)
                continue;
            if (child.Find<Graphic>() is { } content)
                content.StateTint = tint;
            TintContent(child, tint);
        }
    }

    private void ShowState(bool isHovered, bool isPressed)
    {
        (_isHovered, _isPressed) = (isHovered, isPressed);
        ShowState();
    }

    private Look LookNow()
    {
        var look = !Reacts ? _looks.Disabled
            : _isPressed && _isHovered ? _looks.Pressed
            : _isSelected && _isHovered ? _looks.SelectedHovered ?? _looks.Selected
            : _isSelected ? _looks.Selected
            : _isHovered ? _looks.Hovered
            : null;
        return look ?? _looks.Normal;
    }
}

/// <summary>Calls its listeners when it is clicked, in the order in which they were added.</summary>
public sealed class Button : Control
{
    private Subject<Unit>? _clicks;

    public Button(Action? clicked = null) => Clicked = clicked;

    public event Action? Clicked;

    public Observable<Unit> Clicks => this.SubjectOf(ref _clicks);

    /// <summary>Clicks it by code; does nothing while it doesn't react to touches either.</summary>
    public void Click()
    {
        if (!Reacts)
            return;
        Guard.Run(Clicked);
        _clicks?.OnNext(Unit.Default);
    }

    private protected override void OnTapped(PointerEvent pointer) => Click();
}
