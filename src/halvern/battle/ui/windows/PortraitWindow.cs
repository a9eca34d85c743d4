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
    private const float Duration = 0.3f;
    private const float Interval = 0.12f;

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
        var ignoreTimeScale = _rewardWindow.IgnoreTimeScale;
        this.StartTask(FrameTasks.To(alpha => _title.Alpha = alpha, Duration, ignoreTimeScale: ignoreTimeScale));
        yield return FrameTasks.Wait(Interval, ignoreTimeScale);
        this.StartTask(FrameTasks.To(alpha => _nameGroup.Alpha = alpha, Duration, ignoreTimeScale: ignoreTimeScale));
        yield return FrameTasks.Wait(Interval, ignoreTimeScale);

        yield return FrameTasks.Blink(ShowGuides, 0.03f, 4, ignoreTimeScale);
        yield return FrameTasks.To(
            angle => _guideGroup.LocalAngles = new(0, 0, angle), Duration, 90, 0, EasingFunctionType.ExpoInOut, ignoreTimeScale);
        yield return FrameTasks.To(MoveGuides, Duration, GuideStart, _guideEnd!.Value, EasingFunctionType.ExpoInOut, ignoreTimeScale);

        yield return Glitch.Blink(_portrait, ignoreTimeScale);
        yield return FrameTasks.Wait(Interval, ignoreTimeScale);
    }

    private void ShowGuides(bool isShown) => _guideLeft.Alpha = _guideRight.Alpha = isShown ? 1 : 0;

    private void MoveGuides(float x)
    {
        _guideLeft.SceneObject.Rectangle.X = x;
        _guideRight.SceneObject.Rectangle.X = -x;
    }
}
