using System;
using System.Collections.Generic;
using System.Diagnostics.CodeAnalysis;
using System.Linq;
using System.Numerics;
using System.Runtime.InteropServices;

namespace Engine;

/// <summary>
/// A named node of the scene with a place, components and children. One made with <c>new</c> is only a plan:
/// it comes to life when it is added to the scene, by a template, by <see cref="AddToScene"/> or under a living parent.
/// </summary>
public sealed class SceneObject
{
    private readonly Transform _transform = null!;
    private bool _active = true;
    private int _layer;

    internal readonly List<Component> _components = [];
    internal readonly List<SceneObject> _children = [];
    internal Scene? _scene;
    internal bool _isDestroyed;
    private bool _isBeingDestroyed;

    public SceneObject(string name, int layer = 0)
    {
        Name = name;
        Layer = layer;
        Transform = new Transform();
    }

    /// <summary>A widget: an object with a place on a canvas.</summary>
    public SceneObject(string name, Rectangle place, params ReadOnlySpan<Component> components)
    {
        Name = name;
        Transform = place;
        foreach (var component in components)
            Attach(component);
    }

    public string Name { get; set; }

    public string Tag { get; set; } = "";

    /// <summary>0 to 31; see <see cref="Layers"/> for names.</summary>
    public int Layer
    {
        get => _layer;
        set => _layer = value is >= 0 and < Layers.Count ? value
            : throw new ArgumentOutOfRangeException(nameof(value), value, $"'{Name}' needs a layer from 0 to {Layers.Count - 1}.");
    }

    /// <summary>The template that made this object, or none.</summary>
    public Template? Origin { get; internal set; }

    public Transform Transform
    {
        get => _transform;
        init
        {
            _transform = value;
            value.SceneObject = this;
        }
    }

    /// <summary>The place of a widget on its canvas.</summary>
    public Rectangle Rectangle => _transform as Rectangle
        ?? throw new InvalidOperationException($"'{Name}' is no widget; its template must give it a {nameof(Place)}.");

    /// <summary>The place below the parent, for templates.</summary>
    public Vector3 At
    {
        init => _transform.LocalPosition = value;
    }

    /// <summary>The turn below the parent in Euler degrees, for templates.</summary>
    public Vector3 Turned
    {
        init => _transform.LocalAngles = value;
    }

    /// <summary>The scale below the parent, for templates.</summary>
    public Vector3 Scaled
    {
        init => _transform.LocalScale = value;
    }

    /// <summary>In their order, which is also the order of their hooks.</summary>
    public IReadOnlyList<Component> Components
    {
        get => _components;
        init
        {
            foreach (var component in value)
                Attach(component);
        }
    }

    public IReadOnlyList<SceneObject> Children
    {
        get => _children;
        init
        {
            foreach (var child in value)
                child.SetParent(this, keepWorld: false);
        }
    }

    public SceneObject? Parent { get; private set; }

    /// <summary>Its own flag; it counts only while all ancestors are active too.</summary>
    public bool Active
    {
        get => _active;
        set
        {
            if (_active == value)
                return;
            _active = value;
            LayoutChanges.Mark(Parent);
            if (_scene is not null)
                Refresh();
        }
    }

    /// <summary>Whether it and all its ancestors are active, in a living scene.</summary>
    public bool ActiveInScene { get; private set; }

    /// <summary>Brings a new tree to life at the root of the current scene, or below a parent with its local place kept.</summary>
    public SceneObject AddToScene(SceneObject? parent = null)
    {
        if (parent is not null)
            SetParent(parent, keepWorld: false);
        else if (_scene is null)
            Scenes.Current.Add(this);
        return this;
    }

    /// <summary>Moves it below another parent, as the last child, or to the root of its scene.</summary>
    /// <param name="parent">The new parent; none is the root.</param>
    /// <param name="keepWorld">Whether it stays where it is in the world; else it keeps its local values.</param>
    public void SetParent(SceneObject? parent, bool keepWorld = true)
    {
        if (parent == Parent)
            return;
        for (var above = parent; above is not null; above = above.Parent)
        {
            if (above == this)
                throw new InvalidOperationException($"'{Name}' can't become a child of '{parent!.Name}', which stands below it.");
        }

        _transform.Reparent(parent?._transform, keepWorld);
        LayoutChanges.Mark(Parent);
        LeaveSiblings();

        var scene = parent is null ? _scene : parent._scene;
        Parent = parent;
        if (parent is not null)
            parent._children.Add(this);
        else
            scene?._roots.Add(this);
        LayoutChanges.Mark(parent);
        Physics.NoteNewParents();

        if (scene is null)
            return;
        EnterScene(scene);
        Refresh();
    }

