/*
 * Times frames of a crowded screen under three loads. Run builds one window of 125 cards, each
 * with three children, which makes the 500 widgets of the label. The same scene then ticks without
 * input, with a pointer event in each frame, and with the window shifted, so the three figures
 * differ by the load alone.
 */
using System.Linq;
using System.Numerics;
using Engine;

namespace Bench;

/// <summary>A full screen of widgets: standing still, below a moving mouse, and sliding as a whole.</summary>
internal static class InterfaceBench
{
    public static void Run()
    {
        Loop.Start(new() { Graphics = new HeadlessGraphics { IsWatched = true } });
        var window = new SceneObject("Window", Place.Fill()) { Children = [.. Enumerable.Range(0, 125).Select(Card)] };
        new SceneObject("Screen", Place.Screen(), new Canvas()) { Children = [window] }.AddToScene();

        var mouse = new InputFrame();
        // A placeholder, so that each frame can overwrite entry 0 instead of adding to the list.
        mouse.Events.Add(default);
        var frame = 0;
        Measure.Print("a frame of 500 widgets that stand still", Measure.Time(() => Loop.Tick(1 / 60.0), calls: 100));
        Measure.Print("... with the mouse moving over them", Measure.Time(() =>
        {
            // The pointer moves 7 to the right each frame at height 500 and wraps round: frame 272
            // gives 1904, thus 4.
            mouse.Events[0] = new(InputKind.PointerMove, new Vector2(frame++ * 7 % 1900, 500));
            Loop.Tick(1 / 60.0, mouse);
        }, calls: 100));
        Measure.Print("... and all of them sliding", Measure.Time(() =>
        {
            // Only the window moves; the cards follow because they are placed within it.
            window.Rectangle.X = frame++ % 100;
            Loop.Tick(1 / 60.0);
        }, calls: 100));
        Loop.Stop();
    }

    /// <summary>
    /// Fifteen cards to a row: card 17 is in column 2 of row 1, at (250, 118).
    /// </summary>
    private static SceneObject Card(int index) =>
        new("Card", Place.TopLeft(index % 15 * 125, index / 15 * 118, 120, 110), new Image(new Color(0.1f, 0.2f, 0.3f)), new Button())
        {
            Children =
            [
                new("Icon", Place.Top(0, 8, 48, 48), new Image()),
                new("Name", Place.AlongBottom(24, 30), new Text("Torpedo", 20)),
                new("Cost", Place.AlongBottom(24, 4), new Text("<color=aqua>1,250</color>", 20)),
            ],
        };
}
