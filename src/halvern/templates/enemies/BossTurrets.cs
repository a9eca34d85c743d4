/*
 * Builds the turret templates for the largest enemies, one method per template path. Most methods
 * pair a turret kind with a muzzle layout and pass both to Fixed, which fires all the muzzles
 * together through one launcher. Cannon goes through Aiming instead, which adds a charge light,
 * and Broadside assembles its own Mount because it needs such a light at every port.
 */
using System.Linq;
using System.Numerics;

namespace Halvern.Templates;

using Engine;
using Halvern.Battle;
using Halvern.Battle.Actors.Turrets;
using Halvern.Battle.Looks;
using static EnemyTurrets;

/// <summary>The weapons of the Matriarchs and the Tyrant. At fighting range every pattern leaves room for the widest battleship.</summary>
internal static class BossTurrets
{
    [Template("Turrets/Cre_Large_Beam")]
    private static SceneObject Beam() => Fixed("Cre_Large_Beam", new BeamSaber(), Muzzles.At(default));

    [Template("Turrets/Cre_Large_EnergyBall")]
    private static SceneObject EnergyBall() => Fixed("Cre_Large_EnergyBall", new OwnerShootTurret(), Muzzles.At(default));

    [Template("Turrets/Cre_Large_CircularSpread")]
    private static SceneObject Rings() => Fixed("Cre_Large_CircularSpread", new OwnerShootTurret(), Muzzles.Ring(count: 12, radius: 100));

    // A turning pattern leaves its muzzles at a slant, so those stay near the middle.
    [Template("Turrets/Cre_Large_CircularSpread_B")]
    private static SceneObject TurningArms() =>
        Fixed("Cre_Large_CircularSpread_B", new OwnerShootTurret { _isRotateOnBurst = true }, Muzzles.Ring(count: 6, radius: 12));

    /// <summary>
    /// The same tight ring as the turning arms, with three times the muzzles.
    /// </summary>
    [Template("Turrets/Cre_Large_CircularSpread_C")]
    private static SceneObject DenseRings() =>
        Fixed("Cre_Large_CircularSpread_C", new OwnerShootTurret { _isRotateOnBurst = true }, Muzzles.Ring(count: 18, radius: 12));

    [Template("Turrets/Cre_Large_CircularSpread_D")]
    private static SceneObject Fan() => Fixed("Cre_Large_CircularSpread_D", new OwnerShootTurret(), Muzzles.Fan(count: 8, degrees: 120, radius: 120));

    [Template("Turrets/Cre_Large_Spores")]
    private static SceneObject Spores() => Fixed("Cre_Large_Spores", new OwnerShootTurret(), Muzzles.Fan(count: 4, degrees: 90, radius: 130));

    [Template("Turrets/Cre_Large_Meteor")]
    private static SceneObject Meteors() => Fixed("Cre_Large_Meteor", new MeteorLauncher(), Muzzles.At(default));

    [Template("Turrets/Fle_Cannon")]
    private static SceneObject Cannon() => Aiming("Fle_Cannon", length: 24, chargeWidth: 120);

    [Template("Turrets/Fle_Torpedo")]
    private static SceneObject Torpedoes() => Fixed("Fle_Torpedo", new MultiTorpedoLauncher(), Muzzles.At(new(0, 20, 0)));

    /// <summary>A flat arc of ports along the hull, which light up before they fire.</summary>
    [Template("Turrets/Fle_Broadside")]
    private static SceneObject Broadside()
    {
        const float ArcRadius = 300;
        var ports = Muzzles.Fan(count: 6, degrees: 58, ArcRadius);
        // The array matters: a lazy query would build new lights each time it is read, so those
        // hung on the ports below would not be those handed to the looks.
        var lights = ports.Select(_ => Muzzles.Charge(width: 66, Palette.Flenarret)).ToArray();
        foreach (var (port, light) in ports.Zip(lights))
        {
            // Pulls the arc back by its own radius, so that its foremost point, (0, 300), lands on
            // the mount's origin and the other ports curve away behind it.
            port.Transform.LocalPosition -= Vector3.UnitY * ArcRadius;
            light.SetParent(port, keepWorld: false);
        }
        // Gun lists only the ports, since each light already hangs on its port.
        return new Mount("Fle_Broadside", Actor.OwnerType.Enemy)
        {
            Kind = new OwnerShootTurret(),
            Launcher = Muzzles.Together(ports),
            Gun = ports,
            Looks = [.. lights.Select(light => new MuzzleCharge { _light = light })],
        }.Make();
    }
}
