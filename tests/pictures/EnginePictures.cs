using System.Collections.Generic;
using Engine;

namespace Tests.Pictures;

internal static class EnginePictures
{
    [Picture("Demonstration", After = 0.5f)]
    private static IReadOnlyList<SceneObject> Demonstration()
    {
        Scenes.Load("Demonstration");
        return [];
    }
}
