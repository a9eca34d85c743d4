using System.Collections.Generic;
using Engine;

namespace Desktop;

/// <summary>Shows what the engine can do until the game's own first scene stands.</summary>
internal static class Demonstration
{
    private static readonly Color Quiet = Color.Hex("#9FB8C8");
    private static readonly Color Ink = Color.Hex("#04131F");

    [Scene("Demonstration")]
    private static IReadOnlyList<SceneObject> Scene()
    {
        var boosters = new Boosters();
        return
        [
            new("Sky", Place.Screen(), new Canvas(-1)) { Children = [new("Clouds", Place.Fill(), new Image("Space/Lobby"))] },
            new("Camera")
            {
                Tag = Camera.MainTag,
                At = new(0, 250, -380),
                Turned = new(33, 0, 0),
                Components = [new Camera { IsPerspective = true, FieldOfView = 31 }],
            },
            new("Ship")
            {
                Turned = new(90, 0, 0),
                Components = [new ModelRenderer { Model = Resources.Load<Model>("Models/hull_standard_3") }, new Turning(), boosters],
                Children = [Flame(0, -78), Flame(25.5f, -82), Flame(-25.5f, -82)],
            },
            new("Texts", Place.Screen(), new Canvas(1))
            {
                Children =
                [
                    new("Title", Place.TopLeft(48, 40, 900, 64), new Text("NIMBREL", new TextStyle(52) { IsBold = true, Spacing = 6 }) { Align = Anchor.Left }),
                    new("English", Place.TopLeft(48, 112, 900, 32), new Text("The engine runs.", 24) { Align = Anchor.Left, Color = Quiet }),
                    new("Korean", Place.TopLeft(48, 148, 900, 32), new Text("엔진이 작동합니다.", 24) { Align = Anchor.Left, Color = Quiet }),
                    new("Boost", Place.BottomRight(48, 48, 420, 120), new Image("frames/primary-18"), new Button(boosters.Switch))
                    {
                        Children = [new("Label", Place.Fill(), new Text("BOOST", new TextStyle(32) { IsBold = true, Spacing = 3 }) { Color = Ink })],
                    },
                ],
            },
        ];
    }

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

    private sealed class Turning : Component
    {
        protected override void OnFrame(float seconds) => Transform.Turn(new(0, 0, 20 * seconds));
    }

    private sealed class Boosters : Component
    {
        private bool _isBoosting;

        public void Switch()
        {
            _isBoosting = !_isBoosting;
            foreach (var flame in SceneObject.FindAll<ParticleSystem>())
                flame.StartSpeed *= _isBoosting ? 2 : 0.5f;
        }
    }
}
