using System.Linq;

namespace Halvern.Battle.Actors.Turrets;

using Halvern.Battle.ActorComponents;
using Halvern.Battle.Actors.Projectiles;

/// <summary>The beams of a weapon: one on each muzzle of its launcher, for one life of the weapon.</summary>
public sealed class MuzzleLasers(ProjectileLauncher launcher)
{
    private readonly Laser?[][] _lasers = [.. launcher.MuzzleGroups.Select(group => new Laser?[group.Muzzles.Count])];

    public void Spawn(string templatePath, bool penetration, uint targetLayerMask)
    {
        for (var group = 0; group < _lasers.Length; group++)
        {
            for (var i = 0; i < _lasers[group].Length; i++)
            {
                var laser = StageManager.Instance.Spawn<Laser>(templatePath);
                laser.Init(launcher.MuzzleGroups[group].Muzzles[i], penetration, targetLayerMask);
                _lasers[group][i] = laser;
            }
        }
    }

    /// <summary>Shows every beam warming up, if the launcher takes time to prepare.</summary>
    public void Play(float length)
    {
        if (launcher.PrepareTime <= 0)
            return;

        foreach (var group in _lasers)
        {
            foreach (var laser in group)
                laser?.Play(length);
        }
    }

    /// <summary>Shows a shot on its muzzle's beam, if shots are any time apart.</summary>
    public void Burst(in ProjectileLauncher.Bursted shot, float length, bool isSpecial = false)
    {
        if (launcher.BurstInterval > 0)
            _lasers[shot.MuzzleGroupIndex][shot.MuzzleIndex]?.Burst(length, isSpecial);
    }

    public void Despawn()
    {
        foreach (var group in _lasers)
        {
            for (var i = 0; i < group.Length; i++)
            {
                StageManager.Instance.DespawnImmediate(group[i]);
                group[i] = null;
            }
        }
    }
}
