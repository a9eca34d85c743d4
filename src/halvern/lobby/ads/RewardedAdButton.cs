namespace Halvern.Ads;

using Engine;

/// <summary>The offer to multiply a battle's reward. The offer itself is never made; its pictures mark a reward that is multiplied.</summary>
public sealed class RewardedAdButton : Component
{
    internal Image[] _images = [];
    internal Button _button = null!;
    internal Image _centerImage = null!;
    internal Image[] _multipleRewardImage = [];

    public void HideButton()
    {
        foreach (var image in _images)
            image.Enabled = false;
        _centerImage.Enabled = false;
        _button.Enabled = false;
    }

    public void SetMultipleImages(bool isEnable)
    {
        foreach (var image in _multipleRewardImage)
            image.Enabled = isEnable;
    }

    protected override void OnCreated()
    {
        SetMultipleImages(false);
        HideButton();
    }
}
