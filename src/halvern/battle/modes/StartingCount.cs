/*
 * Counts a battle in by showing one picture per second, each scaled and faded along two curves and
 * opening with a sound. OnCreated hides the pictures, Play queues them as one sequence, and at its
 * end a launch sound plays and the object switches itself off.
 */
namespace Halvern.Battle.StageControllers;

using Engine;

/// <summary>The 3, 2, 1 before a battle, on the game's clock.</summary>
public sealed class StartingCount : Component
{
    /// <summary>One for each second, in the order in which they show.</summary>
    internal Image[] _startingCountImgs = [];

    internal Curve _startingCountScaleCurve = Curve.EaseInOut(0, 2, 1, 1);
    internal Curve _startingCountAlphaCurve = Curve.EaseInOut(0, 1, 1, 1);

    public float Seconds => _startingCountImgs.Length;

    public void Play()
    {
        var count = new Sequence(SceneObject);
        foreach (var image in _startingCountImgs)
        {
            count.Append(this.Animate(static () => 0, share => Show(image, share), 1, seconds: 1).Eased(Ease.Linear))
                .Call(() => image.Alpha = 0);
        }
        count.Eased(Ease.Linear).WhenDone(() =>
        {
            UISoundManager.Instance.Play(UISounds.Launch);
            SceneObject.Active = false;
        });
    }

    protected override void OnCreated()
    {
        foreach (var image in _startingCountImgs)
            image.Alpha = 0;
    }

    private void Show(Image image, float share)
    {
        var alpha = _startingCountAlphaCurve.Evaluate(share);
        // An image's alpha is 0 until its first visible step, so its sound plays once as it
        // appears; an alpha curve that fell to 0 and rose again would sound it twice.
        if (image.Alpha <= 0 && alpha > 0)
            UISoundManager.Instance.Play(UISounds.CountDown);
        var scale = _startingCountScaleCurve.Evaluate(share);
        (image.Transform.LocalScale, image.Alpha) = (new(scale, scale, 1), alpha);
    }
}
