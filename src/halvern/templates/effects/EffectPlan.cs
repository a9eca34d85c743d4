using System.Linq;
using Engine;

namespace Halvern.Templates;

using Halvern.Battle.Effects;

/// <summary>
/// The template of an effect, made of parts. Whoever plays it gives it its place and depth; its row in the effect table
/// gives it its sound.
/// </summary>
internal abstract record EffectPlan(string Name, bool Loops)
{
    /// <summary>Each lies above the one before.</summary>
    public required EffectPart[] Parts { get; init; }

    /// <summary>Whatever else stands on its root.</summary>
    public Component[] Components { get; init; } = [];

    public SceneObject[] Children { get; init; } = [];

    public static implicit operator SceneObject(EffectPlan plan) => new(plan.Name)
    {
        // The root's system shows nothing: it starts and stops those below.
        Components = [new ParticleEffect(), new ParticleSystem { PlaysAtOnce = false, Loops = plan.Loops, Duration = 0 }, .. plan.Components],
        Children = [.. plan.Parts.Select((part, place) => part.Make(plan.LayerOf(place), plan.Loops)), .. plan.Children],
    };

    /// <summary>Lights add up in any order, so neighbours among them share a layer: there they are drawn in fewer batches.</summary>
    private int LayerOf(int place) => Enumerable.Range(1, place).Count(i => Parts[i - 1].IsSolid || Parts[i].IsSolid);
}

/// <summary>An effect that ends by itself, with the last of its parts.</summary>
internal sealed record OneShot(string Name) : EffectPlan(Name, Loops: false);

/// <summary>An effect that goes on until it is stopped, and then runs out.</summary>
internal sealed record Looping(string Name) : EffectPlan(Name, Loops: true);
