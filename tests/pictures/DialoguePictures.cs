/*
 * Sets the dialogue box up for three pictures: a line still being typed, a portrait with noise and
 * a gray one. Say shows a single record in the box and returns the lobby as the background.
 */
using System.Collections.Generic;
using Engine;
using Halvern;
using Halvern.Templates;
using Lines = Tarn.Collections.ReadOnlyList<Halvern.DialogueRecord>;

namespace Tests.Pictures;

/// <summary>People who talk.</summary>
internal static class DialoguePictures
{
    [Picture("Dialogue/Typing", After = 1.6f, HasTexts = true)]
    private static IReadOnlyList<SceneObject> Typing() => Say("James", "James", "Mission_1_Start_1", DialogueRecord.PortraitEffect.None);

    /// <summary>
    /// Twelve shots 0.035 s apart, from 0.2 s to 0.585 s, follow the noise as it changes.
    /// </summary>
    [Picture("Dialogue/Noise", After = 0.2f, Count = 12, Every = 0.035f, HasTexts = true)]
    private static IReadOnlyList<SceneObject> Noise() => Say("Fred", "Fred", "Mission_1_End_1", DialogueRecord.PortraitEffect.Noise);

    [Picture("Dialogue/Gray", After = 4, HasTexts = true)]
    private static IReadOnlyList<SceneObject> Gray() => Say("Marion", "Marion", "Mission_1_Start_2", DialogueRecord.PortraitEffect.Gray);

    private static IReadOnlyList<SceneObject> Say(string who, string portrait, string text, DialogueRecord.PortraitEffect effect)
    {
        // The box joins the scene here, so it isn't part of the returned list.
        var box = Conversations.Box().AddToScene();
        box.Active = true;
        DialogueRecord[] lines = [new($"Rank_{who}", $"Speaker_{who}", $"DialoguePortraits/{portrait}", text, "", DialogueRecord.SoundPlayPosition.NoSound, effect)];
        box.Require<DialoguePlayer>().Show(new Lines(lines), null);
        return LobbyPictures.HomeWith("Standard_03");
    }
}
