using System.Numerics;

namespace Halvern.Templates;

using Engine;
using Halvern.Battle;
using Halvern.Battle.ActorComponents;
using Halvern.Battle.Actors;
using Halvern.Battle.Actors.Turrets;
using Tarn;

/// <summary>What makes a turret of a kind, a launcher and some parts. All parts are given as battles see them: nose up.</summary>
internal sealed class Mount(string name, Actor.OwnerType side)
{
    public required Turret Kind { get; init; }

    public required ProjectileLauncher Launcher { get; init; }

    /// <summary>The muzzles, and all that points where they do. An aiming gun's muzzles need their mean ahead of its centre.</summary>
    public required SceneObject[] Gun { get; init; }

    /// <summary>What stays when the gun turns.</summary>
    public SceneObject[] Foot { get; init; } = [];

    /// <summary>How far an aiming gun can turn; degrees from the nose, clockwise.</summary>
    public Range Arc { get; init; } = new(-180, 180);

    /// <summary>Components that listen to the launcher and only show something.</summary>
    public Component[] Looks { get; init; } = [];

    public SceneObject Make()
    {
        var turret = new SceneObject(name, Shots.Layer(side))
        {
            Components = [Kind, new Stat(), Launcher, new MuzzleEffector(), .. Looks],
            Children = Foot,
        };
        Kind._myPhysicsData = new(side, Actor.ObjectType.None, turret.Transform, radius: 0);

        // A jammed gun of the player's crackles; enemies switch theirs off as a matter of course.
        if (side == Actor.OwnerType.Player)
            turret.Add(new EffectManagement());

        var gun = new SceneObject("Gun") { Children = Gun };
        (Kind is SingleTargetTurret ? Swivel(turret, gun) : gun).SetParent(turret, keepWorld: false);
        return turret;
    }

    /// <summary>The rotator wants y up and z forward: the swivel lies down, and the gun on it stands up again.</summary>
    private SceneObject Swivel(SceneObject turret, SceneObject gun)
    {
        gun.Transform.LocalAngles = new Vector3(90, 0, 0);
        var elevator = new SceneObject("Elevator") { Children = [gun] };
        var rotator = new SceneObject("Rotator") { Children = [elevator] };
        turret.Add(new TurretRotator { _rotator = rotator.Transform, _elevator = elevator.Transform, _rotationAngle = Arc });
        return new("Swivel") { Turned = new(-90, 0, 0), Children = [rotator] };
    }
}
