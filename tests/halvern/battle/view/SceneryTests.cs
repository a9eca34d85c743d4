/*
 * Moves a camera over the background layers and checks where they go and what they build: the far
 * picture, the fields of scattered pieces and the dust. Most tests use Eye for a small camera of
 * known view, Layer to put one component before it, and Move to shift the camera and tick once.
 * The numbers then follow from a view of 200 x 100 and tiles of 80. One test flies through the
 * real background scenes instead, and the last one only maps enemy sizes to radar sizes.
 */
using System;
using System.Collections.Generic;
using System.Linq;
using System.Numerics;
using Engine;
using Halvern;
using Halvern.Battle;
using Halvern.Battle.Actors;
using Halvern.Battle.UI;
using Xunit;

namespace Tests;

public sealed class SceneryTests : EngineTest
{
    /// <summary>
    /// Each name is the end of a scene's name, as in Background_Harbour.
    /// </summary>
    public static readonly TheoryData<string> Places =
        ["Harbour", "InnerReef", "LanternRoad", "OuterReef", "PrismVault", "ReefHeart", "Shipyard", "VaultGate", "VaultRoad", "Wreck"];

    /// <summary>
    /// The picture follows at 0.9 of the camera's way: 40 gives 36, and 500 gives 450 without a
    /// clamp. It is 220 wide and the view 200, so it can lag by 10 before an edge shows; with the
    /// clamp 500 therefore gives 490, while the lag of 4 at 40 is still allowed.
    /// </summary>
    [Theory]
    [InlineData(true, 40, 36)]
    [InlineData(true, 500, 490)]
    [InlineData(true, -500, -490)]
    [InlineData(false, 500, 450)]
    public void The_far_picture_lags_until_its_edge_would_show(bool clamp, float camera, float picture)
    {
        var eye = Eye();
        var far = Layer(new FarBackground { _size = new(220, 220), _relativeSpeed = 0.9f, _clamp = clamp });
        Move(eye, new(camera, 0));
        Assert.Equal(picture, far.Transform.Position.X, 0.01f);
    }

    [Fact]
    public void A_field_changes_only_at_its_border_and_is_built_anew_after_a_leap()
    {
        var eye = Eye();
        var field = Layer(Field(count: 3));
        var before = Pieces(field);
        // The view spans -100 to 100 across and -50 to 50 up, which touches the columns -2 to 1
        // and the rows -1 and 0: eight tiles.
        Assert.Equal(Tiles(-2, 1), before.Keys.Order());

        Move(eye, new(70, 0));
        var after = Pieces(field);
        Assert.Equal(Tiles(-1, 2), after.Keys.Order());
        // At 70 the view spans -30 to 170. Column -2 leaves and column 2 comes, while the three
        // between must keep their pieces exactly where they were.
        Assert.All(Tiles(-1, 1), tile => Assert.Equal(before[tile], after[tile]));

        Move(eye, new(8000, 0));
        // 7900 to 8100 divided by 80 gives the columns 98 to 101, none of which was there before.
        Assert.Equal(Tiles(98, 101), Pieces(field).Keys.Order());
        // Still only eight tiles of three pieces in the pool: the leap used the old pieces again.
        // Each lies at least 4 inside its tile of 80.
        Assert.Equal(8 * 3, PoolManager.Instance[field._templates[0]].TotalCount);
        Assert.All(Pieces(field).Values.SelectMany(places => places), place => Assert.True(place is { X: >= 4 and <= 76, Y: >= 4 and <= 76 }));

        static IEnumerable<string> Tiles(int first, int last) =>
            (from x in Enumerable.Range(first, last - first + 1) from y in (int[])[-1, 0] select $"Tile({x}, {y})").Order();
    }

    [Fact]
    public void Pieces_that_are_checked_keep_apart()
    {
        Eye();
        var field = Field(count: 4);
        field._overlapCheckCount = 50;
        // With 50 checks allowed, two pieces of a tile must be at least the diagonal of an 8 x 8
        // square apart, about 11.3.
        Assert.All(Pieces(Layer(field)).Values, places =>
            Assert.DoesNotContain(places, place => places.Any(other => other != place && Vector3.Distance(place, other) < 8 * MathF.Sqrt(2))));
    }