    public void MoveToFront() => MoveTo(0);

    public void MoveToBack() => MoveTo(int.MaxValue);

    public Component Add(Component component)
    {
        Attach(component);
        if (!ActiveInScene)
            return component;

        component.Create();
        if (component.Enabled && ActiveInScene)
            component.SwitchTo(true);
        return component;
    }

    /// <summary>Adds a component at run time; its creation hook runs inside this call.</summary>
    public T Add<T>() where T : Component, new() => (T)Add(new T());

    /// <summary>The first component of a type, base types and interfaces included; none when absent.</summary>
    public T? Find<T>() where T : class
    {
        foreach (var component in _components)
        {
            if (component is T found)
                return found;
        }
        return null;
    }

    public T Require<T>() where T : class =>
        Find<T>() ?? throw new InvalidOperationException($"'{Name}' has no {typeof(T).Name}; its template must give it one.");

    /// <summary>The component on this object or its nearest ancestor that has one.</summary>
    public T? FindUpwards<T>() where T : class
    {
        for (var node = this; node is not null; node = node.Parent)
        {
            if (node.Find<T>() is { } found)
                return found;
        }
        return null;
    }

    /// <summary>The first component on this object or below it, depth first.</summary>
    public T? FindBelow<T>(bool onlyActive = false) where T : class
    {
        if (onlyActive && !Active)
            return null;
        if (Find<T>() is { } own)
            return own;
        foreach (var child in _children)
        {
            if (child.FindBelow<T>(onlyActive) is { } found)
                return found;
        }
        return null;
    }

    /// <summary>All components of a type on this object and below it, depth first, its own first.</summary>
    public List<T> FindAll<T>(bool onlyActive = false) where T : class
    {
        var found = new List<T>();
        FindAll(found, onlyActive);
        return found;
    }

    /// <inheritdoc cref="FindAll{T}(bool)"/>
    public void FindAll<T>(List<T> found, bool onlyActive = false) where T : class
    {
        if (onlyActive && !Active)
            return;
        foreach (var component in _components)
        {
            if (component is T match)
                found.Add(match);
        }
        foreach (var child in _children)
            child.FindAll(found, onlyActive);
    }

    /// <summary>The descendant at a path of names joined with "/"; none when there is no such one.</summary>
    public SceneObject? Descendant(string path)
    {
        var node = this;
        foreach (var name in path.Split('/'))
        {
            node = node._children.FirstOrDefault(child => child.Name == name);
            if (node is null)
                return null;
        }
        return node;
    }

    /// <summary>
    /// Calls every component that implements an interface, disabled ones too, on this object and its active descendants.
    /// </summary>
    public void Broadcast<T>(Action<T> call) where T : class
    {
        if (!Active)
            return;

        // Handlers may add children, too: those that are here now are meant.
        var children = new ChildWalk(this);
        for (var i = 0; i < _components.Count; i++)
        {
            if (_components[i] is T receiver)
                Guard.Run(receiver, call);
        }
        foreach (var child in children)
        {
            if (child.Parent == this)
                child.Broadcast(call);
        }
    }

    /// <summary>Lets the object and all below it outlive scene loads.</summary>
    public void Keep()
    {
        SetParent(null);
        if (_scene is null || _scene == Scenes.Kept)
            return;
        _scene._roots.Remove(this);
        Scenes.Kept._roots.Add(this);
        EnterScene(Scenes.Kept);
    }

    /// <summary>Ends the object and all below it inside this call.</summary>
    public void Destroy()
    {
        if (_isBeingDestroyed)
            return;

        MarkBeingDestroyed();
        SwitchOff();
        RunDestruction();
        LeaveSiblings();
        LayoutChanges.Mark(Parent);
        _transform.Reparent(null, keepWorld: false);
        Parent = null;
    }

    /// <summary>Ends the object after a time on the game's clock.</summary>
    public void Destroy(float afterSeconds) => Scenes.DestroyLater(this, afterSeconds);

    public override string ToString() => Name;

    internal void EnterScene(Scene scene)
    {
        if (_scene == scene)
            return;
        _scene = scene;
        foreach (var child in _children)
            child.EnterScene(scene);
    }

    /// <summary>Brings the subtree in line with the active flags: first all creation hooks, then all enable hooks.</summary>
    internal void Refresh()
    {
        var active = _active && _scene is not null && (Parent?.ActiveInScene ?? true);
        if (active == ActiveInScene)
            return;

        if (active)
            BringUp([this]);
        else
            SwitchOff();
    }

