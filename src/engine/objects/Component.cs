using System;
using System.Collections.Generic;
using System.Reflection;

namespace Engine;

/// <summary>Orders a component type's updates and late updates among all others; lower runs earlier, 0 is the rule.</summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class FrameOrderAttribute(int order) : Attribute
{
    public int Order { get; } = order;
}

/// <summary>As <see cref="FrameOrderAttribute"/>, for physics steps.</summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class StepOrderAttribute(int order) : Attribute
{
    public int Order { get; } = order;
}

/// <summary>
/// A part of a scene object. It has no life of its own: its hooks are called by the loop and by whoever
/// creates, shows, hides or destroys its object.
/// </summary>
public abstract class Component
{
    private bool _enabled = true;
    private bool _isGone;

    internal readonly ComponentKind _kind;
    internal List<FrameTask>? _tasks;
    internal uint _onSince;
    internal bool _isCreated;
    internal bool _isOn;
    internal bool _isStarted;

    protected Component() => _kind = ComponentKind.Of(GetType());

    /// <summary>The object that this component belongs to. It can be read from the creation hook on.</summary>
    public SceneObject SceneObject { get; internal set; } = null!;

    public Transform Transform => SceneObject.Transform;

    /// <summary>A disabled component gets no callbacks; its methods, timers and frame tasks go on.</summary>
    public bool Enabled
    {
        get => _enabled;
        set
        {
            if (_enabled == value)
                return;
            _enabled = value;
            if (SceneObject is { ActiveInScene: true } && _isCreated)
                SwitchTo(value);
        }
    }

    /// <summary>Raised after the enable hook, for others who must know.</summary>
    public event Action? TurnedOn;

    /// <summary>Raised after the disable hook, for others who must know.</summary>
    public event Action? TurnedOff;

    /// <summary>Raised once, after the destruction hook, also by a component that was never active.</summary>
    public event Action? Gone;

    /// <summary>The first component of a type, base types and interfaces included; none when absent.</summary>
    public T? Find<T>() where T : class => SceneObject.Find<T>();

    /// <summary>As <see cref="Find{T}"/>, but its absence is the template's mistake.</summary>
    public T Require<T>() where T : class => SceneObject.Require<T>();

    public override string ToString() => SceneObject is null ? GetType().Name : $"{GetType().Name} of '{SceneObject.Name}'";

    /// <summary>Once, when its object is first active in the scene; parents and earlier components come first.</summary>
    protected virtual void OnCreated() { }

    protected virtual void OnEnabled() { }

    protected virtual void OnDisabled() { }

    /// <summary>Once, before the first step, update or late update.</summary>
    protected virtual void OnFirstFrame() { }

    /// <summary>Each physics step.</summary>
    protected virtual void OnStep(float seconds) { }

    /// <summary>Each frame.</summary>
    protected virtual void OnFrame(float seconds) { }

    /// <summary>Each frame, after all updates, frame tasks and tweens: the camera stands now.</summary>
    protected virtual void OnLateFrame(float seconds) { }

    /// <summary>A collider of another object has entered one of this object's colliders.</summary>
    protected virtual void OnEnter(Collider other) { }

    protected virtual void OnLeave(Collider other) { }

    protected virtual void OnFocus(bool focused) { }

    protected virtual void OnApplicationQuitting() { }

    protected virtual void OnDestroyed() { }

    internal void Create()
    {
        if (_isCreated)
            return;
        _isCreated = true;
        Callbacks.Register(this);
        Guard.Run(this, static c => c.OnCreated());
    }

    internal void SwitchTo(bool on)
    {
        if (_isOn == on)
            return;

        _isOn = on;
        if (on)
        {
            _onSince = Callbacks.Phase;
            Callbacks.AwaitStart(this);
            Guard.Run(this, static c => c.OnEnabled());
            // Its own hook may have switched it off again.
            if (_isOn)
                Guard.Run(TurnedOn);
        }
        else
        {
            Guard.Run(this, static c => c.OnDisabled());
            Guard.Run(TurnedOff);
        }
    }

    internal void Destroy()
    {
        // Its own end may be what ends its parent.
        if (_isGone)
            return;

        _isGone = true;
        if (_isCreated)
            Guard.Run(this, static c => c.OnDestroyed());
        Guard.Run(Gone);
    }

    /// <summary>The hooks as functions, for whoever calls many components.</summary>
    internal static class Hooks
    {
        internal static readonly Action<Component, float> Step = static (c, seconds) => c.OnStep(seconds);
        internal static readonly Action<Component, float> Frame = static (c, seconds) => c.OnFrame(seconds);
        internal static readonly Action<Component, float> LateFrame = static (c, seconds) => c.OnLateFrame(seconds);
        internal static readonly Action<Component> FirstFrame = static c => c.OnFirstFrame();
        internal static readonly Action<Component, Collider> Enter = static (c, other) => c.OnEnter(other);
        internal static readonly Action<Component, Collider> Leave = static (c, other) => c.OnLeave(other);
        internal static readonly Action<Component> Focus = static c => c.OnFocus(Application.HasFocus);
        internal static readonly Action<Component> ApplicationQuitting = static c => c.OnApplicationQuitting();
    }
}

/// <summary>What the loop must know of a component type, found out once.</summary>
internal sealed class ComponentKind
{
    private static readonly Dictionary<Type, ComponentKind> Known = [];

    public required bool HasFirstFrame { get; init; }
    public required bool HasStep { get; init; }
    public required bool HasFrame { get; init; }
    public required bool HasLateFrame { get; init; }
    public required bool HasContacts { get; init; }
    public required DrawnAs DrawnAs { get; init; }
    public required int FrameOrder { get; init; }
    public required int StepOrder { get; init; }

    public static ComponentKind Of(Type type)
    {
        lock (Known)
        {
            if (!Known.TryGetValue(type, out var kind))
                Known.Add(type, kind = Examine(type));
            return kind;
        }
    }

    private static ComponentKind Examine(Type type) => new()
    {
        HasFirstFrame = Overrides(type, "OnFirstFrame"),
        HasStep = Overrides(type, "OnStep"),
        HasFrame = Overrides(type, "OnFrame"),
        HasLateFrame = Overrides(type, "OnLateFrame"),
        HasContacts = Overrides(type, "OnEnter") || Overrides(type, "OnLeave"),
        DrawnAs = !type.IsAssignableTo(typeof(IDrawn)) ? DrawnAs.Nothing
            : type.IsAssignableTo(typeof(IDrawnTree)) ? DrawnAs.Tree
            : type == typeof(ModelRenderer) ? DrawnAs.Model
            : type == typeof(SpriteRenderer) ? DrawnAs.Sprite : DrawnAs.Flat,
        FrameOrder = type.GetCustomAttribute<FrameOrderAttribute>()?.Order ?? 0,
        StepOrder = type.GetCustomAttribute<StepOrderAttribute>()?.Order ?? 0,
    };

    // Only the hook itself counts, not another method of the same name.
    private static bool Overrides(Type type, string hook)
    {
        foreach (var method in type.GetMethods(BindingFlags.Instance | BindingFlags.NonPublic | BindingFlags.Public))
        {
            if (method.Name == hook && method.GetBaseDefinition().DeclaringType == typeof(Component))
                return method.DeclaringType != typeof(Component);
        }
        return false;
    }
}
