/*
 * Sends touches through the engine and checks which widgets hear them and in what order. Buttons,
 * toggles and the two recorders write into the shared list _heard, so a single comparison covers
 * the events, their order and the absence of others. Positions are screen pixels counted from the
 * lower left corner. The recorders split the pointer interfaces between them: Recorder hears
 * hovers and drops, DragRecorder presses and drags.
 */
using System.Collections.Generic;
using Engine;
using R3;
using Xunit;

namespace Tests;

public class PointerTests : InterfaceTest
{
    private readonly List<string> _heard = [];

    [Fact]
    public void The_uppermost_touch_target_takes_the_click_and_hides_what_lies_below()
    {
        Add(new("Lower", Place.BottomLeft(0, 0, 100, 100), new Button(() => _heard.Add("lower"))));
        var picture = new Image { Alpha = 0 };
        var blocker = Add(new("Blocker", Place.BottomLeft(0, 0, 50, 100), picture));
        // An image is no touch target by default, so the tap reaches the button beneath it.
        Tap(20, 20);
        Assert.Equal(["lower"], _heard);

        // Being a target doesn't depend on being visible: with an alpha of 0 the picture still
        // stops the first tap. The second, at x = 70, passes beside its width of 50.
        picture.IsTouchTarget = true;
        Tap(20, 20);
        Tap(70, 20);
        Assert.Equal(["lower", "lower"], _heard);

        // The group lets touches through for the widget it sits on, although the picture is still
        // a target.
        blocker.Add<Group>().BlocksTouches = false;
        Tap(20, 20);
        Assert.Equal(3, _heard.Count);

        // A canvas of a higher order is asked first, so its veil covers the whole lower canvas.
        var higher = new SceneObject("Higher", Place.Screen(), new Canvas(order: 1)) { Children = [new("Veil", Place.Fill(), new Image { IsTouchTarget = true })] };
        higher.AddToScene();
        Tap(20, 20);
        Assert.Equal(3, _heard.Count);
    }

    [Fact]
    public void A_button_sends_no_click_while_it_is_locked_clipped_off_or_left()
    {
        var button = new Button(() => _heard.Add("click"));
        button.Clicks.Subscribe(_ => _heard.Add("stream"));
        var panel = Add(new("Panel", Place.BottomLeft(0, 0, 50, 50), new Group(), new ClipArea()) { Children = [new("Button", Place.BottomLeft(0, 0, 100, 50), button)] });

        Tap(20, 20);
        // A click from code takes the same path as a tap: first the callback, then the stream.
        button.Click();
        Assert.Equal(["click", "stream", "click", "stream"], _heard);

        // From here on nothing may be heard: the tap hits the part of the button that the panel
        // clips off, the release happens elsewhere, the locked group stops taps and Click alike,
        // and finally the button is disabled.
        Tap(70, 20);
        Press(20, 20);
        Release(300, 300);
        panel.Require<Group>().IsInteractable = false;
        Tap(20, 20);
        button.Click();
        panel.Require<Group>().IsInteractable = true;
        button.Enabled = false;
        Tap(20, 20);
        Assert.Equal(4, _heard.Count);
    }

    [Fact]
    public void The_look_of_a_button_changes_within_a_few_frames_and_starts_without_a_change()
    {
        var label = new Text("Go");
        var button = new Button { Looks = new() { Pressed = new() { ContentTint = Color.Black }, Disabled = new() { ContentTint = Color.Clear } } };
        var widget = Add(new("Button", Place.BottomLeft(0, 0, 100, 50), button) { Children = [new("Label", Place.Fill(), label)] });

        Press(20, 20);
        Tick(2);
        // After two frames the tint is still on its way to black; after six it has arrived.
        Assert.InRange(label.StateTint.R, 0.01f, 0.99f);
        Tick(4);
        Assert.Equal(Color.Black, label.StateTint);

        // A widget that is shown again takes the look of its present state at once, so no Tick is
        // needed before the check.
        widget.Active = false;
        button.IsInteractable = false;
        widget.Active = true;
        Assert.Equal(Color.Clear, label.StateTint);
    }

    [Fact]
    public void A_drag_begins_after_a_small_way_and_ends_with_a_drop_below()
    {
        Add(new("Base", Place.BottomLeft(500, 0, 100, 100), new Recorder("base", _heard)));
        Add(new("Turret", Place.BottomLeft(0, 0, 100, 100), new DragRecorder("turret", _heard), new Button(() => _heard.Add("click"))));

        Press(50, 50);
        // A way of 5 is too short for a drag, one of 20 is enough. The first drag event then
        // carries the whole way from the press, 70 - 50 = 20.
        Move(55, 50);
        Assert.Equal(["turret down"], _heard);
        Move(70, 50);
        Move(550, 50);
        Release(550, 50);
        // The order is up, drop, end, and the button sends no click once a drag has begun. The
        // drop names the scene object, Turret, not the recorder's own name.
        Assert.Equal(["turret down", "turret begin", "turret drag 20", "turret drag 480", "base enter True", "turret up", "base drop Turret", "turret end"], _heard);

        _heard.Clear();
        Press(50, 50);
        Move(55, 50);
        Release(55, 50);
        // The pointer was last over the base, so the new press first ends that hover, now with
        // nothing dragged. A way of 5 still counts as a click.
        Assert.Equal(["base exit False", "turret down", "turret up", "click"], _heard);
    }

