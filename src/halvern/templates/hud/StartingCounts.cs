using System.Linq;
using Engine;

namespace Halvern.Templates;

using Halvern.Battle.StageControllers;

internal static class StartingCounts
{
    /// <summary>3, 2 and 1 land above the ship; each takes a third of the ring away.</summary>
    public static SceneObject Make()
    {
        Image[] numbers = [new("Battle/count-3"), new("Battle/count-2"), new("Battle/count-1")];
        var count = new StartingCount
        {
            _startingCountImgs = numbers,
            // The count begins a frame before the turret window stops it: nothing may show that early.
            _startingCountAlphaCurve = new(new(0.1f, 0), new(0.25f, 1), new(0.85f, 1), new(1, 0)),
            _startingCountScaleCurve = new(new(0.1f, 2, OutTangent: -8), new(0.35f, 1), new(1, 0.94f)),
        };
        return new("Count", Place.Center(0, 250, 440, 440), count)
        {
            Children = [.. numbers.Select(number => new SceneObject("Number", Place.Center(440, 440), number))],
        };
    }
}
