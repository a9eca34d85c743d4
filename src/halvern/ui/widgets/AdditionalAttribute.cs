/*
 * Fades an icon and its sentence in together; each Show first stops the tasks still running, so
 * that two fades don't compete for the alphas.
 */
namespace Halvern.LobbyNew;

using Engine;

/// <summary>A sentence below the rows of an attribute panel.</summary>
public sealed class AdditionalAttribute : AttributeLine
{
    internal bool _ignoreTimeScale;
    internal Image _icon = null!;
    internal Text _text = null!;

    public void Set(string text) => _text.Value = text;

    public override void Show()
    {
        this.StopTasks();
        this.StartTask(new Reveal(_ignoreTimeScale).To(alpha => _icon.Alpha = _text.Alpha = alpha));
    }
}
