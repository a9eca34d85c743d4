/*
 * Checks the model viewers and the home ship's turntable in small scenes, frame by frame. Viewer
 * builds one stage with a pivot and a camera and hands it to a new viewer; Start then hangs both
 * viewers, still switched off, under a canvas and adds the manager that knows them. From there a
 * test switches viewers on, loads models into the pivot, drags, and lets frames pass with Tick.
 * One test takes the lobby's ship stage instead and projects the vertices of each battleship into
 * the picture.
 */
using System;
using System.IO;
using System.Linq;
using System.Numerics;
using Engine;
using Halvern.LobbyNew;
using Halvern.Templates;
using Xunit;

namespace Tests;

public sealed class ModelViewerTests : EngineTest
{
    /// <summary>
    /// Field initialisers run before the base constructor, so Viewer must not count on anything
    /// that EngineTest sets up there. xUnit makes a new instance for each test, which gives each
    /// its own pair.
    /// </summary>
    private readonly ModelViewer[] _viewers = [Viewer(), Viewer()];

    private ModelViewer First => _viewers[0];

    /// <summary>
    /// The three angles differ so that the drag test can tell the axes apart and see that the last
    /// one, 30, is left alone.
    /// </summary>
    [Template("TestModels/Crate")]
    private static SceneObject Crate() => new("Crate") { Turned = new(10, 20, 30) };

    [Fact]
    public void The_viewer_that_was_switched_on_last_has_the_texture_and_the_only_running_stage()
    {
        Start();
        First.SceneObject.Active = true;
        _viewers[1].SceneObject.Active = true;

        Assert.Equal([false, true], _viewers.Select(viewer => viewer.Stage.SceneObject.Active));
        Assert.Equal([false, true], _viewers.Select(viewer => viewer.Image.Texture is not null));
        // Start places each viewer at 400 by 200, hence 2.
        Assert.Equal(2, _viewers[1].Stage._camera.Aspect);

        // The first viewer has already lost its turn, so switching it off must not stop the stage
        // of the second.
        First.SceneObject.Active = false;
        Assert.True(_viewers[1].Stage.SceneObject.Active);
        _viewers[1].SceneObject.Active = false;
        Assert.False(_viewers[1].Stage.SceneObject.Active);
        Assert.Null(_viewers[1].Stage._camera.Target);
    }

    [Fact]
    public void A_drag_turns_the_model_smoothly_and_a_tilt_stays_within_its_limits()
    {
        Start();
        First._verticalRotation = true;
        First.SceneObject.Active = true;
        // No model is loaded yet, so this drag must neither fail nor count later: with it the
        // final yaw would be 20 - 550 = -530, which is -170 and not -120.
        First.OnDrag(new() { Delta = new(50, 0) });
        First.Load("TestModels/Crate");
        var model = First.Stage.Pivot.Children.Single();

        for (var i = 0; i < 5; i++)
            First.OnDrag(new() { Delta = new(100, -40) });
        Tick(6);
        // The range leaves out both the start, 20, and the end, -120: the model has begun to turn
        // but has not jumped.
        Assert.InRange(model.Transform.LocalAngles.Y, -100, 19);
        Tick(600);
        // At one degree a unit the yaw ends at 20 - 5 * 100 = -480, the same as -120. The tilt
        // would reach 10 + 5 * 40 = 210 and is held at 90.
        Assert.Equal([90, -120, 30], [MathF.Round(model.Transform.LocalAngles.X), MathF.Round(model.Transform.LocalAngles.Y), model.Transform.LocalAngles.Z]);
    }

    [Fact]
    public void A_missing_model_leaves_the_viewer_empty()
    {
        Start();
        First.SceneObject.Active = true;
        First.Load("TestModels/Crate");

        // An empty path is refused before anything changes, while a path without a file first
        // clears the old model and its path.
        Assert.Throws<ArgumentException>("modelPath", () => First.Load(""));
        Assert.Equal("TestModels/Crate", First.ModelPath);
        Assert.Equal("TestModels/None 파일을 찾을 수 없습니다.", Assert.Throws<FileNotFoundException>(() => First.Load("TestModels/None")).Message);
        Assert.Equal("", First.ModelPath);
        Assert.Empty(First.Stage.Pivot.Children);
    }

    [Fact]
    public void Every_battleship_fills_its_stage_and_stays_on_it_however_it_is_turned()
    {
        var stage = LobbyStages.ShipViewer().Require<ModelViewerStage>();
        var viewer = UpgradeStages.Viewer(stage.SceneObject);
        var picture = viewer.SceneObject.Rectangle.Size;
        stage._camera.Aspect = picture.X / picture.Y;
        foreach (var path in from ship in Hulls.Battleships from tier in Enumerable.Range(1, Hulls.Tiers) select $"BattleshipModels/{ship}_0{tier}")
        {
            viewer.Load(path);
            var model = stage.Pivot.Children[^1];
            // The bounds start inside out, so that the first point in the picture replaces both.
            // They then grow over all 24 angles and all parts.
            var (min, max) = (picture, Vector2.Zero);
            for (var angle = 0; angle < 360; angle += 15)
            {
                model.Transform.LocalAngles = new(0, angle, 0);
                foreach (var part in model.FindAll<ModelRenderer>())
                {
                    foreach (var corner in part.Model!.Content.Positions)
                    {
                        var point = stage._camera.ToViewport(Vector3.Transform(corner, part.Transform.ToWorld)).AsVector2() * picture;
                        (min, max) = (Vector2.Min(min, point), Vector2.Max(max, point));
                    }
                }
            }

            // The stage is 716 wide and begins 142 from the left; the lower 72 are for the sign that it can be turned.
            Assert.True(min.X > 142 && max.X < 142 + 716 && min.Y > 72 && max.Y < picture.Y, $"{path} leaves its stage: {min} to {max}");
            Assert.True(max.X - min.X > 0.8f * 716, $"{path} is small: {min} to {max}");
        }
    }

    [Fact]
    public void The_home_ship_turns_under_the_hand_and_drifts_back()
    {
        var turntable = new Turntable();
        new SceneObject("Turntable") { Turned = new(0, 122, 0), Components = [turntable] }.AddToScene();

        turntable.Drag(1200);
        // The hand's turn has to show first, far from the resting angle of 122; only the longer
        // wait brings the ship back.
        Tick(120);
        Assert.InRange(turntable.Transform.LocalAngles.Y, 0, 10);
        Tick(1200);
        Assert.Equal(122, Maths.WrapAngle(turntable.Transform.LocalAngles.Y), 0.5f);
    }

    private static ModelViewer Viewer()
    {
        var pivot = new SceneObject("Pivot");
        var camera = new Camera();
        var stage = new ModelViewerStage { _pivot = pivot, _camera = camera };
        new SceneObject("Stage") { Components = [stage], Children = [pivot, new("Camera") { Components = [camera] }] }.AddToScene();
        return new() { _stage = stage };
    }

    private void Start()
    {
        new SceneObject("Canvas", Place.Screen(), new Canvas())
        {
            Children = [.. _viewers.Select(viewer => new SceneObject("Viewer", Place.Center(400, 200), new RawImage(), viewer) { Active = false })],
        }.AddToScene();
        new SceneObject("Manager") { Components = [new ModelViewerManager { _viewers = _viewers }] }.AddToScene();
        Tick();
    }
}