    /// <summary>Brings trees to life together: no hook runs before all are in place, no enable hook before all are created.</summary>
    internal static void BringUp(ReadOnlySpan<SceneObject> roots)
    {
        foreach (var root in roots)
            root.MarkActive(true);
        foreach (var root in roots)
            root.CreateAll();
        foreach (var root in roots)
            root.EnableAll();
    }

    private void MarkActive(bool parentIsActive)
    {
        ActiveInScene = parentIsActive && _active;
        foreach (var child in _children)
            child.MarkActive(ActiveInScene);
    }

    private void CreateAll()
    {
        for (var i = 0; i < _components.Count && ActiveInScene; i++)
            _components[i].Create();
        foreach (var child in new ChildWalk(this))
            child.CreateAll();
    }

    private void EnableAll()
    {
        for (var i = 0; i < _components.Count && ActiveInScene; i++)
        {
            if (_components[i].Enabled && _components[i]._isCreated)
                _components[i].SwitchTo(true);
        }
        foreach (var child in new ChildWalk(this))
            child.EnableAll();
    }

    private void SwitchOff()
    {
        MarkActive(false);
        RunDisable();
    }

    private void RunDisable()
    {
        for (var i = 0; i < _components.Count && !ActiveInScene; i++)
        {
            var component = _components[i];
            component.StopTasks();
            component.SwitchTo(false);
        }
        foreach (var child in new ChildWalk(this))
            child.RunDisable();
    }

    private void MarkBeingDestroyed()
    {
        _isBeingDestroyed = true;
        foreach (var child in _children)
            child.MarkBeingDestroyed();
    }

    private void RunDestruction()
    {
        for (var i = 0; i < _components.Count; i++)
            _components[i].Destroy();
        foreach (var child in new ChildWalk(this))
        {
            if (child.Parent == this)
                child.RunDestruction();
        }
        _isDestroyed = true;
    }

    private void Attach(Component component)
    {
        if (component.SceneObject is not null)
            throw new InvalidOperationException($"{component} already has an object; '{Name}' needs one of its own.");
        component.SceneObject = this;
        _components.Add(component);
    }

    private void MoveTo(int index)
    {
        if (LeaveSiblings() is not { } siblings)
            return;
        siblings.Insert(Math.Min(index, siblings.Count), this);
        LayoutChanges.Mark(Parent);
    }

    /// <summary>Answers whom it left. The search comes from both ends: pools hand out their newest, and the oldest shots die first.</summary>
    private List<SceneObject>? LeaveSiblings()
    {
        var siblings = Parent is not null ? Parent._children : _scene?._roots;
        var all = CollectionsMarshal.AsSpan(siblings);
        for (var (first, last) = (0, all.Length - 1); first <= last; first++, last--)
        {
            if (all[first] != this && all[last] != this)
                continue;
            siblings!.RemoveAt(all[last] == this ? last : first);
            break;
        }
        return siblings;
    }

    /// <summary>Goes through the children of one moment, whatever the hooks that it calls do to them.</summary>
    private ref struct ChildWalk
    {
        /// <summary>Whom the walks under way go through, the innermost one last.</summary>
        private static readonly List<SceneObject> Walked = [];

        private readonly int _first = Walked.Count;
        private readonly int _end;
        private int _next;

        public ChildWalk(SceneObject parent)
        {
            Walked.AddRange(parent._children);
            (_next, _end) = (_first, Walked.Count);
        }

        public SceneObject Current { get; private set; } = null!;

        public readonly ChildWalk GetEnumerator() => this;

        public bool MoveNext()
        {
            if (_next == _end)
                return false;
            Current = Walked[_next++];
            return true;
        }

        public readonly void Dispose() => Walked.RemoveRange(_first, _end - _first);
    }
}

/// <summary>The test for "missing", which sees destroyed objects as well as null.</summary>
public static class Existence
{
    public static bool Exists([NotNullWhen(true)] this SceneObject? sceneObject) => sceneObject is { _isDestroyed: false };

    public static bool Exists([NotNullWhen(true)] this Component? component) =>
        component is not null && component.SceneObject is not { _isDestroyed: true };

    /// <summary>For generic code: whatever is neither an object nor a component exists when it isn't null.</summary>
    public static bool Exists<T>([NotNullWhen(true)] T? value) where T : class => value switch
    {
        null => false,
        SceneObject sceneObject => sceneObject.Exists(),
        Component component => component.Exists(),
        _ => true,
    };
}
