/*
 * Shows reward cards over the lobby's backdrop without loading a scene. Show and Special build a
 * card, AddScreen puts it on a screen canvas in the scene, and then the card's window component is
 * told to show itself. The methods return empty lists because their objects have already been
 * added.
 */
using System.Collections;
using System.Collections.Generic;
using Engine;
using Halvern;
using Halvern.Battle.UI;
using Halvern.Templates;

namespace Tests.Pictures;

/// <summary>The frame in which rewards are presented, with something in it.</summary>
internal static class RewardPictures
{
    [Picture("Rewards/Card", After = 2.5f, HasTexts = true)]
    private static IReadOnlyList<SceneObject> Card() => Show(Frames.Light.Holo, "RewardWindow_Unlock", "UnlockPortraits/Battleship_Nautilus");

    [Picture("Rewards/Stones", After = 2.5f, HasTexts = true)]
    private static IReadOnlyList<SceneObject> Stones() => Show(Frames.Light.Stone, "RewardWindow_SupplyDrop", "Rewards/supply");

    /// <summary>
    /// With no After the series begins at once: 24 frames, three steps apart at 60 a second, cover
    /// 1.15 seconds of the opening.
    /// </summary>
    [Picture("Rewards/Opening", Count = 24, Every = 0.05f, HasTexts = true)]
    private static IReadOnlyList<SceneObject> Opening() => Card();

    [Picture("Rewards/Special", After = 4, HasTexts = true)]
    private static IReadOnlyList<SceneObject> Special()
    {
        var card = RewardCards.Special();
        AddScreen(card);
        card.Require<SpecialRewardWindow>().Show(600, 6000);
        return [];
    }

    private static IReadOnlyList<SceneObject> Show(Frames.Light light, string title, string portrait)
    {
        // Starts invisible; only FadeIn, handed to the window below, raises the alpha.
        var content = new SceneObject("Content", Place.Fill(), new Group { Alpha = 0 })
        {
            Children =
            [
                Rewards.Heading(StringTable.GetText(title), light),
                Rewards.Guide(light, isRight: false),
                Rewards.Guide(light, isRight: true),
                new("Portrait", Place.Center(0, 108, 374, 340), new Image(portrait)),
            ],
        };
        var card = Rewards.Card(light, ignoresPause: false, content);
        AddScreen(card);
        // Passes a function, so the fade is created when the window calls for it and not before.
        card.Require<RewardWindow>().Show(() => FadeIn(content.Require<Group>()));
        return [];
    }

    private static void AddScreen(SceneObject card) =>
        new SceneObject("Screen", Place.Screen(), new Canvas()) { Children = [new("Space", Place.Fill(), new Image("Space/Lobby")), card] }.AddToScene();

    private static IEnumerator FadeIn(Group content)
    {
        yield return FrameTasks.To(alpha => content.Alpha = alpha, 0.2f);
    }
}
