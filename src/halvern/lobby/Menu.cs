using System.Collections;

namespace Halvern.LobbyNew;

using Engine;
using Tarn;

/// <summary>
/// A screen of the lobby. It is set up once; from then on the lobby manager opens it, lets it make its entrance a moment
/// later, and leaves it again.
/// </summary>
public abstract class Menu : Component
{
    public abstract void Init();

    /// <summary>Opens the menu, with what lies behind it. Menus of the same class share that.</summary>
    public virtual void OnActive()
    {
        var background = BackgroundManager.Instance;
        background.Load("LobbyBackgrounds/" + BackgroundPath);
        background.ScanLineStrength = 0.5f;
        background.ScanLineScrollTileAmount = 60;
        background.VignetteIntensity = 0.3f;
    }

    /// <summary>Leaves the menu; whatever still moves in it stops.</summary>
    public virtual void OnDeactive()
    {
        this.StopTasks();
        BackgroundManager.Instance.Unload();
    }

    /// <summary>Starts the entrance.</summary>
    public abstract void Show();

    /// <summary>The name of the background below "LobbyBackgrounds/".</summary>
    public virtual string BackgroundPath => GetType().Name;

    protected static PlayerManager Player => PlayerManager.Instance;

    protected static Reveal Steps => Reveal.OnGameTime;

    /// <summary>A frame task that takes most of the blur out of the background.</summary>
    protected static IEnumerator FocusBackground((float From, float To) inner, (float From, float To) outer) => FrameTasks.To(
        share =>
        {
            BackgroundManager.Instance.InnerBlurIntensity = Maths.Lerp(inner.From, inner.To, share);
            BackgroundManager.Instance.OuterBlurIntensity = Maths.Lerp(outer.From, outer.To, share);
        },
        Reveal.Duration, EasingFunctionType.BackIn);

    protected static void LeaveFor(SceneType battle) => Departure.FadeOut(clicks: false).Done(_ => SceneChanger.Load(battle));
}
