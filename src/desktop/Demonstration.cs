using System.Collections.Generic;
using System.Linq;
using Engine;

namespace Desktop;

/// <summary>Shows what the engine can do until the game's own first scene stands.</summary>
internal static class Demonstration
{
    private static readonly TextStyle Title = new(52) { IsBold = true, Spacing = 6 };
    private static readonly TextStyle Body = new(24) { Spacing = 0.3f };

    [Scene("Demonstration")]
    private static IReadOnlyList<SceneObject> Scene() =>
    [
        new("Camera")
        {
            Tag = Camera.MainTag,
            At = new(0, 250, -380),
            Turned = new(33, 0, 0),
            Components = [new Camera { Background = Color.Hex("#04080F"), IsPerspective = true, FieldOfView = 31 }],
        },
        Stars(),
        Ship(),
        Texts(),
    ];

    private static SceneObject Stars() => new("Stars")
    {
        At = new(0, 0, 900),
        Components =
        [
            new ParticleSystem
            {
                Sprite = Resources.Load<Sprite>("Effects/spark"),
                Radius = 900, Rate = 30, StartLifetime = 6, StartSize = 4, SizeSpread = 0.6f,
                ColorOverLife = new((0, Color.Clear), (0.3f, Color.White), (1, Color.Clear)),
            },
        ],
    };

    private static SceneObject Ship() => new("Ship")
    {
        Components = [new Turning()],
        Children =
        [
            new("Hull")
            {
                Turned = new(90, 0, 0),
                Components = [new ModelRenderer { Model = Resources.Load<Model>("Models/hull_standard") }],
                Children = [.. new[] { (0f, -78f), (25.5f, -82f), (-25.5f, -82f) }.Select(place => Flame(place.Item1, place.Item2))],
            },
        ],
    };

    private static SceneObject Flame(float x, float y) => new("Flame")
    {
        At = new(x, y, 0),
        Turned = new(0, 0, 180),
        Components =
        [
            new ParticleSystem
            {
                Sprite = Resources.Load<Sprite>("Effects/glow"),
                Rate = 90, StartLifetime = 0.45f, LifetimeSpread = 0.3f, StartSpeed = 130, SpeedSpread = 0.1f, Cone = 6,
                StartSize = 16, SizeOverLife = Curve.Linear(0, 1, 1, 0.1f),
                Color = Color.Hex("#58B4FF"),
            },
        ],
    };

    private static SceneObject Texts() => new("Canvas", Place.Screen(), new Canvas(10))
    {
        Children =
        [
            new("Title", Place.TopLeft(48, 40, 900, 64), new Text("NIMBREL", Title) { Align = Anchor.Left, Color = Color.Hex("#EAF6FB") }),
            new("English", Place.TopLeft(48, 112, 900, 32), new Text("The engine runs.", Body) { Align = Anchor.Left, Color = Color.Hex("#9FB8C8") }),
            new("Korean", Place.TopLeft(48, 148, 900, 32), new Text("엔진이 작동합니다.", Body) { Align = Anchor.Left, Color = Color.Hex("#9FB8C8") }),
        ],
    };

    private sealed class Turning : Component
    {
        protected override void OnFrame(float seconds) => Transform.Turn(new(0, 20 * seconds, 0));
    }
}
