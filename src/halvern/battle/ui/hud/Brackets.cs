using System;
using System.Collections;

namespace Halvern.Battle.UI;

using Engine;
using Tarn;

/// <summary>The brackets around the stones and the core energy.</summary>
internal static class Brackets
{
    private const float Closed = 25;
    private const float Ajar = 50;
    private const float AjarSeconds = 0.2f;

    /// <summary>Lets them appear near the middle and glide apart, each to where its template put it.</summary>
    public static IEnumerator Open(params Image[] brackets)
    {
        var rests = Array.ConvertAll(brackets, bracket => bracket.Transform.LocalPosition.X);
        foreach (var bracket in brackets)
            bracket.SceneObject.Active = true;

        yield return Move(AjarSeconds, (bracket, rest, t) =>
        {
            bracket.Alpha = t;
            bracket.Transform.SetLocalPositionX(Maths.Sign(rest) * float.Lerp(Closed, Ajar, t));
        });
        yield return Move(Reveal.Duration, (bracket, rest, t) => bracket.Transform.SetLocalPositionX(float.Lerp(Maths.Sign(rest) * Ajar, rest, t)));

        IEnumerator Move(float seconds, Action<Image, float, float> place) => Reveal.OnRealTime.To(t =>
        {
            for (var i = 0; i < brackets.Length; i++)
                place(brackets[i], rests[i], t);
        }, seconds, EasingFunctionType.ExpoInOut);
    }
}
