using System;
using System.Collections.Generic;
using System.Numerics;

namespace Halvern.Battle.Looks;

using Engine;
using Tarn;
using Tarn.ExtensionMethods;

/// <summary>Shows the white shapes of the dead for a moment: they themselves are back in their pools before the frame is drawn.</summary>
public sealed class Afterimages : ComponentSingleton<Afterimages>
{
    private const float Seconds = 0.04f;

    private readonly List<(ModelRenderer Image, float Until)> _shown = [];
    private readonly Stack<ModelRenderer> _free = [];

    public override bool IsGlobal => false;

    /// <summary>Copies those of some models that are seen, as they stand now, enlarged about a centre.</summary>
    public void Leave(ReadOnlySpan<ModelRenderer> models, Vector3 center, float swell)
    {
        foreach (var model in models)
        {
            if (model is not { Enabled: true, SceneObject.ActiveInScene: true, Material.Color.A: > 0 })
                continue;

            var image = _free.TryPop(out var free) ? free : Make();
            var place = model.Transform.Position;
            image.Transform.Position = Vector3.Lerp(center, place, swell) with { Z = place.Z };
            image.Transform.Rotation = model.Transform.Rotation;
            image.Transform.LocalScale = model.Transform.Scale * swell;
            (image.Model, image.Stroke, image.Enabled) = (model.Model, model.Stroke, true);
            _shown.Add((image, Clock.Now + Seconds));
        }
    }

    protected override void OnLateFrame(float seconds)
    {
        for (var i = _shown.Count - 1; i >= 0; i--)
        {
            var (image, until) = _shown[i];
            if (Clock.Now < until)
                continue;
            image.Enabled = false;
            _free.Push(image);
            _shown.RemoveAtSwap(i);
        }
    }

    private ModelRenderer Make() =>
        new SceneObject("Afterimage") { Components = [new ModelRenderer { Flash = 1 }] }.AddToScene(SceneObject).Require<ModelRenderer>();
}
