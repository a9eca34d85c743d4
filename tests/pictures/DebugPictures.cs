/*
 * Offers the debug console's screen as one object for a picture.
 */
using System.Collections.Generic;
using Engine;
using Halvern;

namespace Tests.Pictures;

internal static class DebugPictures
{
    [Picture("Debug console")]
    private static IReadOnlyList<SceneObject> Console() => [new DebugConsole().Screen()];
}
