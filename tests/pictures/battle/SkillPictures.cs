/*
 * Uses skills, status effects and enhancements in running battles and snaps their stages. Start
 * gives all scenes the same background, Among sets an anchored ship between small enemies, Use
 * starts a skill without its button, and Snap takes a picture after each wait. Helpers such as
 * Hit, Skill and Playing come in through the static usings. Waits add up within a battle, so a
 * change to one moves the later pictures too.
 */
using System.Collections.Generic;
using System.Numerics;
using Engine;
using Halvern;
using Halvern.Battle;
using Halvern.Battle.ActorComponents;
using Halvern.Battle.Actors;
using Halvern.Battle.UI;
using static Tests.BattleTest;
using static Tests.SkillTest;

namespace Tests.Pictures;

/// <summary>Every skill, status effect and enhancement in a real battle, as sheets of its moments.</summary>
internal static class SkillPictures
{
    private const string Small = "Cre_Interceptor";

    [Picture("Skills/Plasma flare", Crop = [940, 900], Columns = 3)]
    private static IReadOnlyList<SceneObject> PlasmaFlare()
    {
        var battle = Among("Standard");
        Use(battle, SkillIds.PlasmaFlare);
        // The pictures fall at 0.3, 0.7, 0.83, 0.93, 1.08 and 1.48 seconds, closest together in
        // the middle of the flare.
        return Snap(battle, 0.3f, 0.4f, 0.13f, 0.1f, 0.15f, 0.4f);
    }

    [Picture("Skills/Static field", Crop = [940, 800], Columns = 2)]
    private static IReadOnlyList<SceneObject> StaticField()
    {
        var battle = Among("Nautilus");
        Use(battle, SkillIds.StaticField);
        Snap(battle, 0.13f, 0.6f, 0.35f);
        // Stopped by hand, so that the fourth picture catches the field as it goes out, without a
        // wait for its own end.
        battle.Ship.Skillsystem.StopStaticField();
        return Snap(battle, 0.13f);
    }

    [Picture("Skills/Hyper beam", Columns = 2)]
    private static IReadOnlyList<SceneObject> HyperBeam()
    {
        var battle = Start(new() { Ship = "Dreadnought", Enemies = [Small] });
        battle.Steer(new(2, 1));
        battle.Play(2.5f);
        // This offset points the same way as the course (2, 1), so that the enemy comes in on the
        // ship's line.
        battle.Deploy(Small, new(1000, 500));
        Use(battle, SkillIds.HyperBeam);
        return Snap(battle, 0.4f, 0.7f, 0.17f, 0.3f, 2.6f, 0.2f);
    }

    [Picture("Skills/Platform", Crop = [940, 800])]
    private static IReadOnlyList<SceneObject> Platform()
    {
        var battle = Start(new() { Ship = "Dreadnought", Enemies = [Small] });
        battle.Steer(new(1, 0));
        battle.Play(2);
        battle.Deploy(Small, new(-700, 200));
        Use(battle, SkillIds.AMT);
        // The platform exists only after the skill has started, so the camera is told to follow it
        // here and not earlier. The index would fail if none were in play.
        Studio.Follow(Playing<AMT>()[0].SceneObject);
        return Snap(battle, 0.1f, 0.3f, 0.6f, 0.7f);
    }

    [Picture("Skills/Shields, boosters and repairs", Crop = [480, 480])]
    private static IReadOnlyList<SceneObject> OnTheShip()
    {
        var battle = Start(new() { Turrets = ["Std_Vulcan", "Std_Vulcan"] });
        battle.Steer(new(1, 1));
        battle.Play(1.5f);
        // The second value is added to the first wait, so the repairs are first pictured after 1.1
        // seconds and the others after 0.1. Each skill gets four pictures, the last one just after
        // it is stopped.
        foreach (var (id, cast) in new[] { (SkillIds.EnergyShield, 0), (SkillIds.HyperBooster, 0), (SkillIds.EmergencyBooster, 0), (SkillIds.EmergencyRepairs, 1) })
        {
            var skill = Use(battle, id);
            Snap(battle, cast + 0.1f, 0.2f, 1.2f);
            battle.Ship.Skillsystem.StopActSkill(skill);
            Snap(battle, 0.13f);
            // Played without a picture, to let one skill's effects fade before the next starts.
            battle.Play(0.8f);
        }
        return [];
    }

    [Picture("Skills/Nautilus", Crop = [320, 320], Zoom = 2)]
    private static IReadOnlyList<SceneObject> Nautilus()
    {
        var battle = Start(new() { Ship = "Nautilus", Tier = 4, Stones = 400 });
        Snap(battle, 0.3f);
        Hit(battle.Ship, optical: 60, from: new(1, 1));
        Snap(battle, 0.07f);
        Use(battle, SkillIds.AcceleratedShield);
        Snap(battle, 0.8f);
        Use(battle, SkillIds.Discharge);
        return Snap(battle, 0.1f, 0.8f, 2.6f);
    }

