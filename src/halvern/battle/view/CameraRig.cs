using System.Collections;
using System.Numerics;

namespace Halvern.Battle;

using Engine;
using Halvern.Battle.ActorComponents;
using Tarn;

/// <summary>Carries the battle's cameras after the battleship, and shakes them.</summary>
[FrameOrder(Order)]
public sealed class CameraRig : Component
{
    /// <summary>After the stage manager, which hands it its target.</summary>
    public const int Order = 200;

    // How far it looks ahead, and how long it takes to get there.
    private const float CruisingLead = 250, FiringLead = 100;
    private const float LeadSeconds = 3;

    internal Camera? _backgroundCamera = null;
    internal Camera? _mainCamera;

    /// <summary>Whether it looks ahead of the ship; else it stands right on it.</summary>
    internal bool _followCam = false;

    internal float _shakeDuration = 0.3f;

    /// <summary>How often a shake swings before it comes to rest.</summary>
    internal int _shakeStep = 10;

    internal float _backgroundShakeStrength = 3;
    internal float _mainShakeStrength = 3;

    /// <summary>How far, in degrees, a swing may miss the way straight back.</summary>
    internal float _shakeRandomness = 90;

    private Collider? _target;
    private Vector3 _targetLastPos;
    private Tween<Vector3>? _tweener;
    private FrameTask? _shake;

    /// <summary>What it follows; without one it stays where it is.</summary>
    public Collider? Target
    {
        get => _target;
        set
        {
            _target = value;
            Follow();
        }
    }

    /// <summary>Takes a place's camera along. It starts at the origin, and doesn't shake.</summary>
    public void SetBackgroundCamera(Camera camera)
    {
        camera.SceneObject.SetParent(SceneObject, keepWorld: false);
        camera.Transform.SetPosition(Vector3.Zero);
        camera.Transform.SetRotation(Quaternion.Identity);
    }

    public void Shake()
    {
        if (_shakeDuration <= 0 || _shakeStep <= 0)
            return;
        _shake?.Stop();
        _shake = this.StartTask(ShakeFrameTask());
    }

    protected override void OnFrame(float seconds) => Follow();

    private static Vector2 OffsetOf(Camera? camera) => camera?.Transform.LocalPosition.AsVector2() ?? Vector2.Zero;

    /// <summary>The mean direction of the turrets that fire; zero when none does.</summary>
    private static Vector3 FiringDirection(TurretManagement turrets)
    {
        var sum = Vector3.Zero;
        for (var i = 0; i < turrets.Turrets.Count; i++)
        {
            if (turrets.Turrets[i]?.TurretProjectileLauncher is { IsTriggered: true } launcher)
                sum += launcher.MuzzleGroups[0].Muzzles[0].Up;
        }
        return Maths.Normalize(sum) with { Z = 0 };
    }

    private void Follow()
    {
        if (_target is null)
            return;
        Transform.SetPositionXY(_target.Transform.Position.AsVector2() + ((_target as Circle)?.Offset ?? Vector2.Zero));
        if (_followCam)
            LookAhead(_target);
    }

    private void LookAhead(Collider target)
    {
        var firing = FiringDirection(target.Require<TurretManagement>());
        var ahead = Transform.Position + (Maths.Approximately(firing, Vector3.Zero) ? target.Transform.Up * CruisingLead : firing * FiringLead);
        if (Maths.Approximately(ahead, _targetLastPos))
            return;

        _targetLastPos = ahead;
        _tweener ??= Transform.MoveTo(ahead, LeadSeconds);
        _tweener.Restart(Transform.Position, ahead);
    }

    private IEnumerator ShakeFrameTask()
    {
        var legSeconds = _shakeDuration / _shakeStep;
        var heading = Chance.Between(0f, 360f);
        var elapsed = 0f;
        // The last leg has no strength: it leads home.
        for (var leg = 0; leg <= _shakeStep; leg++)
        {
            var (background, main) = (OffsetOf(_backgroundCamera), OffsetOf(_mainCamera));
            var swing = Maths.Direction(heading) * (1 - leg / (float)_shakeStep);
            for (; elapsed < legSeconds; MoveCameras(elapsed / legSeconds))
            {
                yield return null;
                elapsed += Clock.FrameSeconds;
            }
            MoveCameras(1);
            elapsed -= legSeconds;
            heading += 180 + Chance.Between(-_shakeRandomness, _shakeRandomness);

            void MoveCameras(float share)
            {
                share = Maths.Clamp01(share);
                _backgroundCamera?.Transform.SetLocalPositionXY(Vector2.Lerp(background, swing * _backgroundShakeStrength, share));
                _mainCamera?.Transform.SetLocalPositionXY(Vector2.Lerp(main, swing * _mainShakeStrength, share));
            }
        }
    }
}
