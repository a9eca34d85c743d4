using System.Collections.Generic;
using System.Globalization;
using System.Numerics;

namespace Halvern.Battle.ActorComponents;

using Halvern.Battle.Actors.Warships;

/// <summary>Calls a battleship's escorts into formation, and lets them off the leash.</summary>
public sealed class WarshipManager : ActorComponent
{
    /// <summary>The stations, along the world's axes: the formation doesn't turn with the flagship.</summary>
    private static readonly Vector3[] _warshipPositions = [new(450, 0, 0), new(-450, 0, 0), new(0, 450, 0), new(0, -450, 0)];

    private readonly List<SubBattleship> _warships = [];

    /// <summary>One escort for each record; their ids are the numbers of their stations, from "0".</summary>
    public void SpawnWarships()
    {
        var records = WarshipTable.Instance.GetWarshipDict;
        for (var i = 0; i < records.Count; i++)
        {
            var (record, station) = (records[i.ToString(CultureInfo.InvariantCulture)], _warshipPositions[i]);
            var warship = StageManager.Instance.Spawn<VulcanWarship>(record.Template, Transform.Position + station, Transform.Rotation);
            warship.Init(record, level: 1);
            warship.RelativePos = station;
            _warships.Add(warship);
        }
    }

    public void ChangeWashipStance()
    {
        foreach (var warship in _warships)
            warship.IsHold = !warship.IsHold;
    }

    public override void OnDespawn()
    {
        _warships.Clear();
        base.OnDespawn();
    }
}
