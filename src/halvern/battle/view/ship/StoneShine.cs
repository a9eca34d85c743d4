using System.Numerics;

namespace Halvern.Battle.Looks;

using Engine;
using Halvern.Battle.Actors;

/// <summary>Lets a power stone grow out of the blast, turn, and draw a tail when the battleship pulls it in.</summary>
internal sealed class StoneShine : ActorComponent
{
    private const float GrowSeconds = 0.3f;
    private const float DegreesASecond = 80;

    /// <summary>At this speed the tail has its whole length.</summary>
    private const float TailSpeed = 700;

    /// <summary>Carries the model, which tumbles by itself.</summary>
    internal required Transform _turntable;

    /// <summary>Hangs down from the stone, at its whole length.</summary>
    internal required SpriteRenderer _tail;

    private PowerStone _stone = null!;
    private Body _body = null!;
    private Color _glowColor;
    private Vector3 _tailSize;
    private float _age;

    private bool IsPulled => _stone.CurrentState == PowerStone.State.Following;

    public override void OnSpawn()
    {
        _age = 0;
        Show();
    }

    // A stone counts as collected well before the hull: an effect shows the rest of its way.
    public override void OnDespawn()
    {
        if (IsPulled)
            EffectManager.Instance.Play("PowerStone_Arrival", Transform.Position with { Z = Depths.OwnShots }, AlongItsWay());
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        _stone = Require<PowerStone>();
        _body = Require<Body>();
        (_glowColor, _tailSize) = (_stone._glow.Color, _tail.Transform.LocalScale);
    }

    protected override void OnLateFrame(float seconds)
    {
        _age += seconds;
        Show();
    }

    private Quaternion AlongItsWay() => Maths.FromEuler(new(0, 0, Maths.Heading(_body.Velocity)));

    private void Show()
    {
        _turntable.LocalScale = _stone._glow.Transform.LocalScale = new(Ease.QuadOut(Maths.Clamp01(_age / GrowSeconds)));
        _turntable.LocalAngles = new(0, _age * DegreesASecond, 0);
        // The glow blinks and darkens with the crystal.
        _stone._glow.Color = _glowColor * _stone._Model.Material.Color;

        _tail.Enabled = IsPulled;
        if (!_tail.Enabled)
            return;
        _tail.Transform.Rotation = AlongItsWay();
        _tail.Transform.LocalScale = _tailSize with { Y = _tailSize.Y * Maths.Clamp01(_body.Velocity.Length() / TailSpeed) };
    }
}
