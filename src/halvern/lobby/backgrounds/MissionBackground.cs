using System.Collections.Generic;
using System.IO;

namespace Halvern.LobbyNew;

using Engine;

/// <summary>Space with the place that a chapter leads to; another one fades in over it.</summary>
public sealed class MissionBackground : Background
{
    private const float FadeSeconds = 0.5f;

    /// <summary>The places by the names of their pictures; all but one are hidden.</summary>
    internal Dictionary<string, SpriteRenderer> _places = [];

    private string _shown = "";

    /// <summary>Lets the place of a chapter fade in, and the one before it out.</summary>
    /// <remarks>It bears the name of the chapter's thumbnail.</remarks>
    public void Show(ChapterData chapter) => _shown = Path.GetFileName(chapter.ActiveThumbnailPath);

    protected override void OnFrame(float seconds)
    {
        foreach (var (name, picture) in _places)
        {
            var change = seconds / FadeSeconds * (name == _shown ? 1 : -1);
            picture.Color = picture.Color.WithAlpha(Maths.Clamp01(picture.Color.A + change));
        }
    }
}
