namespace Halvern.Templates;

using Engine;
using Halvern.Battle;
using Halvern.Battle.Actors;
using Halvern.Battle.Actors.Turrets;
using Halvern.Battle.Looks;

/// <summary>The weapons of summoners and destroyers. They are grown or built into their hulls: only their light is seen.</summary>
internal static class EnemyTurrets
{
    /// <summary>A turret that fires all its muzzles at once.</summary>
    public static SceneObject Fixed(string name, Turret kind, params SceneObject[] muzzles) =>
        new Mount(name, Actor.OwnerType.Enemy) { Kind = kind, Launcher = Muzzles.Together(muzzles), Gun = muzzles }.Make();

    /// <summary>A Flenarret gun that aims by itself; a light gathers at its muzzle before each burst.</summary>
    /// <param name="name">That of its template.</param>
    /// <param name="length">From its base to its muzzle.</param>
    /// <param name="chargeWidth">The width of that light.</param>
    public static SceneObject Aiming(string name, float length, float chargeWidth)
    {
        var muzzle = Muzzles.At(new(0, length, 0));
        var light = Muzzles.Charge(chargeWidth, Palette.Flenarret, muzzle.Transform.LocalPosition);
        return new Mount(name, Actor.OwnerType.Enemy)
        {
            Kind = new LaserGatling(),
            Launcher = Muzzles.Together(muzzle),
            Gun = [muzzle, light],
            Looks = [new MuzzleCharge { _light = light }],
        }.Make();
    }

    [Template("Turrets/Cre_Beam")]
    private static SceneObject Beam() => Fixed("Cre_Beam", new BeamSaber(), Muzzles.At(default));

    [Template("Turrets/Cre_Spray")]
    private static SceneObject Spray() => Fixed("Cre_Spray", new OwnerShootTurret(), Muzzles.Fan(count: 3, degrees: 40, radius: 10));

    [Template("Turrets/Cre_Volley")]
    private static SceneObject Volley() => Fixed("Cre_Volley", new OwnerShootTurret(), Muzzles.Fan(count: 3, degrees: 30, radius: 10));

    [Template("Turrets/Fle_Plasma")]
    private static SceneObject Plasma() => Aiming("Fle_Plasma", length: 26, chargeWidth: 96);

    [Template("Turrets/Fle_Needle")]
    private static SceneObject Needle() => Aiming("Fle_Needle", length: 14, chargeWidth: 42);
}