    [Fact]
    public void A_drop_in_the_frame_of_arrival_comes_after_the_hover()
    {
        Add(new("Base", Place.BottomLeft(500, 0, 100, 100), new Recorder("base", _heard)));
        // The turret writes into a list of its own that is thrown away, so the comparison sees the
        // base alone.
        Add(new("Turret", Place.BottomLeft(0, 0, 100, 100), new DragRecorder("turret", [])));

        Press(50, 50);
        // Without a Move, the release itself has to begin the drag and bring the hover before it
        // can drop.
        Release(550, 50);
        Assert.Equal(["base enter True", "base drop Turret"], _heard);
    }

    [Fact]
    public void Two_fingers_press_two_widgets_and_the_bars_beside_the_view_none()
    {
        Add(new("Left", Place.AlongLeft(960), new DragRecorder("left", _heard)));
        Add(new("Right", Place.AlongRight(960), new DragRecorder("right", _heard)));

        Press(100, 100);
        Press(1800, 100, pointer: 2);
        // The finger moves 100 upwards, which begins a drag although the recorded x stays 0.
        Move(1800, 200, pointer: 2);
        Release(1800, 200, pointer: 2);
        Release(100, 100);
        // A negative x lies beside the view, so neither widget is pressed.
        Press(-5, 100);
        Release(-5, 100);
        Assert.Equal(["left down", "right down", "right begin", "right drag 0", "right up", "right end", "left up"], _heard);
    }

    [Fact]
    public void A_canvas_in_the_world_is_touched_where_its_camera_shows_it()
    {
        // Half a height of 270 shows 540 units on 1080 pixels, hence the double size. The view
        // order lifts the board above the veil, which would otherwise take the taps.
        var camera = new Camera { HalfHeight = 270, ViewOrder = 1 };
        new SceneObject("Camera") { At = new(100, 0, -500), Components = [camera] }.AddToScene();
        Add(new("Veil", Place.Fill(), new Image { IsTouchTarget = true }));
        new SceneObject("Board", Place.Center(200, 100), new Canvas { WorldCamera = camera })
        {
            Children = [new("Button", Place.TopRight(0, 0, 20, 20), new Button(() => _heard.Add("click")))],
        }.AddToScene();

        // The board's corner stands at the camera's x, 50 above it, and everything is shown at twice its size.
        Tap(960 - 10, 540 + 90);
        // The button covers x 920 to 960 and y 600 to 640 on the screen, so this tap misses it on
        // the right and the next one below.
        Tap(960 + 10, 540 + 90);
        Tap(960 - 10, 540 + 50);
        Assert.Equal(["click"], _heard);
    }

    [Fact]
    public void Toggles_of_a_group_switch_each_other_off()
    {
        var group = new ToggleGroup();
        var first = new Toggle(isOn: true) { Group = group };
        var second = new Toggle { Group = group };
        first.Changed += on => _heard.Add($"first {on}");
        second.Changed += on => _heard.Add($"second {on}");
        Add(new("First", Place.BottomLeft(0, 0, 100, 100), first));
        var hidden = Add(new("Second", Place.BottomLeft(100, 0, 100, 100), second));
        // Values sends the present state on subscribing, which is why the list starts with "value
        // False".
        second.Values.Subscribe(on => _heard.Add($"value {on}"));

        Tap(150, 50);
        // Tapping the chosen toggle again changes nothing, so the group keeps one switched on.
        Tap(150, 50);
        Assert.Equal(["value False", "first False", "second True", "value True"], _heard);

        _heard.Clear();
        hidden.Active = false;
        group.SetAllOff();
        // Switching all off and then this one by hand yields a single report, since a toggle
        // speaks up only when its state changes.
        second.IsOn = false;
        // No event is sent, but the group still learns of its new choice.
        first.SetSilently(true);
        Assert.Equal(["second False", "value False"], _heard);
        Assert.Same(first, group.Chosen);
    }

    private class Recorder(string name, List<string> heard) : Component, IPointerHover, IPointerDrop
    {
        protected void Hear(string what) => heard.Add($"{name} {what}");

        public void OnPointerEnter(PointerEvent pointer) => Hear($"enter {pointer.Dragged is not null}");

        public void OnPointerExit(PointerEvent pointer) => Hear($"exit {pointer.Dragged is not null}");

        public void OnDrop(PointerEvent pointer) => Hear($"drop {pointer.Dragged}");
    }

    private sealed class DragRecorder(string name, List<string> heard) : Component, IPointerPress, IPointerDrag
    {
        public void OnPointerDown(PointerEvent pointer) => heard.Add($"{name} down");

        public void OnPointerUp(PointerEvent pointer) => heard.Add($"{name} up");

        public void OnDragBegin(PointerEvent pointer) => heard.Add($"{name} begin");

        public void OnDrag(PointerEvent pointer) => heard.Add($"{name} drag {pointer.Delta.X}");

        public void OnDragEnd(PointerEvent pointer) => heard.Add($"{name} end");
    }
}
