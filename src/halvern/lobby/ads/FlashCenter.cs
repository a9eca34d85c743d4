/*
 * Adds up frame times and toggles the image whenever they reach the interval.
 */
namespace Halvern.Ads;

using Engine;

/// <summary>Lets a picture blink.</summary>
public sealed class FlashCenter : Component
{
    internal Image _centerImage = null!;
    internal float _flashInterval = 0.5f;

    private float _flashIntervalCount;

    protected override void OnDisabled() => _centerImage.Enabled = false;

    protected override void OnFrame(float seconds)
    {
        _flashIntervalCount += seconds;
        if (_flashIntervalCount < _flashInterval)
            return;
        // The excess is dropped: 0.52 restarts at 0, not 0.02, so a long frame toggles once.
        _flashIntervalCount = 0;
        _centerImage.Enabled = !_centerImage.Enabled;
    }
}
