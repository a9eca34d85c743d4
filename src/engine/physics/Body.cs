using System.Numerics;

namespace Engine;

/// <summary>
/// Moves its object through the physics steps. Where it stands is the transform's x, y and heading, and nothing else.
/// </summary>
public sealed class Body : Component, IEnrolled
{
    public Vector2 Velocity { get; set; }

    /// <summary>Degrees a second, counter-clockwise.</summary>
    public float AngularVelocity { get; set; }

    /// <summary>The share of the speed lost each second, roughly.</summary>
    public float Drag { get; set; }

    public float AngularDrag { get; set; }

    /// <summary>Touches everything along its way in a step, not only where it ends: for things as fast as bullets.</summary>
    public bool IsSwept { get; set; }

    public Vector2 Position
    {
        get => Transform.Position.AsVector2();
        set => Transform.Position = new(value, Transform.Position.Z);
    }

    public float Heading
    {
        get => Transform.Heading;
        set => Transform.Heading = value;
    }

    /// <summary>How far the last step moved it; zero for a body that came to life since.</summary>
    internal Vector2 LastMove { get; private set; }

    int IEnrolled.Place { get; set; }

    internal void Move(float seconds)
    {
        Velocity /= 1 + Drag * seconds;
        AngularVelocity /= 1 + AngularDrag * seconds;

        LastMove = Velocity * seconds;
        if (LastMove != Vector2.Zero)
            Transform.Position += new Vector3(LastMove, 0);
        if (AngularVelocity != 0)
            Heading += AngularVelocity * seconds;
    }

    protected override void OnCreated() => Physics.NoteNewParents();

    protected override void OnEnabled() => Physics.Add(this);

    protected override void OnDisabled()
    {
        LastMove = Vector2.Zero;
        Physics.Remove(this);
    }
}
