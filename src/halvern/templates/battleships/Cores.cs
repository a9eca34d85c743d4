using Engine;

namespace Halvern.Templates;

using Halvern.Battle.Actors;

/// <summary>The Nautilus's core: it beats while it runs, and a discharge puts it out with all the hull's lights.</summary>
internal static class Cores
{
    private const float DarkGlow = 0.15f;

    /// <summary>Sets a core into a hull, and gives the passive that runs it.</summary>
    public static Nautilus FitInto(SceneObject hull)
    {
        var lights = hull.Require<ModelRenderer>();
        var beat = new Glow { Radius = 34, From = 0.5f, Color = Palette.Core.WithAlpha(0.5f), Every = 0.45f, Seconds = 0.9f, Fade = Fades.InAndOut }.MakeRunning();
        var fading = new Curve(new(0, 1), new(0.1f, DarkGlow), new(0.2f, 0.8f), new(0.4f, DarkGlow));
        var animator = new Animator(
            new AnimationState("Running", 0, _ => lights.Glow = 1) { Transitions = [new("IsDischarge", To: "Dark")] },
            new AnimationState("Dark", fading.Duration, time => lights.Glow = fading.Evaluate(time)) { Transitions = [new("IsDischarge", To: "Running", Value: false)] });

        new SceneObject("Core") { At = new(0, -12, -24), Components = [animator], Children = [beat] }.SetParent(hull, keepWorld: false);
        return new() { _coreEffect = beat.Require<ParticleSystem>(), _animator = animator };
    }
}
