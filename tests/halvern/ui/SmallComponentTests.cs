/*
 * Checks small scene components one at a time: rotator, level meter, canvas scaler, long press,
 * gradient and camera grid. Most are spawned or added to a scene, driven with Tick and then read
 * back, while the gradient's ModifyMesh is called directly on hand-made corners. Several tests
 * pause the game to tell the player's clock from the game's. Sixty ticks are one second.
 */
using System.Collections.Generic;
using System.Linq;
using System.Numerics;
using Engine;
using Halvern;
using R3;
using Xunit;

namespace Tests;

public sealed class SmallComponentTests : InterfaceTest
{
    /// <summary>
    /// At 45 degrees a second the first second gives 45. The second one is spent in a pause and
    /// adds another 45 only when the time scale is ignored.
    /// </summary>
    [Theory]
    [InlineData(false, 45)]
    [InlineData(true, 90)]
    public void A_rotator_turns_by_its_clock(bool ignoreTimeScale, float expected)
    {
        var rotator = Spawn(new Rotator { RotationSpeed = new(0, 0, 45), IgnoreTimeScale = ignoreTimeScale });
        Tick(60);
        TimeHelper.Instance.Pause();
        Tick(60);
        Assert.Equal(expected, rotator.Transform.LocalAngles.Z, 0.1f);
    }

    [Fact]
    public void A_rotator_starts_anew_each_time_it_appears()
    {
        var rotator = Spawn(new Rotator { _startAngleX = new(20, 20), _startAngleZ = new(10, 90) });
        var angles = new HashSet<float>();
        // The object is switched off and on in one statement, whose parts are assigned from left
        // to right. X has equal bounds and so a fixed start, while Z is drawn anew, and five equal
        // draws are as good as impossible.
        for (var i = 0; i < 5; i++)
        {
            (rotator.SceneObject.Active, rotator.SceneObject.Active) = (false, true);
            Assert.Equal(20, rotator.Transform.LocalAngles.X);
            Assert.InRange(rotator.Transform.LocalAngles.Z, 10, 90);
            angles.Add(rotator.Transform.LocalAngles.Z);
        }
        Assert.True(angles.Count > 1);
    }

    [Fact]
    public void A_level_jumps_up_and_falls_evenly()
    {
        var levels = new List<float>();
        var meter = new VolumeUnitMeterEffect { _hz = 2, _decrementSpeed = 0.6f };
        // Subscribed before the meter is spawned, so that no early value is missed.
        meter.OnValueChanged += levels.Add;
        Spawn(meter);
        TimeHelper.Instance.Pause();
        Tick(600);

        // Pairs each level with the next one. Ten seconds at 2 Hz allow about 20 jumps, and not
        // every jump has to lead upwards.
        var rises = levels.Zip(levels.Skip(1)).Count(pair => pair.Second > pair.First);
        Assert.InRange(rises, 8, 20);
        Assert.All(levels, level => Assert.InRange(level, 0, 1));
        // A fall of 0.6 a second is 0.01 a frame; the rest is room for rounding.
        Assert.All(levels.Zip(levels.Skip(1)), pair => Assert.InRange(pair.First - pair.Second, -1, 0.0101f));
    }

    [Fact]
    public void A_canvas_is_scaled_by_the_width_of_the_reference_screen()
    {
        var scaler = new CanvasScaler { ReferenceResolution = new(800, 600), Match = 1 };
        Add(new("Canvas", Place.Fill(), scaler, new ReferenceScreenScaler()));
        Tick();
        Assert.Equal((new(1920, 1080), 0), (scaler.ReferenceResolution, scaler.Match));
    }

    /// <summary>
    /// 54 ticks are 0.9 s and too short. 180 ticks are 3 s and still count only once.
    /// </summary>
    [Theory]
    [InlineData(54, 0)]
    [InlineData(180, 1)]
    public void A_press_counts_once_when_it_lasts(int frames, int expected)
    {
        var trigger = new LongPressTrigger();
        Add(new("Pad", Place.BottomLeft(100, 100, 50, 50), trigger));
        var (count, isOver) = (0, false);
        // The second handler runs when the stream ends, which destroying the object must bring
        // about.
        trigger.OnLongPress.Subscribe(_ => count++, _ => isOver = true);

        TimeHelper.Instance.Pause();
        Press(100, 100);
        Tick(frames);
        Release(100, 100);
        Tick(120);

        Assert.Equal(expected, count);
        trigger.SceneObject.Destroy();
        Assert.True(isOver);
    }

