using System;
using System.Numerics;

namespace Halvern.Battle.Looks;

using Engine;

/// <summary>What one of a boss's later phases adds to the one before.</summary>
/// <param name="Sound">Heard as the change to it begins.</param>
/// <param name="PulseSeconds">From one beat of the boss's pulse to the next.</param>
/// <param name="Lights">Parts that show from then on.</param>
public sealed record Act(string Sound, float PulseSeconds, params SceneObject[] Lights);

/// <summary>Lets a boss's phase be seen and heard: each begins with a call, lights more of the boss and quickens its pulse.</summary>
/// <param name="phase">Asked in each frame; from 1.</param>
/// <param name="pulse">The sound of one beat.</param>
/// <param name="acts">From the second phase on.</param>
public sealed class PhaseLook(Func<int> phase, string pulse, params Act[] acts) : EnemyLook
{
    private SoundManager _sounds = null!;
    private SoundHandle _call;
    private int _shown;
    private float _sinceBeat;

    public override void OnSpawn()
    {
        base.OnSpawn();
        Show(1);
    }

    public override void OnDespawn()
    {
        _sounds.Stop(_call);
        base.OnDespawn();
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        _sounds = SoundManager.Instance;
    }

    protected override void OnLateFrame(float seconds)
    {
        if (Enemy.GetHealth.IsDead)
            _sounds.Stop(_call);
        else if (phase() > 1)
            Play(acts[phase() - 2], seconds);
    }

    private void Play(Act act, float seconds)
    {
        if (phase() != _shown)
        {
            Show(phase());
            _sounds.Stop(_call);
            _call = _sounds.Play(act.Sound, loop: false, Transform);
        }

        _sinceBeat += seconds;
        if (_sinceBeat < act.PulseSeconds)
            return;
        _sinceBeat = 0;
        _sounds.Play(pulse, Transform.Position.AsVector2());
    }

    private void Show(int shown)
    {
        (_shown, _sinceBeat) = (shown, 0);
        for (var i = 0; i < acts.Length; i++)
        {
            foreach (var light in acts[i].Lights)
                light.Active = i + 2 <= shown;
        }
    }
}
