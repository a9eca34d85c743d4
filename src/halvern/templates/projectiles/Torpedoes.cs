/*
 * Puts together torpedoes that home in on a target and carry a proximity sensor. The two templates
 * choose the homing, the exploder, the radii and the pictures; Torpedo then fills in the fields
 * that need objects made there, and builds a root with separate circles for body, outline and
 * sensor.
 */
using Engine;

namespace Halvern.Templates;

using Halvern.Battle;
using Halvern.Battle.ActorComponents;
using Halvern.Battle.Actors.Projectiles.TorpedoDetonators;
using Halvern.Battle.Actors.Projectiles.TorpedoExploders;
using Halvern.Battle.Actors.Projectiles.Torpedos;
using static Shots;

/// <summary>Torpedoes coast out of their tubes, light their drives and turn in.</summary>
internal static class Torpedoes
{
    /// <summary>
    /// The sensor reaches 15, which is 6 beyond the body's radius of 9, so passing close can be
    /// enough.
    /// </summary>
    [Template("Projectiles/Std_Torpedo")]
    private static SceneObject Standard() => Torpedo(
        "Std_Torpedo", Player,
        new HomingTorpedo { _targetSearchInterval = 0.2f, _predictedMove = true, _homingStartTime = new(0.05f, 0.15f), _propulsionStartTime = new(0.08f, 0.14f) },
        new ExplosionExploder { _explodeOnExhausted = true },
        radius: 9, sensorRadius: 15,
        Picture("torpedo", scale: 0.85f), Lights.Glow(width: 34, Palette.Physical.WithAlpha(0.8f), at: new(0, -16, 1)));

    /// <summary>It aims at the ship, not ahead of it: a turn can shake it off.</summary>
    [Template("Projectiles/Fle_Torpedo")]
    private static SceneObject Flenarret() => Torpedo(
        "Fle_Torpedo", Enemy,
        new HomingTorpedo { _homingStartTime = new(0.3f, 0.6f), _propulsionStartTime = new(0.2f, 0.4f) },
        new ExplosionExploder(),
        radius: 16, sensorRadius: 16,
        Picture("torpedo-flenarret"));

    /// <summary>
    /// Writes into the torpedo it is given, so each call needs a new one.
    /// </summary>
    private static SceneObject Torpedo(
        string name, Actor.OwnerType side, HomingTorpedo torpedo, ExplosionExploder exploder, float radius, float sensorRadius, params SceneObject[] pictures)
    {
        // Body and outline go on the layers of their side's units, not of its shots; only the
        // sensor uses the shot layer.
        var (bodyLayer, outlineLayer) = side == Player ? (BattleLayers.Friend, BattleLayers.FriendUnit) : (BattleLayers.Enemy, BattleLayers.EnemyUnit);
        var look = new SceneObject("Look") { At = Depth(side), Children = pictures };
        var stern = new SceneObject("Stern") { At = new(0, -15, 0) };
        // Kept in a variable because the sensor's component and the torpedo's _detonator must be
        // the same object.
        var detonator = new ProximitySensorDetonator();
        torpedo._myPhysicsData = new(side, Actor.ObjectType.Missle, look.Transform, radius);
        torpedo._detonator = detonator;
        torpedo._trailAnchor = stern.Transform;
        return new(name, bodyLayer)
        {
            Tag = BattleTags.Torpedo,
            Components = [torpedo, exploder, new Stat(), new Health(), new Target(), new Body(), new Circle(radius)],
            Children =
            [
                look,
                stern,
                new("Outline", outlineLayer) { Tag = BattleTags.Torpedo, Components = [new Circle(radius)] },
                new("Sensor", Layer(side)) { Components = [detonator, new Circle(sensorRadius)] },
            ],
        };
    }
}
