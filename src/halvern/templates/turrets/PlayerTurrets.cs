using System.Numerics;

namespace Halvern.Templates;

using Engine;
using Halvern.Battle;
using Halvern.Battle.Actors;
using Halvern.Battle.Actors.Turrets;
using Halvern.Battle.Looks;
using Tarn;

/// <summary>The weapons of the player's side. Their rows count one projectile a shot, so each has one muzzle.</summary>
internal static class PlayerTurrets
{
    [Template("Turrets/Vulcan")]
    private static SceneObject Vulcan()
    {
        var model = new GunModel("vulcan");
        var barrels = model.Spindle("barrels");
        var gun = model.Part("gun", barrels);
        return Deck("Vulcan", model, new Gatling { _barrels = [barrels.Transform], _barrelRotationSpeed = 1500 }, gun,
            new Recoil { _gun = gun.Transform, _distance = 1.2f, _seconds = 0.07f });
    }

    [Template("Turrets/LaserVulcan")]
    private static SceneObject LaserVulcan()
    {
        var model = new GunModel("laser");
        var gun = model.Part("gun");
        return Deck("LaserVulcan", model, Kicking(gun, distance: 2), gun);
    }

    [Template("Turrets/PlasmaCannon")]
    private static SceneObject PlasmaCannon()
    {
        var model = new GunModel("plasma");
        var charge = Charge(model, width: 56, Palette.Holo);
        var gun = model.Part("gun", charge);
        return Deck("PlasmaCannon", model, Kicking(gun, distance: 4), gun, new MuzzleCharge { _light = charge });
    }

    [Template("Turrets/BeamCannon")]
    private static SceneObject BeamCannon() => Beam("BeamCannon");

    [Template("Turrets/AMTBeamCannon")]
    private static SceneObject AmtBeamCannon() => Beam("AMTBeamCannon");

    [Template("Turrets/ScatterCannon")]
    private static SceneObject ScatterCannon()
    {
        var model = new GunModel("scatter");
        var gun = model.Part("gun");

        // Three waves of bursts, too small to be taken for kills, roll out through the cone; the harm comes with the second.
        var cannon = new ScatterCannon
        {
            _burstDelay = 0.1f,
            _explosionSizePerRadius = 0.0018f,
            _explosionGroups =
            [
                new(0.03f, new ScatterExplosion(DegreePerExplosion: 14, SpreadRate: 0.6f, new Range(0.3f, 0.45f), new Range(0.6f, 0.8f))),
                new(0.1f, new ScatterExplosion(DegreePerExplosion: 10, SpreadRate: 0.7f, new Range(0.55f, 0.7f), new Range(0.8f, 1))),
                new(0.17f, new ScatterExplosion(DegreePerExplosion: 7, SpreadRate: 0.7f, new Range(0.78f, 0.95f), new Range(0.9f, 1.2f))),
            ],
        };
        return Deck("ScatterCannon", model, cannon, gun, new Recoil { _gun = gun.Transform, _distance = 4, _seconds = 0.35f });
    }

    [Template("Turrets/TorpedoLauncher")]
    private static SceneObject TorpedoLauncher()
    {
        var model = new GunModel("torpedo");
        var gun = model.Part("gun");

        // Torpedoes leave slower than most enemies fly: there is no point at which to meet them, and they home anyway.
        return Deck("TorpedoLauncher", model, new TorpedoLauncher { _predictedFire = false }, gun,
            new Recoil { _gun = gun.Transform, _distance = 2.5f, _seconds = 0.25f });
    }

    [Template("Turrets/HyperBeam")]
    private static SceneObject HyperBeam()
    {
        var muzzle = Muzzles.At(Vector3.Zero);
        return new Mount("HyperBeam", Actor.OwnerType.Player) { Kind = new BeamSaber(), Launcher = Muzzles.Together(muzzle), Gun = [muzzle] }.Make();
    }

    private static SceneObject Beam(string name)
    {
        var model = new GunModel("beam");
        var charge = Charge(model, width: 40, Palette.Optical);
        var gun = model.Part("gun", charge);
        return Deck(name, model, new LaserCannon(), gun,
            new MuzzleCharge { _light = charge }, new Recoil { _gun = gun.Transform, _distance = 1.5f, _seconds = 0.3f });
    }

    /// <summary>A gun that turns on its round foot. Its muzzle doesn't recoil with it: looks move no shot.</summary>
    private static SceneObject Deck(string name, GunModel model, Turret kind, SceneObject gun, params Component[] looks)
    {
        // An interceptor crosses a gun's sight in two seconds: whoever looks round only once in each misses the pass.
        if (kind is SingleTargetTurret aiming)
            aiming._selectTargetInterval = 0.3f;

        var muzzle = Muzzles.At(model.Muzzle);
        return new Mount(name, Actor.OwnerType.Player)
        {
            Kind = kind,
            Launcher = Muzzles.Together(muzzle),
            Gun = [gun, muzzle],
            Foot = [model.Part("foot")],
            Looks = looks,
        }.Make();
    }

    private static LaserGatling Kicking(SceneObject gun, float distance) => new()
    {
        _barrel = gun.Transform,
        _barrleAxis = LaserGatling.Axis.Y,
        _barrelMovementCurve = new(new(0, 0), new(0.2f, -distance), new(1, 0)),
    };

    private static SceneObject Charge(GunModel model, float width, Color color) => Muzzles.Charge(width, color, model.Muzzle with { Z = Depths.OwnShots });

    private sealed class GunModel(string kind)
    {
        private readonly Model _model = GameResources.Require<Model>("Models/turret_" + kind);

        public Vector3 Muzzle => _model.Mark("muzzle");

        public SceneObject Part(string name, params SceneObject[] children) => new(name)
        {
            Components = [new ModelRenderer { Model = _model.Part(name) }],
            Children = children,
        };

        /// <summary>A part on an axle whose z axis points ahead.</summary>
        public SceneObject Spindle(string name)
        {
            var part = Part(name);
            part.Transform.LocalAngles = new(90, 0, 0);
            return new("Spindle") { At = _model.Part(name).Pivot, Turned = new(-90, 0, 0), Children = [part] };
        }
    }
}
