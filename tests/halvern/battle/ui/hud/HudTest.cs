/*
 * Gives HUD tests a battle and shortcuts into it; Open must run before the other members, as Fight
 * is null until then.
 */
using Engine;
using Halvern;
using Halvern.Battle.UI;

namespace Tests;

/// <summary>A battle whose ship lies still, with all of its console open.</summary>
public abstract class HudTest : BattleTest
{
    protected Battle Fight { get; private set; } = null!;

    protected BattleHUD Hud => Fight.Stage.HUD;

    protected void Open(BattlePlan plan)
    {
        Fight = Battle.Start(plan);
        Fight.Anchor();
        Fight.Play(2);
    }

    /// <summary>
    /// An enabled component still counts as unseen when its scene object is inactive.
    /// </summary>
    protected static bool IsSeen(Component part) => part.Enabled && part.SceneObject.ActiveInScene;

    protected void Stun() => Fight.Ship.Skillsystem.StartStun(SkillEffectTable.Instance.GetSkillEffectData("Flare_Stun")!);
}
