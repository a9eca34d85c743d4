namespace Halvern;

/// <summary>
/// What covers what in a battle, from the farthest to the nearest: z grows away from the viewer. Actors stand at 0;
/// their models and pictures are children at these depths, with room between them for the height of a hull.
/// </summary>
public static class Depths
{
    /// <summary>The nearest that a place comes; it has a camera of its own.</summary>
    public const float Scenery = 400;

    public const float Glows = 230;
    public const float Poison = 210;
    public const float Stones = 190;
    public const float Bosses = 140;
    public const float Enemies = 45;
    public const float Player = 0;
    public const float OwnShots = -100;

    /// <summary>Where a shot strikes, and a stone that bursts.</summary>
    public const float Hits = -230;

    public const float BulletHits = -250;

    /// <summary>Deaths, and effects that are bound to an actor.</summary>
    public const float Explosions = -300;

    public const float BeamHits = -330;
    public const float BomberBlasts = -350;
    public const float TorpedoBlasts = -400;
    public const float EnemyShots = -450;

    /// <summary>The radar and the arcs around the battleship.</summary>
    public const float Marks = -500;

    public const float Camera = -1000;
}
