using System;

namespace Halvern.Battle.Effects;

using Engine;

/// <summary>A band behind its binder. It never ends by itself; after a stop it runs out.</summary>
public sealed class TrailEffect : Effect
{
    private readonly Action _finish;
    private Trail _trailRenderer = null!;
    private TimerHandle _timer;
    private bool _isPlaying;

    public TrailEffect() => _finish = () => _isPlaying = false;

    protected override void OnCreated()
    {
        _trailRenderer = Require<Trail>();
        _trailRenderer.Enabled = false;
    }

    protected override void OnPlay()
    {
        // It may have been running out.
        TimerManager.Instance.ClearTimer(_timer);
        _trailRenderer.Enabled = true;
        _trailRenderer.Clear();
        _isPlaying = true;
    }

    protected override bool OnUpdate() => !_isPlaying;

    protected override void OnStopRequested() => TimerManager.Instance.SetTimer(ref _timer, _finish, _trailRenderer.Lifetime);

    protected override void OnStop()
    {
        _trailRenderer.Enabled = false;
        TimerManager.Instance.ClearTimer(_timer);
    }
}
