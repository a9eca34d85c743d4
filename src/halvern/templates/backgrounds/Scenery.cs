using System.Linq;
using Engine;

namespace Halvern.Templates;

using Halvern.Battle;
using Halvern.Battle.Looks;
using Tarn;

/// <summary>The things that float below a battle, sunk so far into haze that nobody takes them for an enemy.</summary>
internal static class Scenery
{
    /// <summary>As far as a turned piece and its glows reach out of their cell.</summary>
    private const float Overhang = 260;

    private const float FieldDepth = 240;

    public static SceneObject NearField(Kit kit) => new("Near field")
    {
        At = new(0, 0, Depths.Scenery + 20),
        Components =
        [
            new NearBackground
            {
                _templates = Pieces([.. kit.Pieces, .. kit.OnlyNear], kit, haze: 0.58f, glow: 0.34f),
                _relativeSpeed = 0.55f,
                _cellSize = new(840),
                _depth = FieldDepth,
                _margin = Overhang,
                _scale = new(0.85f, 1.25f),
                _rotation = kit.Angles,
            },
        ],
    };

    public static SceneObject DeepField(Kit kit) => new("Deep field")
    {
        At = new(0, 0, Depths.Scenery + 20 + FieldDepth),
        Components =
        [
            new NearBackground
            {
                _templates = Pieces(kit.Pieces, kit, haze: 0.78f, glow: 0.17f),
                _relativeSpeed = 0.8f,
                _cellSize = new(540),
                _depth = FieldDepth,
                _margin = Overhang * 0.42f,
                _scale = new(0.36f, 0.52f),
                _rotation = kit.Angles,
            },
        ],
    };

    public static SceneObject OnSceneryLayer(SceneObject tree)
    {
        tree.SetLayerRecursively(BattleLayers.Scenery);
        return tree;
    }

    private static Template[] Pieces(string[] names, Kit kit, float haze, float glow)
    {
        var templates = names.Distinct().ToDictionary(name => name, name => Template.Variant(() => Piece(name, kit, haze, glow)));
        return [.. names.Select(name => templates[name])];
    }

    private static SceneObject Piece(string name, Kit kit, float haze, float glow)
    {
        var model = GameResources.Require<Model>($"Models/scenery_{name}");
        var lights = model.Glows
            .Select(light => Lights.Veil(2 * light.Radius, ((Color)light.Color).WithAlpha(glow), at: new(light.Position, model.Bounds.Min.Z - 1)))
            .ToArray();
        var piece = new SceneObject(name) { Components = [new ModelRenderer { Model = model, Haze = kit.Haze.WithAlpha(haze) }], Children = lights };
        if (kit.Breathes && lights.Length > 0)
            piece.Add(new Breathing { _lights = [.. lights.Select(light => light.Require<SpriteRenderer>())] });
        return OnSceneryLayer(piece);
    }

    /// <summary>What a place is furnished with.</summary>
    /// <param name="Haze">What its colours sink into.</param>
    /// <param name="Pieces">Models after "scenery_"; one that is named twice comes twice as often.</param>
    public sealed record Kit(Color Haze, string[] Pieces)
    {
        /// <summary>Pieces that would look like enemies if they were small.</summary>
        public string[] OnlyNear { get; init; } = [];

        /// <summary>How its pieces lie, in degrees counter-clockwise.</summary>
        public Range Angles { get; init; } = new(0, 360);

        public bool Breathes { get; init; } = true;
    }
}
