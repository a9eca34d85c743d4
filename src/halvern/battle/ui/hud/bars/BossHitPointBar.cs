using System;

namespace Halvern.Battle.UI;

using Engine;
using Halvern.Battle.Actors;

/// <summary>A plain boss gauge: a picture, a name and one bar.</summary>
public sealed class BossHitPointBar : Component
{
    internal Text _name = null!;
    internal Image _thumbnail = null!;
    internal Image _hitPointBar = null!;

    private readonly TargetListeners _listeners;
    private Enemy? _boss;

    public BossHitPointBar() => _listeners = new()
    {
        HitPointChanged = msg => _hitPointBar.Fill = msg.CurrentNormalized,
        Died = _ => Forget(),
        Despawned = _ => Forget(),
    };

    /// <summary>Follows a boss instead of the last one; an empty path shows no picture.</summary>
    public void Set(Enemy boss, string name, string thumbnailPath)
    {
        ArgumentNullException.ThrowIfNull(boss);
        Forget();
        _name.Value = name;
        _thumbnail.Sprite = string.IsNullOrEmpty(thumbnailPath) ? null : GameResources.Require<Sprite>(thumbnailPath);
        _thumbnail.Alpha = _thumbnail.Sprite is null ? 0 : 1;
        _listeners.AddTo(boss, HitPointBarManager.TargetTraits.Nothing);
        _boss = boss;
    }

    private void Forget()
    {
        if (_boss is not null)
            _listeners.RemoveFrom(_boss);
        _boss = null;
    }
}
