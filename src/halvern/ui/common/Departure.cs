namespace Halvern;

using Tarn;

/// <summary>How every button leaves a battle or the lobby.</summary>
internal static class Departure
{
    /// <summary>Fades music and screen; the promise is kept when the screen is covered.</summary>
    /// <param name="clicks">False for a button that has a sound of its own.</param>
    public static Promise<NoValue> FadeOut(bool clicks = true)
    {
        var screen = FadeScreen.Instance;
        if (screen.IsFading)
            return Promise.Resolve<NoValue>(screen, default);

        if (clicks)
            UISoundManager.Instance.Play(UISounds.Click);
        MusicManager.Instance.Stop(FadeScreen.Duration);
        return screen.FadeOut();
    }
}