    /// <summary>
    /// Both kinds of camera see 200 x 100 at the layer, hence four by two tiles of 80. Turned by
    /// 180 degrees the camera has the plane behind it and needs none.
    /// </summary>
    [Theory]
    [InlineData(true, 0, 8)]
    [InlineData(false, 0, 8)]
    [InlineData(true, 180, 0)]
    public void Dust_tiles_what_a_camera_sees_of_its_plane(bool isPerspective, float turned, int tiles)
    {
        var eye = Eye();
        (eye.IsPerspective, eye.HalfHeight, eye.Transform.Angles) = (isPerspective, 50, new(0, turned, 0));
        var dust = Layer(new SpaceDust
        {
            _camera = eye,
            _cellSize = 80,
            _tileTemplate = Template.Variant(() => new("Tile") { Components = [new SpaceDustTile { _count = 3 }, new MeshRenderer()] }),
        });
        Assert.Equal(tiles, dust.SceneObject.Children.Count);
        Assert.All(dust.SceneObject.FindAll<MeshRenderer>(), tile =>
        {
            // Three specks a tile, each a quad of four corners and two triangles: 12 positions and
            // 18 indices.
            Assert.Equal((12, 18), (tile.Mesh!.Positions.Length, tile.Mesh.Triangles.Length));
            Assert.InRange(tile.Mesh.Positions[1].X - tile.Mesh.Positions[0].X, 5, 10);
        });

        Move(eye, new(200, 0));
        // The dust goes half of the camera's way.
        Assert.Equal(100, dust.Transform.Position.X, 0.01f);
    }

    [Theory]
    [MemberData(nameof(Places))]
    public void No_scenery_comes_or_goes_in_view(string place)
    {
        Scenes.Load($"Background_{place}");
        Tick(2);
        var eye = Scenes.FindTagged(BackgroundLayer.CameraTag)!.Require<Camera>();
        var before = Seen();
        for (var step = 0; step < 150; step++)
        {
            Move(eye, eye.Transform.Position.AsVector2() + Maths.Direction(step) * 30);
            var after = Seen();
            // A piece keeps its place in its field for as long as it lives.
            Assert.All(after.Where(piece => !before.ContainsKey(piece.Key)), piece => Assert.False(piece.Value));
            // A piece that is gone is judged by the look before, when it was last there; a new one
            // is judged by the present look. Both must be out of view.
            Assert.All(before.Where(piece => !after.ContainsKey(piece.Key)), piece => Assert.False(piece.Value));
            before = after;
        }

        // The key holds the places as well as the renderer, so a renderer that is used again
        // elsewhere counts as one piece gone and another come.
        Dictionary<(Renderer, Vector3, Vector3), bool> Seen() =>
            (from root in Scenes.Current.Roots
             where root.Find<NearBackground>() is not null
             from tile in root.Children
             from piece in tile.Children
             from renderer in piece.FindAll<Renderer>()
             select (Key: (renderer, tile.Transform.LocalPosition, piece.Transform.LocalPosition), IsSeen: IsInView(renderer.Bounds)))
            .ToDictionary(piece => piece.Key, piece => piece.IsSeen);

        // True as soon as the bounds reach into a view of 1920 x 1080 around the camera, even if
        // their centre is outside.
        bool IsInView(Bounds bounds) =>
            Vector2.Abs((bounds.Center - eye.Transform.Position).AsVector2()) - bounds.Extents.AsVector2() is { X: < 960, Y: < 540 };
    }

    [Fact]
    public void Only_known_sizes_have_a_blip()
    {
        Assert.Equal(RadarUnitType.Middle, EnemySize.Middle.GetRadarUnitSize());
        Assert.Throws<ArgumentOutOfRangeException>("size", () => default(EnemySize).GetRadarUnitSize());
    }

    /// <summary>It sees 200 x 100 of a layer.</summary>
    private static Camera Eye()
    {
        // At 90 degrees the camera sees as far up as the plane is away. Layer puts things at a
        // distance of 50, so that is 50 up and down and, with an aspect of 2, 100 to each side.
        var camera = Spawn(new Camera { IsPerspective = true, FieldOfView = 90, Aspect = 2 });
        camera.SceneObject.Tag = BackgroundLayer.CameraTag;
        return camera;
    }

    private static T Layer<T>(T layer) where T : Component
    {
        Spawn(layer).Transform.Position = new(0, 0, 50);
        // The tick lets the layer build itself before a test looks at it.
        Tick();
        return layer;
    }

    /// <summary>
    /// With a _relativeSpeed of 0 the field stays put, so tile numbers follow from the camera's
    /// place alone. Equal minimum and maximum make the number of pieces certain.
    /// </summary>
    private static NearBackground Field(int count) => new()
    {
        _templates = [Template.Variant(() => new("Piece") { Components = [new SpriteRenderer { Sprite = Resources.Load<Sprite>("Space/star") }] })],
        _relativeSpeed = 0,
        _cellSize = new(80),
        _minCount = count,
        _maxCount = count,
        _rotation = new(0, 360),
    };

    /// <summary>
    /// Tiles are found by their names, such as Tile(-1, 0). Inactive ones are left out, as they are
    /// not part of the field at that moment.
    /// </summary>
    private static Dictionary<string, Vector3[]> Pieces(NearBackground field) => field.SceneObject.Children
        .Where(tile => tile.Active)
        .ToDictionary(tile => tile.Name, tile => tile.Children.Select(piece => piece.Transform.LocalPosition).ToArray());

    private static void Move(Camera camera, Vector2 place)
    {
        camera.Transform.Position = new(place, 0);
        Tick();
    }
}
