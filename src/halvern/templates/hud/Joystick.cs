using Engine;

namespace Halvern.Templates;

using Halvern.Battle.Actors;

internal static class Joystick
{
    /// <summary>Unseen and as large as its parent: it takes every touch that no widget above it wants.</summary>
    public static SceneObject Make() => new("Joystick", Place.Fill(), new Image(Color.Clear) { IsTouchTarget = true }, new BattleshipController());
}
