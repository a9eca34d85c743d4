using System;
using System.Collections.Generic;
using System.Linq;

namespace Halvern.Battle;

using Halvern.Battle.ActorActions;

// A guess at what the pools will be asked for, so that little has to be made in mid-fight. Where it falls short, they grow.
public sealed partial class StageManager
{
    /// <summary>Of a longer wave, the first have gone before the last come.</summary>
    private const int LargestCrowd = 96;

    /// <summary>Fills the pools for a wave whose enemies are loaded.</summary>
    /// <param name="enemyIds">One for each enemy that comes.</param>
    public void Stock(IEnumerable<string> enemyIds)
    {
        var enemies = enemyIds.Select(FindEnemy).SelectMany(WithMinions).ToArray();
        foreach (var (enemy, count) in enemies.CountBy(enemy => enemy))
            Stock(enemy, Math.Min(count, LargestCrowd));

        // The larger the crowd, the more the battleship fires, takes and collects.
        var crowd = Math.Min(enemies.Length, LargestCrowd);
        foreach (var turret in Controller.Turrets.Where(turret => turret.UpgradeValue > 0))
            StockShots(turret.Data!.ProjectileId, crowd / 2);
        foreach (var path in DropPowerStone.TemplatePaths.Take(2))
            StockActors(path, crowd);
        StockEffects([Attack.ShieldHitFxId, "PowerStone_Arrival", "PowerStoneGainS"], crowd / 2);
    }

    private static IEnumerable<EnemyData> WithMinions(EnemyData enemy) =>
        enemy.MinionId.Length > 0 ? [enemy, .. Enumerable.Repeat(FindEnemy(enemy.MinionId), enemy.MaxMinionCount)] : [enemy];

    private static void StockEffects(string[] effectIds, int count)
    {
        foreach (var id in effectIds.Where(id => id.Length > 0))
            EffectManager.Instance.Stock(id, count);
    }

    private void Stock(EnemyData enemy, int count)
    {
        StockActors(enemy.TemplatePath, count);
        StockEffects([enemy.DestructionFxId], count / 3);
        if (enemy.ProjectileId.Length > 0)
            StockShots(enemy.ProjectileId, count);
    }

    private void StockShots(string projectileId, int count)
    {
        var shot = ProjectileTable.Instance.Require(projectileId);
        if (shot.TemplatePath.Length == 0)
            return;
        StockActors(shot.TemplatePath, count);
        StockEffects([shot.MuzzleFxId, shot.TrailFxId], count);
        StockEffects([shot.HitFxId, shot.ExplosionFxId], count / 2);
    }

    private void StockActors(string templatePath, int count) => PoolManager.Instance.Stock(_pathToTemplate[templatePath], count);
}
