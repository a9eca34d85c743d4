using System;
using System.Collections.Generic;
using System.Numerics;

namespace Halvern.Battle.Actors.Enemies;

/// <summary>Those whom one enemy has summoned, for as long as they are in the battle.</summary>
public sealed class Minions
{
    private readonly Enemy _summoner;
    private readonly List<Actor> _minions = [];
    private readonly Action<Actor.Despawned> _minionDespawned;

    public Minions(Enemy summoner) => (_summoner, _minionDespawned) = (summoner, MinionDespawned);

    public int Count => _minions.Count;

    /// <summary>Deploys the minion of the summoner's record at its level; none once the battleship is gone.</summary>
    public void Summon(Vector2 position, float rotation, bool isSurvival)
    {
        var stage = StageManager.Instance;
        if (stage.Battleship is null)
            return;

        var minion = stage.DeployEnemy(_summoner.Data.MinionId, _summoner.Level, _summoner, position, rotation, isSurvival);
        minion.OnDespawned.AddListener(_minionDespawned);
        _minions.Add(minion);
    }

    /// <summary>They live on, uncounted. For the summoner's despawn.</summary>
    public void Release()
    {
        foreach (var minion in _minions)
            minion.OnDespawned.RemoveListener(_minionDespawned);
        _minions.Clear();
    }

    private void MinionDespawned(Actor.Despawned message)
    {
        if (!_minions.Remove(message.Sender))
            throw new InvalidOperationException("소환된 소형 적군이 없습니다.");
        message.Sender.OnDespawned.RemoveListener(_minionDespawned);
    }
}
