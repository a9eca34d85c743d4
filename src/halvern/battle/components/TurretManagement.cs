/*
 * Installs, replaces and silences the turrets of a hull. _turrets runs parallel to _bases: the
 * same index means the same place, and null means an empty base. OnCreated sizes the array from
 * _bases, so these must be filled in before it runs. Both Install overloads end in the one that
 * takes TurretData, which calls Uninstall to free the base first; listeners therefore hear of the
 * old turret's removal before the new one's arrival.
 */
using System;
using System.Collections.Generic;
using System.Numerics;

namespace Halvern.Battle.ActorComponents;

using Engine;
using Halvern.Battle.Actors;
using Tarn.Collections;
using Tarn.Logging;

/// <summary>The turret bases of a hull, each with room for one turret.</summary>
public sealed class TurretManagement : ActorComponent
{
    public readonly IMessageRouter<TurretInstalled> OnTurretInstalled = new MessageRouter<TurretInstalled>();
    public readonly IMessageRouter<TurretUninstalled> OnTurretUninstalled = new MessageRouter<TurretUninstalled>();

    internal Transform[] _bases = [];

    private Turret?[] _turrets = [];
    /// <summary>
    /// Remembered because a turret installed during the silence has to be silenced as well.
    /// </summary>
    private bool _isSilenced;
    private ILogger _logger = null!;

    /// <summary>What stands on each base; none on an empty one.</summary>
    public IReadOnlyList<Turret?> Turrets { get; private set; } = null!;

    /// <summary>That of an actor whose record names turrets.</summary>
    public static TurretManagement Of(Actor actor, string uniqueId, string paramName) => actor.Find<TurretManagement>()
        ?? throw new ArgumentException(
            $"데이터가 TurretIds 값을 가지고 있지만 액터가 TurretManagement 컴포넌트를 가지고 있지 않습니다.(UniqueID: {uniqueId})", paramName);

    /// <summary>
    /// A missing record throws here, before anything is spawned or removed.
    /// </summary>
    public Turret Install(int baseIndex, string turretId, int level) => Install(
        baseIndex,
        TurretTable.Instance.GetTurretData(turretId, level)
            ?? throw new KeyNotFoundException($"uniqueId: {turretId}, level: {level}과 일치하는 Turret 테이블 레코드가 없습니다."));

    /// <summary>Puts a new turret in the place of whatever stood on the base.</summary>
    public Turret Install(int baseIndex, TurretData turretData)
    {
        ArgumentNullException.ThrowIfNull(turretData);
        // Read first, so that a bad index throws before a turret is spawned.
        var turretBase = _bases[baseIndex];
        var turret = StageManager.Instance.Spawn<Turret>(turretData.TemplatePath);
        turret.Init(turretData, Owner);

        // The old turret goes only once the new one has been spawned and initialised; if either
        // step throws, the base keeps what it had.
        Uninstall(baseIndex);
        turret.SceneObject.SetParent(turretBase.SceneObject, keepWorld: false);
        // A local scale of 1 lets the turret take on the scale of its base.
        turret.Transform.LocalScale = Vector3.One;
        _turrets[baseIndex] = turret;
        if (_isSilenced)
            turret.TurretProjectileLauncher.DisableFire(0);
        if (_logger.IsEnabled(LogLevel.Debug))
            _logger.Debug($"{baseIndex}번 포탑 베이스에 레벨 {turretData.UpgradeValue} {turretData.UniqueId} 설치.");
        OnTurretInstalled.Route(new(this, baseIndex, turret));
        return turret;
    }

    public void Uninstall(int baseIndex)
    {
        if (_turrets[baseIndex] is not { } turret)
            return;

        // The slot is emptied before the message goes out, and the despawn comes last: listeners
        // find the base free but can still use the turret they are handed.
        _turrets[baseIndex] = null;
        if (_logger.IsEnabled(LogLevel.Debug))
            _logger.Debug($"{baseIndex}번 포탑 베이스에서 레벨 {turret.Data.UpgradeValue} {turret.Data.UniqueId} 제거.");
        OnTurretUninstalled.Route(new(this, baseIndex, turret));
        StageManager.Instance.DespawnImmediate(turret);
    }

    /// <summary>Silences all turrets until further notice, those installed meanwhile too, or lets those fire again that aren't locked.</summary>
    public void SetFireEnabled(bool isEnabled)
    {
        _isSilenced = !isEnabled;
        foreach (var turret in _turrets)
        {
            if (isEnabled)
                turret?.TurretProjectileLauncher.EnableFire();
            else
                turret?.TurretProjectileLauncher.DisableFire(0);
        }
    }

    /// <summary>
    /// Sends no TurretUninstalled, unlike Uninstall. The array is cleared, not replaced, so it
    /// keeps its length, and the silence is lifted so that it doesn't carry over to turrets
    /// installed later.
    /// </summary>
    public override void OnDespawn()
    {
        foreach (var turret in _turrets)
            StageManager.Instance.DespawnImmediate(turret);
        Array.Clear(_turrets);
        _isSilenced = false;
        base.OnDespawn();
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        _logger = LogManager.Instance.GetLogger(GetType());
        _turrets = new Turret?[_bases.Length];
        // Built once from this array, so the other methods change its elements and never put a new
        // array in its place.
        Turrets = new ReadOnlyList<Turret?>(_turrets);
    }

    public readonly record struct TurretInstalled(TurretManagement Sender, int BaseIndex, Turret Turret) : IMessage;

    /// <summary>The turret still lives while this is heard.</summary>
    public readonly record struct TurretUninstalled(TurretManagement Sender, int BaseIndex, Turret Turret) : IMessage;
}
