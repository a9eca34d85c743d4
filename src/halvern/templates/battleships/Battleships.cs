/*
 * Builds a template for each pairing of a ship and a tier, and puts its tree together when the
 * template's delegate is called. The finished hull comes first: its model gives the outline, the
 * turret bases and the ends of the ship, and the engines are fitted to these. The visible parts
 * hang under one child that can bank, while the colliders stand beside it. Components refer to the
 * very objects that stand in the tree, so a new part has to be both placed and handed over.
 */
using System;
using System.Collections.Generic;
using System.Linq;
using Engine;

namespace Halvern.Templates;

using Halvern.Battle;
using Halvern.Battle.ActorComponents;
using Halvern.Battle.Actors;
using Halvern.Battle.Looks;

/// <summary>The three ships at their six tiers, ready for battle.</summary>
internal static class Battleships
{
    /// <summary>
    /// The physics data and the circle collider both take this, so that they agree on the ship's
    /// size.
    /// </summary>
    private const float BodyRadius = 60;

    /// <summary>Around the longest hull.</summary>
    private const float ShieldRadius = 115;

    /// <summary>Turrets stay level while the deck banks; this far above it, the rising side doesn't swallow them.</summary>
    private const float TurretLift = 12;

    /// <summary>
    /// The zero in the key is fixed text: tier 3 of the Standard ends in "Standard_03", but a tier
    /// 10 would end in "_010".
    /// </summary>
    [TemplateFamily]
    private static IEnumerable<(string, Func<SceneObject>)> All() =>
        from ship in Hulls.Battleships
        from tier in Enumerable.Range(1, Hulls.Tiers)
        select ($"{Constants.BattleshipRoot}{ship}_0{tier}", (Func<SceneObject>)(() => Ship(ship, tier)));

    private static SceneObject Ship(string ship, int tier)
    {
        var hull = Hulls.Battleship(ship, tier);
        var shape = hull.Require<ModelRenderer>().Model!;
        var outline = shape.Outline(cuts: 13);
        // For any ship but the Standard and the Dreadnought this also sets a core into the hull,
        // so a second call would add a second core.
        var (passive, bank) = Nature(ship, hull);

        var boosters = Engines.Boosters(hull);
        var left = Engines.SideThrusters(outline, Battleship.SideThrusterType.Left);
        var right = Engines.SideThrusters(outline, Battleship.SideThrusterType.Right);
        // The turret management gets these same mounts in this same order, which is that of the
        // model's turret bases.
        SceneObject[] bases = [.. shape.TurretBases.Select((at, index) => new SceneObject($"Base {index}") { At = at })];
        var model = new SceneObject("Model")
        {
            Children =
            [
                hull,
                new("Stabilizer") { At = new(0, 0, -TurretLift), Children = bases },
                left,
                right,
                Engines.Wounds(shape),
            ],
        };

        // Starts switched off; the skill system holds this same collider, which stands on a child
        // of its own with the shield's tag.
        var shield = new Circle(ShieldRadius) { Enabled = false };
        var nose = new SceneObject("Nose") { At = new(0, shape.Bounds.Max.Y, 0) };
        // An AMT, with its body radius of 34, would clear the hull by 26 if it were centred here.
        var astern = new SceneObject("Astern") { At = new(0, shape.Bounds.Min.Y - 60, 0) };
        // Made ahead of its object because the physics data needs it while the components are
        // still being built.
        var root = new Transform();
        return new($"{ship}_0{tier}", BattleLayers.Friend)
        {
            Transform = root,
            Components =
            [
                new Battleship
                {
                    _myPhysicsData = new(Actor.OwnerType.Player, Actor.ObjectType.Ship, root, BodyRadius),
                    _model = model.Transform,
                    _rollingAngle = bank,
                    _boosters = boosters,
                    _leftSideThrusters = [.. left.FindAll<ParticleSystem>()],
                    _rightSideThrusters = [.. right.FindAll<ParticleSystem>()],
                },
                new Body(),
                new Circle(BodyRadius),
                new Health(),
                new HitFlash { _hull = hull.Transform, _jolt = HitFlash.Battleship },
                passive,
                new SkillSystem { _shieldCollider = shield, _hyperBeamPos = nose.Transform, _amtPos = astern.Transform },
                new BattleshipSkillManagement(),
                new TurretManagement { _bases = [.. bases.Select(mount => mount.Transform)] },
                new BattleshipEnhanceManagement(),
                new PowerStoneManagement(),
                new WarshipManager(),
                new EffectManagement(),
                // Last, so that a despawn clears it only after the others have taken their bonuses back.
                new Stat(),
            ],
            Children =
            [
                model,
                new("Outline", BattleLayers.FriendUnit) { Components = [new Polygon(outline)] },
                new("Shield", BattleLayers.FriendUnit) { Tag = BattleTags.Shield, Components = [shield] },
                nose,
                astern,
            ],
        };
    }

    /// <summary>A ship's passive, and how many degrees it banks: the heavier, the fewer.</summary>
    private static (Component Passive, float Bank) Nature(string ship, SceneObject hull) => ship switch
    {
        "Standard" => (new Standard(), 22),
        "Dreadnought" => (new Dreadnought(), 15),
        _ => (Cores.FitInto(hull), 26),
    };
}
