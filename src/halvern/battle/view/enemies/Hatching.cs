/*
 * Reads each late frame whether the enemy is still an egg and poses body, shell and cracks to
 * match. _unfolded carries the state between frames: 0 is folded, 1 is fully open.
 */
using System.Numerics;

namespace Halvern.Battle.Looks;

using Engine;

/// <summary>Shows a summoned enemy folded, inside an egg if it has one, and lets it unfold when it hatches.</summary>
public sealed class Hatching : EnemyLook
{
    private const float UnfoldSeconds = 0.2f;
    private const float FoldedWidth = 1 / 3f;

    // Shares of the speed with which it was thrown.
    private const float CrackingSpeed = 0.72f;
    private const float BurstingSpeed = 0.5f;

    internal SceneObject _body = null!;
    internal SceneObject? _egg;
    internal SceneObject? _cracks;

    /// <summary>The shell flying apart.</summary>
    internal ParticleSystem? _burst;

    private float _thrownSpeed;
    private float _unfolded;

    /// <summary>
    /// Starting at 1 keeps an enemy that was never an egg from bursting or unfolding.
    /// </summary>
    public override void OnSpawn()
    {
        base.OnSpawn();
        (_thrownSpeed, _unfolded) = (0, 1);
    }

    protected override void OnLateFrame(float seconds)
    {
        if (Enemy.IsEgg)
            Fly(Enemy.GetPhysicsBody.Velocity);
        else if (_unfolded == 0)
            _burst?.Play();

        // Must follow the test above: a 0 left from the last frame tells that the egg has just
        // ended.
        _unfolded = Enemy.IsEgg ? 0 : Maths.Clamp01(_unfolded + seconds / UnfoldSeconds);
        _body.Transform.LocalScale = new(Maths.Lerp(FoldedWidth, 1, _unfolded * (2 - _unfolded)), 1, 1);
        _body.Active = !Enemy.IsEgg || _egg is null;
        _egg?.Active = Enemy.IsEgg;
    }

    private void Fly(Vector2 velocity)
    {
        // Standing still gives no heading, and a thrown speed of 0 would make the division below 0
        // / 0.
        if (_egg is null || velocity == default)
            return;

        _thrownSpeed = float.Max(_thrownSpeed, velocity.Length());
        // Thrown at 100, it cracks below 72, is half ripe at 61 and fully ripe at 50.
        var ripeness = Maths.Clamp01((CrackingSpeed - velocity.Length() / _thrownSpeed) / (CrackingSpeed - BurstingSpeed));
        _egg.Transform.Heading = Maths.Heading(velocity);
        _egg.Transform.LocalScale = new(1 + 0.35f * ripeness);
        _cracks?.Active = ripeness > 0;
    }
}
