namespace Halvern.Battle.Looks;

using Engine;
using Halvern.Battle.effects;

/// <summary>Lets the image of an interface effect fade as it goes, so that its end isn't seen.</summary>
internal sealed class FadeWithProgress : Component
{
    private UIEffect _effect = null!;
    private Image _image = null!;
    private float _alpha;

    protected override void OnCreated()
    {
        (_effect, _image) = (Require<UIEffect>(), Require<Image>());
        _alpha = _image.Alpha;
    }

    protected override void OnEnabled() => _image.Alpha = _alpha;

    protected override void OnLateFrame(float seconds) => _image.Alpha = _alpha * (1 - _effect.Progress * _effect.Progress);
}
