using System.Numerics;
using Engine;

namespace Halvern.Templates;

using Halvern.Battle;

/// <summary>What all projectiles' templates share.</summary>
internal static class Shots
{
    public const Actor.OwnerType Player = Actor.OwnerType.Player, Enemy = Actor.OwnerType.Enemy;

    public static int Layer(Actor.OwnerType side) => side == Player ? BattleLayers.FriendShot : BattleLayers.EnemyShot;

    /// <summary>Nothing covers an enemy's shot.</summary>
    public static Vector3 Depth(Actor.OwnerType side) => new(0, 0, side == Player ? Depths.OwnShots : Depths.EnemyShots);

    /// <summary>A picture that covers what lies below, dark rim and all.</summary>
    public static SceneObject Picture(string sprite, float scale = 1) => new(sprite)
    {
        Scaled = new(scale, scale, 1),
        Components = [new SpriteRenderer { Sprite = GameResources.Require<Sprite>($"Effects/{sprite}") }],
    };

    /// <summary>A streak of light behind and beneath a picture.</summary>
    public static SceneObject Tail(float width, float length, Color color) => new("Tail")
    {
        At = new(0, 0, 1),
        Scaled = new(width / 12, length / 130, 1),
        Components = [Lights.Of("Effects/trail", color)],
    };
}
