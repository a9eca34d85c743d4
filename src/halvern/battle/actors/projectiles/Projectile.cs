using System;

namespace Halvern.Battle.Actors;

using Halvern.Battle.ActorActions;
using Projectiles;

/// <summary>Anything that a weapon shoots. It carries all that its hit needs, since the weapon may be gone by then.</summary>
public abstract class Projectile : Actor
{
    public ProjectileData Data { get; private set; } = null!;

    /// <summary>The weapon's owner, who is credited with the shot.</summary>
    public ActorHandle InstigatorHandle { get; private set; }

    /// <summary>The weapon.</summary>
    public ActorHandle CauserHandle { get; private set; }

    /// <summary>The shooter's values at the moment of the shot.</summary>
    public StatCopy Stat { get; set; }

    public SkillEffectData? SkillEffectData { get; private set; }

    private protected Attack Attack => new(InstigatorHandle, CauserHandle, Stat, SkillEffectData);

    /// <summary>Sends it on its way, after it was spawned and given its velocity.</summary>
    public void Init(ProjectileData projectileData, ActorHandle instigatorHandle, ActorHandle causerHandle, StatCopy stat, SkillEffectData? skillEffectData)
    {
        ArgumentNullException.ThrowIfNull(projectileData);
        Data = projectileData;
        InstigatorHandle = instigatorHandle;
        CauserHandle = causerHandle;
        Stat = stat;
        SkillEffectData = skillEffectData;
        Find<ProjectileStatusEffect>()?.Oninit();
        OnInit();
    }

    protected virtual void OnInit()
    {
    }
}