    [Picture("Skills/Status effects and enhancements", Crop = [640, 640])]
    private static IReadOnlyList<SceneObject> Statuses()
    {
        var battle = Start(new() { Turrets = ["Std_Vulcan", "Std_Vulcan"], Enemies = [Small], Stones = 1000 });
        battle.Anchor();
        var enemy = battle.Park(Small, new(220, 60));
        // A million hit points keep the enemy alive under the turrets' fire for the whole scene,
        // which spends 11.6 seconds on the statuses alone.
        enemy.GetHealth.Set(1e6f, 1e6f);
        foreach (var status in new[] { "Cre_Boss_Slowdown", "Flare_Stun", "Fle_Herald_Root", "Fle_Jam_Shot" })
        {
            // The copy has a Rate of 1, so that the effect does not hang on chance; the table's
            // row stays as it is.
            var sure = SkillEffectTable.Instance.GetSkillEffectData(status)! with { Rate = 1 };
            Hit(battle.Ship, sure);
            Hit(enemy, sure);
            Snap(battle, 0.7f);
            // With the 0.7 seconds before the picture, each status gets 2.9 seconds before the
            // next one lands.
            battle.Play(2.2f);
        }
        for (var slot = 0; slot < 3; slot++)
        {
            battle.Press(BattleHUDButtonType.Enhance, slot);
            Snap(battle, 0.3f);
        }
        return Snap(battle, 0.3f, 0.3f);
    }

    [Picture("Skills/Enemies", Crop = [960, 900], Columns = 3)]
    private static IReadOnlyList<SceneObject> Enemies()
    {
        var battle = Start(new() { Enemies = ["Fle_Destroyer", "Cre_Destroyer", "Fle_Interceptor", "Fle_Bomber"] });
        battle.Anchor();
        var (shielded, creature) = (battle.Park("Fle_Destroyer", new(-270, 250)), battle.Park("Cre_Destroyer", new(270, 250)));
        var bomber = battle.Park("Fle_Bomber", new(250, -200));
        bomber.Require<EffectManagement>().Play("Fle_FowardShield", bomber.Transform, EffectBindingType.PosRot);
        // Both casts have a delay of 0.6 seconds. The first two pictures come 0.37 and 0.97
        // seconds after them, one before the delay has run out and one after.
        shielded.Require<SkillSystem>().SetCastGenerateShield(healDelay: 0.6f, healAmountRate: 0.1f);
        creature.Require<SkillSystem>().SetCastHeal(healDelay: 0.6f, healAmountRate: 0.1f);
        battle.Play(0.3f);
        Hit(shielded, optical: 60, from: new(1, 0));
        // Placed by hand 106 to the right of the enemy, on the side from which the hit comes.
        EffectManager.Instance.Play("Hit_Shield", shielded.Transform.Position + new Vector3(106, 0, Depths.Hits), Quaternion.Identity);
        Snap(battle, 0.07f, 0.6f);

        // The Tyrant's flare, by one who leaves it in plain view.
        battle.Park("Fle_Interceptor", new(-20, -150)).Require<SkillSystem>().StartPlasmaFlare(Skill("Fle_Boss_PlasmaFlare"));
        return Snap(battle, 0.4f, 0.7f, 0.47f, 0.25f);
    }

    /// <summary>
    /// The copy replaces Place whatever the plan holds, so a background set by a scene would be
    /// lost.
    /// </summary>
    private static Battle Start(BattlePlan plan) => Battle.Start(plan with { Place = "Background_LanternRoad" });

    /// <summary>At rest among enemies, the last one out of reach.</summary>
    private static Battle Among(string ship)
    {
        var battle = Start(new() { Ship = ship, Enemies = [Small], Stones = 400 });
        battle.Anchor();
        // The first three offsets are 242 to 272 long, the last one 492.
        foreach (var at in new Vector2[] { new(210, 120), new(-160, 220), new(-120, -240), new(390, -300) })
            battle.Park(Small, at);
        return battle;
    }

    /// <summary>
    /// Goes straight to the ship's skill system, so the skill need not be on one of its buttons.
    /// The row is returned so that a scene can stop the same skill later, as OnTheShip does.
    /// </summary>
    private static ActiveSkillData Use(Battle battle, string id)
    {
        var skill = Skill(id);
        battle.Ship.Skillsystem.StartActSkill(skill);
        return skill;
    }

    /// <summary>A frame after each of the waits.</summary>
    private static IReadOnlyList<SceneObject> Snap(Battle battle, params float[] waits)
    {
        foreach (var seconds in waits)
        {
            battle.Play(seconds);
            Studio.Snap();
        }
        return [];
    }
}
