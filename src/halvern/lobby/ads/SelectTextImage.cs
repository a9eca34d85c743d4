/*
 * Hides the first image and shows the second each time the component is enabled, whatever they
 * showed before.
 */
namespace Halvern.Ads;

using Engine;

/// <summary>Shows the second of two captions.</summary>
public sealed class SelectTextImage : Component
{
    internal Image _rewardTextImage = null!;
    internal Image _timeRewardTextImage = null!;

    protected override void OnEnabled()
    {
        _rewardTextImage.Enabled = false;
        _timeRewardTextImage.Enabled = true;
    }
}