    [Theory]
    [InlineData(GradientDirection.Vertical, false, "Gray White White Gray")]
    [InlineData(GradientDirection.Horizontal, false, "White White Gray Gray")]
    [InlineData(GradientDirection.Horizontal, true, "Gray Gray White White")]
    public void An_image_shades_over_its_whole_extent(GradientDirection direction, bool invert, string expected)
    {
        // Order: bottom left, top left, top right, bottom right. Uninverted, white is at the top
        // or on the left.
        Vertex[] corners = [At(0, 0), At(0, 10), At(30, 10), At(30, 0)];
        Gradient(new Image(), direction, invert).ModifyMesh(corners);
        Assert.Equal(expected, Describe(corners));
    }

    [Theory]
    [InlineData(GradientDirection.Vertical, false, "White White Gray Gray")]
    [InlineData(GradientDirection.Vertical, true, "Gray Gray White White")]
    [InlineData(GradientDirection.Horizontal, false, "White Gray Gray White")]
    public void Each_letter_shades_by_itself(GradientDirection direction, bool invert, string expected)
    {
        // Two letters of different height, each from its top left corner clockwise. Shaded over
        // the common height of 30, the first letter's top at 10 would no longer be white.
        Vertex[] corners = [At(0, 10), At(10, 10), At(10, 0), At(0, 0), At(20, 30), At(25, 30), At(25, 0), At(20, 0)];
        Gradient(new Text(), direction, invert).ModifyMesh(corners);
        Assert.Equal($"{expected} {expected}", Describe(corners));
    }

    private static Vertex At(float x, float y) => new(new(x, y, 0), default, new(255, 255, 255, 255));

    /// <summary>
    /// Only an untouched red of 255 counts as white; any darker shade is gray.
    /// </summary>
    private static string Describe(Vertex[] corners) => string.Join(' ', corners.Select(corner => corner.Color.R == 255 ? "White" : "Gray"));

    private Gradient Gradient(Graphic graphic, GradientDirection direction, bool invert)
    {
        var gradient = new Gradient { _direction = direction, _invertColor = invert };
        Add(new("Tinted", Place.BottomLeft(0, 0, 10, 10), graphic, gradient));
        return gradient;
    }
}

public sealed class GridTests : EngineTest
{
    [Fact]
    public void The_grid_covers_whole_cells_of_what_its_camera_sees()
    {
        // The camera at (1, 1) sees 4 to each side and 2 up and down: x from -3 to 5, y from -1 to
        // 3. Widened to cells of 2 this is -4 to 6 and -2 to 4.
        var camera = new Camera { HalfHeight = 2, Aspect = 2 };
        var eye = new SceneObject("Eye") { At = new(1, 1, -100), Components = [camera] }.AddToScene();
        var picture = new MeshRenderer();
        new SceneObject("Grid") { Components = [picture, new Grid { _camera = camera, _cellSize = 2 }] }.AddToScene();

        Tick();
        Assert.Equal((new(-4, -2, 0), new Vector3(6, 4, 0)), Corners());
        Assert.Equal(new Vector2(-0.2f, -0.2f), picture.Mesh!.Uvs[0]);

        // The view now spans -2.5 to 5.5, which still lies in the same cells.
        eye.Transform.Position = new(1.5f, 1, -100);
        Tick();
        Assert.Equal((new(-4, -2, 0), new Vector3(6, 4, 0)), Corners());
        eye.Transform.Position = new(11, 1, -100);
        Tick();
        Assert.Equal((new(6, -2, 0), new Vector3(16, 4, 0)), Corners());

        // The camera now looks along the grid's plane and not at it, so the last mesh stays.
        eye.Transform.LocalAngles = new(90, 0, 0);
        Tick();
        Assert.Equal((new(6, -2, 0), new Vector3(16, 4, 0)), Corners());

        (Vector3, Vector3) Corners() => (picture.Mesh!.Positions[2], picture.Mesh.Positions[1]);
    }

    [Fact]
    public void With_perspective_it_reaches_as_far_as_the_camera()
    {
        // At 90 degrees and a distance of 10 the view reaches 10 to each side: -9.5 to 10.5,
        // widened to -10 and 11.
        var camera = new Camera { IsPerspective = true, FieldOfView = 90, Aspect = 1, Near = 1, Far = 1000 };
        new SceneObject("Eye") { At = new(0.5f, 0.5f, -10), Components = [camera] }.AddToScene();
        var picture = new MeshRenderer();
        new SceneObject("Grid") { Components = [picture, new Grid { _camera = camera }] }.AddToScene();
        Tick();
        Assert.Equal((new(-10, -10, 0), new Vector3(11, 11, 0)), (picture.Mesh!.Positions[2], picture.Mesh.Positions[1]));
    }
}
