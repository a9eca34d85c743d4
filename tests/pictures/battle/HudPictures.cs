/*
 * Puts battles into chosen states and has their heads-up display pictured, one method for each
 * Picture attribute. Most scenes start with Open, which anchors the ship and lets the display
 * settle; the scene then changes stones, damage or skills and plays a little more. Some take their
 * own frames with Studio.Snap, while others leave the battle in the state to be shown and return
 * an empty list. Shapes needs no battle and returns its objects instead. The steps of a scene act
 * on one running battle, so each Play decides how far the effects of the earlier steps have come.
 */
using System.Collections.Generic;
using System.Linq;
using System.Numerics;
using Engine;
using Halvern;
using Halvern.Battle;
using Halvern.Battle.ActorComponents;
using Halvern.Battle.UI;
using Halvern.Templates;
using static Halvern.Battle.UI.BattleHUDButtonType;

namespace Tests.Pictures;

internal static class HudPictures
{
    /// <summary>
    /// Used by Fight both for the plan's Enemies and for parking, so that each id parked there was
    /// also named in the plan.
    /// </summary>
    private static readonly string[] Foes = ["Cre_Interceptor", "Cre_Destroyer", "Fle_Destroyer", "Fle_Interceptor"];

    /// <summary>A ready, an acting and a cooling skill; a boss with its limit; bars, blips and numbers.</summary>
    [Picture("Hud", HasTexts = true)]
    private static IReadOnlyList<SceneObject> Fight()
    {
        // The large purse pays for the purchases below; the amount to be shown is set later.
        var battle = Open(new() { Stones = 2000, Enemies = [.. Foes, "Fle_PrismHerald"], Place = "Background_OuterReef" });
        // Slot 0 is pressed three times, slot 1 once and slot 2 twice, so the three cards show
        // different counts.
        foreach (var slot in (int[])[0, 0, 0, 1, 2, 2])
            battle.Press(Enhance, slot);
        // Skill 2 gets a lead of seven seconds over skill 1, so the two are at different stages in
        // the picture, which comes 4.7 seconds after the second press.
        battle.Press(Skill, 2);
        battle.Play(7);
        battle.Press(Skill, 1);
        var boss = battle.Park("Fle_PrismHerald", new(520, 120));
        // The index spreads the foes over the angles 40, 78, 116 and 154. ToArray parks them now;
        // a lazy query would run only in the damage loop below, after the four seconds of play.
        var foes = Foes.Select((id, i) => battle.Park(id, Maths.Direction(40 + 38 * i) * 480)).ToArray();
        battle.LimitTime(90);
        battle.Play(4);

        // Set after all presses, so the number shown does not depend on what they cost.
        battle.Stones = 110;
        battle.Hull.ApplyDamage(battle.Hull.MaxHitPoint * 0.35f);
        battle.Ship.Skillsystem.ApplyDamageToEnergyShield(150, 1);
        boss.Require<SkillSystem>().ApplyDamageToEnergyShield(boss.Require<Health>().MaxHitPoint * 0.1f, 1);
        boss.Require<SkillSystem>().SetCastHeal(2, 0.1f);
        // Append leaves foes as it is and adds the boss for this loop, so five enemies are each
        // dealt 36 percent of their own maximum.
        foreach (var enemy in foes.Append(boss))
            enemy.Require<Health>().ApplyDamage(enemy.Require<Health>().MaxHitPoint * 0.36f);
        battle.Play(0.4f);
        // Added by hand between two short plays, so this number is 0.3 seconds old in the picture
        // while the damage dealt above is 0.7 seconds old.
        DamageTextManager.Instance.Add(boss, default, boss.Transform.Position.AsVector2() + new Vector2(-90, 20), 1284, isCritical: false);
        battle.Play(0.3f);
        return [];
    }

    /// <summary>A toggle that runs, the core bar, a full enhancement and a hull that is nearly gone.</summary>
    [Picture("HudCore", HasTexts = true)]
    private static IReadOnlyList<SceneObject> Core()
    {
        var battle = Open(new() { Ship = "Nautilus", Stones = 400, Enemies = ["Cre_ReefMatriarch"] });
        foreach (var slot in (int[])[0, 0, 1, 2, 2, 2, 2, 2])
        {
            // The refill before each press lets all eight presses meet the same 240 stones,
            // whatever the last one cost. Slot 0 gets two presses, slot 1 one and slot 2 five.
            battle.Stones = 240;
            battle.Press(Enhance, slot);
        }
        battle.Stones = 190;
        battle.Click(battle.Stage.HUD.SkillButtons[0]);
        battle.Park("Cre_ReefMatriarch", new(600, 0));
        // A full hull that takes this blow whole keeps 15 percent.
        battle.Hull.ApplyDamage(battle.Hull.MaxHitPoint * 0.85f);
        battle.Play(1.5f);
        return [];
    }

