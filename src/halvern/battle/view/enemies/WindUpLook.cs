using System;

namespace Halvern.Battle.Looks;

using Halvern.Battle.Actors.Enemies;

/// <summary>Shows an enemy's wind-up in each frame, and its absence too. The template binds it to its own parts.</summary>
public sealed class WindUpLook(Action<WindUp> show) : EnemyLook
{
    /// <summary>Sounds from the start of each wind-up, and breaks off with it; empty for none.</summary>
    internal string _sound = "";

    private SoundHandle _soundHandle;
    private bool _wasRunning;

    public override void OnDespawn()
    {
        Sound(false);
        base.OnDespawn();
    }

    protected override void OnLateFrame(float seconds)
    {
        Sound(Enemy.WindUp.IsRunning);
        show(Enemy.WindUp);
    }

    private void Sound(bool isRunning)
    {
        if (isRunning == _wasRunning || _sound == "")
            return;

        _wasRunning = isRunning;
        if (isRunning)
            _soundHandle = SoundManager.Instance.Play(_sound, loop: false, Transform);
        else
            SoundManager.Instance.Stop(_soundHandle);
    }
}
