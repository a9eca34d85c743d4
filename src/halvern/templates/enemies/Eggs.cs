/*
 * Builds the Hatching object that a small enemy carries as a child of its hull. Both methods hand
 * the figure's root to a Hatching component, so the figure must be the one that the hull is made
 * from. Shell adds an egg, its cracks and a burst; Folded gives the component nothing but the
 * body.
 */
namespace Halvern.Templates;

using Engine;
using Halvern.Battle.Looks;

/// <summary>How the small enemies look while they are thrown out by a summoner.</summary>
internal static class Eggs
{
    /// <summary>A Creature's egg, which cracks and bursts; the figure stays hidden until then.</summary>
    public static SceneObject Shell(EnemyFigure figure)
    {
        var shape = GameResources.Require<Model>("Models/cre_egg");
        var cracks = new SceneObject("Cracks") { Components = [new ModelRenderer { Model = shape.Part("cracks") }] };
        // A child of the egg, so it moves and disappears with it.
        var trail = new SceneObject("Trail")
        {
            At = new(0, -8, 10),
            Scaled = new(4, 0.4f, 1),
            Components = [Lights.Of("Effects/wake", Palette.Creature)],
        };
        var egg = new SceneObject("Egg") { Components = [new ModelRenderer { Model = shape.Part("body") }], Children = [cracks, trail] };

        var burst = new ParticleSystem { PlaysAtOnce = false, Loops = false, Duration = 0 };
        var ring = new Ring { Radius = 40, Color = Palette.Creature.WithAlpha(0.7f) };
        var shards = new Shards { Reach = 48, Size = 10, Seconds = 0.4f, Color = Color.Hex("#8FDC2C"), StaysBehind = true };
        // The egg starts switched off, and Hatching holds the reference through which it can be
        // shown.
        egg.Active = false;
        // The burst is the egg's sibling, not its child, so hiding the egg leaves the ring and
        // shards visible.
        return new("Hatching")
        {
            At = new(0, 0, Depths.Enemies),
            Components = [new Hatching { _body = figure.Root, _egg = egg, _cracks = cracks, _burst = burst }],
            Children =
            [
                egg,
                new("Burst")
                {
                    At = new(0, 0, -20),
                    Components = [burst],
                    Children = [ring.Make(layer: 0, isLooping: false), shards.Make(layer: 1, isLooping: false)],
                },
            ],
        };
    }

    /// <summary>Flenarret have no egg: they leave the bay folded.</summary>
    public static SceneObject Folded(EnemyFigure figure) => new("Hatching") { Components = [new Hatching { _body = figure.Root }] };
}