    /// <summary>Locks, the booster, a long count, double speed, and the mouse above a card.</summary>
    [Picture("HudLocked")]
    private static IReadOnlyList<SceneObject> Locked()
    {
        var battle = Open(new() { Stones = 12400, Prepare = () => PlayerManager.Instance.LoadDefaultPlayerData() });
        // Started on the skill system directly, so the scene needs no open skill button for it.
        battle.Ship.Skillsystem.StartActSkill(ActiveSkillTable.Instance.GetActiveSkillData(SkillIds.HyperBooster, 1)!);
        // The ! only quiets the compiler: if there were no Toggle below the HUD, null would go on
        // to Click.
        battle.Click(battle.Stage.HUD.SceneObject.FindBelow<Toggle>()!);
        // Only a move is sent, without a press, so the card is hovered and not bought.
        battle.Do(new(InputKind.PointerMove, Mouse.CenterOf(battle.Stage.HUD.EnhanceButtons[1])));
        battle.Play(0.7f);
        return [];
    }

    /// <summary>Each kind of button below the mouse and held; then a skill cast and cooling.</summary>
    [Picture("HudButtons", Crop = [1330, 660, 570, 400], Columns = 3)]
    private static IReadOnlyList<SceneObject> Pressing()
    {
        var battle = Open(new() { Stones = 170 });
        var hud = battle.Stage.HUD;
        // Hold takes two pictures and lets go elsewhere, so the skill is left for Click to start.
        // Two calls and the two waits below make six pictures, two rows of three.
        Hold(battle, hud._turretManagementButton);
        Hold(battle, hud.SkillButtons[0]);
        battle.Click(hud.SkillButtons[0]);
        // These are waits in turn, so the pictures come 0.4 and 12.4 seconds after the click.
        foreach (var seconds in (float[])[0.4f, 12])
        {
            battle.Play(seconds);
            Studio.Snap();
        }
        return [];
    }

    /// <summary>
    /// A card below the mouse and held, then 0.07 and 0.57 seconds after the click that buys: four
    /// pictures for four columns.
    /// </summary>
    [Picture("HudEnhance", Crop = [24, 480, 280, 250], Columns = 4)]
    private static IReadOnlyList<SceneObject> Buying()
    {
        var battle = Open(new() { Stones = 100 });
        Hold(battle, battle.Stage.HUD.EnhanceButtons[0]);
        battle.Click(battle.Stage.HUD.EnhanceButtons[0]);
        foreach (var seconds in (float[])[0.07f, 0.5f])
        {
            battle.Play(seconds);
            Studio.Snap();
        }
        return [];
    }

    /// <summary>The core bar low, empty with a discharge, and recovering.</summary>
    [Picture("HudDischarge", Crop = [780, 20, 360, 140], Columns = 4)]
    private static IReadOnlyList<SceneObject> Discharge()
    {
        var battle = Open(new() { Ship = "Nautilus", Stones = 400 });
        // The core bar follows the stones, so each pair sets them, plays for its seconds and
        // snaps. The first two play for 0 seconds and show the drop from 300 to 50 at once; the
        // last two leave 3.5 and 3 seconds for what the change sets off.
        foreach (var (energy, seconds) in ((int, float)[])[(300, 0), (50, 0), (60, 3.5f), (200, 3)])
        {
            battle.Stones = energy;
            battle.Play(seconds);
            Studio.Snap();
        }
        return [];
    }

    /// <summary>
    /// The console starts hidden and is shown as the very last step, so the nine pictures, 0.15
    /// seconds apart, catch it while it opens.
    /// </summary>
    [Picture("HudOpening", Count = 9, Every = 0.15f, FrameRate = 30)]
    private static IReadOnlyList<SceneObject> Opening()
    {
        var battle = Battle.Start(new() { Stones = 90, ShowsConsole = false, Enemies = ["Fle_PrismHerald"] });
        battle.Anchor();
        battle.Park("Fle_PrismHerald", new(3000, 0));
        battle.ShowConsole();
        return [];
    }

