/*
 * Makes a part blink through FrameTasks.Blink with a count of 4, by default regardless of the time
 * scale; the overloads for a SceneObject and a Component merely wrap Active or Enabled in a
 * callback for the first.
 */
using System;
using System.Collections;

namespace Halvern.Battle.UI;

using Engine;

/// <summary>How parts of the HUD come on: they blink twice and stay.</summary>
internal static class Flicker
{
    public static IEnumerator In(Action<bool> show, bool ignoreTimeScale = true, float seconds = Reveal.Tick) =>
        FrameTasks.Blink(show, seconds, count: 4, ignoreTimeScale);

    public static IEnumerator In(SceneObject part, bool ignoreTimeScale = true, float seconds = Reveal.Tick) =>
        In(isShown => part.Active = isShown, ignoreTimeScale, seconds);

    public static IEnumerator In(Component part, bool ignoreTimeScale = true, float seconds = Reveal.Tick) =>
        In(isShown => part.Enabled = isShown, ignoreTimeScale, seconds);
}
