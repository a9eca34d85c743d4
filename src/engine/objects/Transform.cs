using System.Numerics;

namespace Engine;

/// <summary>
/// Where an object stands, how it is turned and scaled, below its parent and in the world.
/// World values are worked out when they are read and kept until something above moves.
/// </summary>
public class Transform
{
    private readonly bool _isLaidOut;
    private Transform? _parent;
    private Vector3 _position;
    private Quaternion _rotation = Quaternion.Identity;
    private Vector3 _scale = Vector3.One;

    private bool _isStale = true;
    private Matrix4x4 _toWorld;
    private Quaternion _worldRotation;
    private Vector3 _worldScale;

    // Euler angles are ambiguous: those that were written are given back as long as the rotation is still theirs.
    private WrittenAngles _localAngles;
    private WrittenAngles _worldAngles;

    public Transform() { }

    /// <param name="isLaidOut">Whether its local position is worked out by <see cref="WorkOutPosition"/>.</param>
    private protected Transform(bool isLaidOut) => _isLaidOut = isLaidOut;

    public SceneObject SceneObject { get; internal set; } = null!;

    public Transform? Parent => _parent;

    /// <summary>Changes whenever the world placement may have changed since it was last read.</summary>
    public int Version { get; private set; }

    public Vector3 LocalPosition
    {
        get
        {
            if (_isLaidOut)
                Update();
            return _position;
        }
        set
        {
            if (LocalPosition == value)
                return;
            _position = value;
            if (_isLaidOut)
                OnMoved(value);
            MarkStale();
        }
    }

    public Quaternion LocalRotation
    {
        get => _rotation;
        set
        {
            if (_rotation == value)
                return;
            _rotation = value;
            MarkStale();
        }
    }

    /// <summary>The local rotation in Euler degrees: about z first, then x, then y.</summary>
    public Vector3 LocalAngles
    {
        get => _localAngles.For(_rotation);
        set
        {
            LocalRotation = Maths.FromEuler(value);
            _localAngles = new(_rotation, Maths.WrapAngles(value));
        }
    }

    public Vector3 LocalScale
    {
        get => _scale;
        set
        {
            if (_scale == value)
                return;
            _scale = value;
            MarkStale();
        }
    }

    public Vector3 Position
    {
        get
        {
            if (_parent is null)
                return LocalPosition;
            Update();
            return _toWorld.Translation;
        }
        set => LocalPosition = _parent is null ? value : _parent.PointToLocal(value);
    }

    public Quaternion Rotation
    {
        get
        {
            Update();
            return _worldRotation;
        }
        set => LocalRotation = _parent is null ? value : Quaternion.Inverse(_parent.Rotation) * value;
    }

    /// <summary>The world rotation in Euler degrees: about z first, then x, then y.</summary>
    public Vector3 Angles
    {
        get => _parent is null ? LocalAngles : _worldAngles.For(Rotation);
        set
        {
            if (_parent is null)
            {
                LocalAngles = value;
                return;
            }
            Rotation = Maths.FromEuler(value);
            _worldAngles = new(Rotation, Maths.WrapAngles(value));
        }
    }

    /// <summary>The product of all scales from the root down.</summary>
    public Vector3 Scale
    {
        get
        {
            Update();
            return _worldScale;
        }
    }

    public ref readonly Matrix4x4 ToWorld
    {
        get
        {
            // Asked so often that even the call counts.
            if (_isStale)
                Update();
            return ref _toWorld;
        }
    }

    public Vector3 Right => Vector3.Transform(Vector3.UnitX, Rotation);

    public Vector3 Up => Vector3.Transform(Vector3.UnitY, Rotation);

    public Vector3 Forward => Vector3.Transform(Vector3.UnitZ, Rotation);

    /// <summary>The heading on the plane: the angle about z, counter-clockwise, 0 facing up.</summary>
    public float Heading
    {
        get => Angles.Z;
        set => Angles = Angles with { Z = value };
    }

    public Vector3 PointToWorld(Vector3 local) => Vector3.Transform(local, ToWorld);

    public Vector3 PointToLocal(Vector3 world) =>
        Matrix4x4.Invert(ToWorld, out var inverse) ? Vector3.Transform(world, inverse) : Vector3.Zero;

    /// <summary>Turns a direction into the world's axes, its length unchanged.</summary>
    public Vector3 DirectionToWorld(Vector3 local) => Vector3.Transform(local, Rotation);

    public Vector3 DirectionToLocal(Vector3 world) => Vector3.Transform(world, Quaternion.Inverse(Rotation));

    /// <summary>Turns about its own axes.</summary>
    public void Turn(Vector3 degrees) => LocalRotation = Quaternion.Normalize(_rotation * Maths.FromEuler(degrees));

    internal void Reparent(Transform? parent, bool keepWorld)
    {
        var (position, rotation, scale) = keepWorld ? (Position, Rotation, Scale) : default;
        _parent = parent;
        MarkStale();
        if (!keepWorld)
            return;

        Rotation = rotation;
        Position = position;
        LocalScale = parent is null ? scale : Divide(scale, parent.Scale);
    }

    /// <summary>Tells it and all below that their world values must be worked out anew.</summary>
    internal void MarkStale()
    {
        if (_isStale)
            return;

        _isStale = true;
        Version++;
        foreach (var child in SceneObject._children)
            child.Transform.MarkStale();
    }

    /// <summary>Works out a laid-out transform's local position; everything above stands by then.</summary>
    private protected virtual Vector3 WorkOutPosition(Vector3 position) => position;

    /// <summary>Lets a laid-out transform take over a local position that was written.</summary>
    private protected virtual void OnMoved(Vector3 position) { }

    /// <summary>Brings everything that is worked out up to date, from the top down.</summary>
    private protected void Update()
    {
        if (!_isStale)
            return;

        _parent?.Update();
        if (_isLaidOut)
            _position = WorkOutPosition(_position);
        _toWorld = Maths.Matrix(_position, _rotation, _scale);
        if (_parent is null)
        {
            (_worldRotation, _worldScale) = (_rotation, _scale);
        }
        else
        {
            _toWorld *= _parent._toWorld;
            _worldRotation = _parent._worldRotation * _rotation;
            _worldScale = _parent._worldScale * _scale;
        }
        _isStale = false;
    }

    private static Vector3 Divide(Vector3 a, Vector3 b) =>
        new(b.X == 0 ? 0 : a.X / b.X, b.Y == 0 ? 0 : a.Y / b.Y, b.Z == 0 ? 0 : a.Z / b.Z);

    private readonly record struct WrittenAngles(Quaternion Rotation, Vector3 Angles)
    {
        public Vector3 For(Quaternion rotation) => rotation == Rotation ? Angles : Maths.ToEuler(rotation);
    }
}
