/*
 * Steps through its sprites with a repeating timer and ends through the frame index alone. Once
 * _currentFrame reaches the number of frames, OnUpdate reports the end, and the base class calls
 * OnStop, which hides the picture and clears the timer.
 */
using System;

namespace Halvern.Battle.Effects;

using Engine;

/// <summary>Shows its frames one after the other, once.</summary>
public sealed class SpriteEffect : Effect
{
    /// <summary>Frames a second; with 0 the first one stays until a stop.</summary>
    internal float _frameRate = 24;
    internal Sprite[] _frames = [];

    private readonly Action _advanceFrame;
    private SpriteRenderer _spriteRenderer = null!;
    private TimerHandle _timer;
    private int _currentFrame;

    public SpriteEffect() => _advanceFrame = AdvanceFrame;

    protected override void OnCreated()
    {
        _spriteRenderer = Require<SpriteRenderer>();
        _spriteRenderer.Enabled = false;
    }

    protected override void OnPlay()
    {
        // Without frames, 0 >= 0 already holds in OnUpdate, so the effect ends at its next update.
        if (_frames.Length == 0)
            return;

        _currentFrame = 0;
        _spriteRenderer.Sprite = _frames[0];
        _spriteRenderer.Enabled = true;
        if (_frameRate > 0)
            TimerManager.Instance.SetRepeatTimer(ref _timer, _advanceFrame, 1 / _frameRate);
    }

    protected override bool OnUpdate() => _currentFrame >= _frames.Length;

    /// <summary>
    /// Moves the index past the last frame, so the next OnUpdate ends it, even at rate 0 where no
    /// timer runs.
    /// </summary>
    protected override void OnStopRequested() => _currentFrame = _frames.Length;

    protected override void OnStop()
    {
        _spriteRenderer.Enabled = false;
        TimerManager.Instance.ClearTimer(_timer);
    }

    private void AdvanceFrame()
    {
        if (++_currentFrame < _frames.Length)
            _spriteRenderer.Sprite = _frames[_currentFrame];
    }
}