    /// <summary>The shield's arc opens after a hit has already taken half of the shield.</summary>
    [Picture("HudShield", Count = 10, Every = 0.1f, FrameRate = 30, Crop = [320, 320], Columns = 5)]
    private static IReadOnlyList<SceneObject> Shield()
    {
        var battle = Open(new() { Stones = 100 });
        // The shield must be up before the damage below, which is dealt to it.
        battle.Press(Skill, 1);
        battle.Ship.Skillsystem.ApplyDamageToEnergyShield(175, 1);
        return [];
    }

    /// <summary>Blips of all sizes come, are hit, and one dies.</summary>
    [Picture("HudRadar", Crop = [760, 90, 400, 130], Zoom = 2, Columns = 2)]
    private static IReadOnlyList<SceneObject> Blips()
    {
        var battle = Open(new() { Enemies = ["Cre_Interceptor"] });
        var radar = battle.Stage.Radar;
        // The angles are 18, 6, -6 and -18, an even spread about zero. ToArray parks each enemy
        // just once, though the array is walked twice and indexed below.
        var enemies = Enumerable.Range(0, 4).Select(i => battle.Park("Cre_Interceptor", Maths.Direction(18 - 12 * i) * 1500)).ToArray();
        // Emptied so that the radar holds only the units added next. Their indexes 0 to 3 are cast
        // to RadarUnitType, which lets one enemy type stand for four sizes.
        radar.RemoveAllUnits();
        foreach (var (size, enemy) in enemies.Index())
            radar.AddUnit(enemy, (RadarUnitType)size);
        Snap(0.1f);
        Snap(1);
        foreach (var enemy in enemies)
            enemy.Require<Health>().ApplyDamage(1);
        Snap(0);
        // Far more than the single point dealt above, and to one enemy alone: the one at angle 6,
        // listed with size 1.
        enemies[1].Require<Health>().ApplyDamage(1e6f);
        Snap(0.7f);
        return [];

        void Snap(float seconds)
        {
            battle.Play(seconds);
            Studio.Snap();
        }
    }

    /// <summary>The round shapes below a canvas, and the plain boss gauge.</summary>
    [Picture("Rings")]
    private static IReadOnlyList<SceneObject> Shapes()
    {
        // Kept in a variable because its colours are set on the ArcGauge before it joins the
        // canvas: Danger at position 0, Hull at 1.
        var ramp = Rings.Arc("Ramp", Color.White, radius: 240, width: 24, degrees: 200, hasMarkers: true);
        ramp.Require<ArcGauge>()._color = new((0, Palette.Danger), (1, Palette.Hull));
        var bar = BossPanels.Bar(Place.Center(0, -110, 451, 96));
        bar.Require<BossHitPointBar>()._name.Value = "Reef Matriarch";
        bar.Require<BossHitPointBar>()._thumbnail.Sprite = Resources.Load<Sprite>("icons/warn");
        return
        [
            new("Canvas", Place.Screen(), new Canvas(), new Image(Palette.Space))
            {
                Children =
                [
                    Rings.Outline("Outline", Palette.Holo, width: 1.5f, radius: 400),
                    Rings.Ruler("Ruler", Palette.Holo, count: 60, radius: 370, length: 20, width: 2),
                    Rings.Arc("Thin", Palette.Line, radius: 320, width: 2, degrees: -120, from: -30, hasMarkers: true),
                    ramp,
                    bar,
                ],
            },
        ];
    }

    /// <summary>
    /// Anchors first, so that the two seconds pass at rest, and hands back a battle whose HUD has
    /// had time to open. Scenes that must show the opening itself do not come through here.
    /// </summary>
    private static Battle Open(BattlePlan plan)
    {
        var battle = Battle.Start(plan);
        battle.Anchor();
        battle.Play(2);
        return battle;
    }

    /// <summary>Snaps a button below the mouse and held down, then lets go beside it.</summary>
    private static void Hold(Battle battle, Component button)
    {
        // The move must come before the press: the first picture then shows the button hovered for
        // 0.2 seconds, the second shows it held as long.
        foreach (var kind in (InputKind[])[InputKind.PointerMove, InputKind.PointerDown])
        {
            battle.Do(new(kind, Mouse.CenterOf(button)));
            battle.Play(0.2f);
            Studio.Snap();
        }
        // Half the view size is the middle of the screen. The release also leaves the pointer up
        // for the next Hold or Click.
        battle.Do(new(InputKind.PointerUp, Camera.ViewSize / 2));
    }
}
