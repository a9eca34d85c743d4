/*
 * Builds three root objects: a camera that clears to black, a canvas filled with black, and a
 * SceneChanger that holds references to both, so it needs no search to reach them.
 */
using System.Collections.Generic;
using Engine;

namespace Halvern.Templates;

/// <summary>Black, for the moment between two scenes.</summary>
internal static class SceneChangerScene
{
    [Scene("SceneChanger")]
    private static IReadOnlyList<SceneObject> Scene()
    {
        var camera = new SceneObject("Camera") { Components = [new Camera { Background = Color.Black }] };
        var canvas = new SceneObject("Canvas", Place.Screen(), new Canvas()) { Children = [new("Black", Place.Fill(), new Image(Color.Black))] };
        return [camera, canvas, new("SceneChanger") { Components = [new SceneChanger { _camera = camera, _canvas = canvas }] }];
    }
}
