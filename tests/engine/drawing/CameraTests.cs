/*
 * Runs cameras against a recording graphics device. EngineTest receives the device through
 * Platform, and Tick makes the frame. Marks write their names into the device's list while they
 * are drawn, and the finished frame is examined when it reaches Seen.Draw. The tests compare the
 * names, batches or views with what they expect.
 */
using System.Collections.Generic;
using System.Linq;
using System.Numerics;
using Engine;
using Xunit;

namespace Tests.Drawing;

public sealed class CameraTests : EngineTest
{
    private readonly Seen _seen = new();

    /// <summary>
    /// Field initialisers run before the base constructor, so the device exists even if EngineTest
    /// reads this while it is being constructed.
    /// </summary>
    protected override Platform Platform => new() { Graphics = _seen };

    [Theory]
    [InlineData(false, 0, 0, 960, 540)]
    [InlineData(false, 480, -270, 1440, 270)]
    [InlineData(true, 0, 100, 960, 1080)]
    public void Points_of_the_world_have_a_place_on_the_screen(bool isPerspective, float x, float y, float screenX, float screenY)
    {
        var camera = Spawn(new Camera { IsPerspective = isPerspective, FieldOfView = 90 });
        // From 100 away, a view of 90 degrees reaches 100 up, so y = 100 lies on the upper edge at
        // 1080. Without perspective one unit is one pixel, counted from the centre (960, 540).
        camera.Transform.Position = new(0, 0, -100);
        Assert.True(Vector3.Distance(new(screenX, screenY, 100), camera.ToScreen(new(x, y, 0))) < 0.01f);
    }

    [Fact]
    public void Flat_things_are_drawn_from_far_to_near_and_then_in_tree_order()
    {
        // SeenLayers is a set of bits: 1 holds layer 0 and leaves out layer 3.
        var camera = Spawn(new Camera { SeenLayers = 1 });
        camera.Transform.Position = new(0, 0, -100);
        foreach (var (name, z, layer) in new[] { ("near", -50, 0), ("first", 0, 0), ("hidden", 0, 3), ("second", 0, 0), ("far", 50, 0) })
            new SceneObject(name, layer) { At = new(0, 0, z), Components = [new Mark(_seen.Names)] }.AddToScene();
        // The order -1 puts this canvas before the camera's view, so its widget comes first.
        new SceneObject("canvas", Place.Screen(), new Canvas(-1)) { Children = [new("widget", Place.Center(1, 1), new Mark(_seen.Names))] }.AddToScene();

        _seen.Names.Clear();
        Tick();
        Assert.Equal(["widget", "far", "first", "second", "near"], _seen.Names);
    }

    [Fact]
    public void Things_at_one_distance_are_drawn_texture_by_texture()
    {
        Spawn(new Camera()).Transform.Position = new(0, 0, -100);
        var (glow, orb) = (Picture("glow"), Picture("orb"));
        // Six sprites make four batches: at depth 0 the two glows and the two orbs are gathered by
        // texture, but they can't join the sprites at 9 and -9, because depth is sorted first.
        foreach (var (sprite, z) in new[] { (orb, 9), (glow, 0), (orb, 0), (glow, 0), (orb, 0), (glow, -9) })
            Spawn(new SpriteRenderer { Sprite = sprite }).Transform.Position = new(0, 0, z);
        Tick();
        Assert.Equal(["orb", "glow", "orb", "glow"], _seen.Batches);

        static Sprite Picture(string name) => Sprite.Of(new(1, 1, null) { Name = name });
    }

    [Fact]
    public void Nothing_is_drawn_for_nobody()
    {
        Spawn(new Camera());
        Spawn(new Mark(_seen.Names));
        new SceneObject("canvas", Place.Screen(), new Canvas(), new Mark(_seen.Names)).AddToScene();
        _seen.IsWatched = false;
        Tick();
        Assert.Empty(_seen.Names);
    }

    [Fact]
    public void A_disabled_camera_draws_when_it_is_told_to()
    {
        var camera = Spawn(new Camera { Enabled = false, Target = new(64, 64) });
        Tick();
        Assert.Equal(0, _seen.Views);
        camera.Draw();
        // One call to Draw is worth one view, so two frames still count one.
        Tick(2);
        Assert.Equal(1, _seen.Views);
    }

    private sealed class Mark(List<string> names) : Renderer
    {
        protected override Bounds LocalBounds => default;

        public override void Draw(DrawList list) => names.Add(SceneObject.Name);
    }

    private sealed class Seen : IGraphics
    {
        public List<string> Names { get; } = [];

        public int Views { get; private set; }

        public string[] Batches { get; private set; } = [];

        public bool IsWatched { get; set; } = true;

        public bool MixesTextures => false;

        public int GlyphVersion => 0;

        public Glyph FindGlyph(string font, int codePoint, float size) => default;

        public void Forget(int key) { }

        public void Draw(DrawList frame)
        {
            // Views adds up over the frames, while Batches keeps the last frame alone.
            Views += frame.Views.ToArray().Count(view => view.Target is not null);
            Batches = [.. frame.Batches.ToArray().Select(batch => batch.TextureAt(0).Name)];
        }
    }
}
