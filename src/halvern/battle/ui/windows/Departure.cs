namespace Halvern.Battle.UI;

using Tarn;

/// <summary>How every button leaves a battle.</summary>
internal static class Departure
{
    /// <summary>Clicks, and fades music and screen; the promise is kept when the screen is covered.</summary>
    public static Promise<NoValue> FadeOut()
    {
        var screen = FadeScreen.Instance;
        if (screen.IsFading)
            return Promise.Resolve<NoValue>(screen, default);

        UISoundManager.Instance.Play(UISounds.Click);
        MusicManager.Instance.Stop(FadeScreen.Duration);
        return screen.FadeOut();
    }
}
