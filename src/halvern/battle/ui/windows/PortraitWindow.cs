using System;
using System.Collections;

namespace Halvern.Battle.UI;

using Engine;
using Tarn;

/// <summary>
/// Announces a gift with its portrait: two guides blink, turn upright and slide apart, and the portrait flickers in
/// between them.
/// </summary>
public abstract class PortraitWindow : Component
{
    private const float GuideStart = 27;

    internal RewardWindow _rewardWindow = null!;
    internal Group _title = null!;
    internal Text _name = null!;

    /// <summary>Holds the name and what is said below it.</summary>
    internal Group _nameGroup = null!;

    /// <summary>Its material is that of <see cref="Effects.Glitch"/>, and its own.</summary>
    internal RawImage _portrait = null!;

    internal Rectangle _guideGroup = null!;
    internal Group _guideLeft = null!;
    internal Group _guideRight = null!;

    private float? _guideEnd;

    private protected bool IsPlaying { get; private set; }

    protected override void OnDisabled() => IsPlaying = false;

    private protected Promise<NoValue> Nothing => Promise.Resolve<NoValue>(this, default);

    /// <summary>Opens the frame; the promise is kept when the player has closed it.</summary>
    private protected Promise<NoValue> Play(string name, Action? closed = null)
    {
        IsPlaying = true;
        _guideEnd ??= _guideLeft.SceneObject.Rectangle.X;

        _name.Value = name;
        _title.Alpha = _nameGroup.Alpha = _portrait.Alpha = 0;
        _guideGroup.LocalAngles = new(0, 0, 90);
        ShowGuides(false);
        MoveGuides(GuideStart);
        return _rewardWindow.Show(OnShowFrameTask).Then(_ =>
        {
            closed?.Invoke();
            IsPlaying = false;
        });
    }

    private IEnumerator OnShowFrameTask()
    {
        var steps = new Reveal(_rewardWindow.IgnoreTimeScale);
        this.StartTask(steps.FadeIn(_title));
        yield return steps.Wait();
        this.StartTask(steps.FadeIn(_nameGroup));
        yield return steps.Wait();

        yield return steps.Blink(ShowGuides);
        yield return steps.To(share => _guideGroup.LocalAngles = new(0, 0, 90 * (1 - share)), easing: EasingFunctionType.ExpoInOut);
        yield return steps.To(share => MoveGuides(float.Lerp(GuideStart, _guideEnd!.Value, share)), easing: EasingFunctionType.ExpoInOut);

        yield return Glitch.Blink(_portrait, steps.IgnoreTimeScale);
        yield return steps.Wait();
    }

    private void ShowGuides(bool isShown) => _guideLeft.Alpha = _guideRight.Alpha = isShown ? 1 : 0;

    private void MoveGuides(float x)
    {
        _guideLeft.SceneObject.Rectangle.X = x;
        _guideRight.SceneObject.Rectangle.X = -x;
    }
}
