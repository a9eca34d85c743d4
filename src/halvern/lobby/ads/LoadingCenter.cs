/*
 * Moves a count up and down between 0 and the interval, and shows its share as the fill of the
 * image.
 */
using System;

namespace Halvern.Ads;

using Engine;

/// <summary>Fills a ring and empties it again, each time the other way round.</summary>
public sealed class LoadingCenter : Component
{
    internal Image _centerImage = null!;
    internal float _LoadingInterval = 1.5f;

    private float _sign = 1;
    private float _loadingIntervalCount;

    protected override void OnEnabled() => _centerImage.Enabled = true;

    protected override void OnDisabled() => _centerImage.Enabled = false;

    protected override void OnFrame(float seconds)
    {
        _loadingIntervalCount += _sign * seconds;
        if (_loadingIntervalCount >= _LoadingInterval || _loadingIntervalCount <= 0)
        {
            _centerImage.Mode = _centerImage.Mode == ImageMode.FillClockwise ? ImageMode.FillCounterClockwise : ImageMode.FillClockwise;
            // Direction and sign turn together, so the ring empties from where it began to fill.
            _sign = -_sign;
            // Unclamped, 1.53 less a frame of 0.016 would still exceed 1.5 and turn again.
            _loadingIntervalCount = Math.Clamp(_loadingIntervalCount, 0, _LoadingInterval);
        }
        _centerImage.Fill = _loadingIntervalCount / _LoadingInterval;
    }
}
