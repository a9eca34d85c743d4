using System;

namespace Halvern;

using Engine;

/// <summary>
/// The layers of everything that fights. Each side has the whole bodies of its actors, which explosions strike and
/// sensors notice, and their outlines, which shots hit.
/// </summary>
public static class BattleLayers
{
    public const int Friend = 1;
    public const int FriendUnit = 2;
    public const int FriendTracker = 3;
    public const int FriendShot = 4;
    public const int Enemy = 5;
    public const int EnemyUnit = 6;
    public const int EnemyTracker = 7;
    public const int EnemyShot = 8;

    /// <summary>The place behind a battle: it touches nothing, and only its own camera sees it.</summary>
    public const int Scenery = 18;

    /// <summary>A layer's side is told by how its name begins.</summary>
    public static bool IsFriend(int layer) => Layers.Name(layer).StartsWith(nameof(Friend), StringComparison.Ordinal);

    /// <inheritdoc cref="IsFriend"/>
    public static bool IsEnemy(int layer) => Layers.Name(layer).StartsWith(nameof(Enemy), StringComparison.Ordinal);

    [ApplicationLoad]
    private static void SetUp()
    {
        Layers.SetName(Friend, nameof(Friend));
        Layers.SetName(FriendUnit, nameof(FriendUnit));
        Layers.SetName(FriendTracker, nameof(FriendTracker));
        Layers.SetName(FriendShot, nameof(FriendShot));
        Layers.SetName(Enemy, nameof(Enemy));
        Layers.SetName(EnemyUnit, nameof(EnemyUnit));
        Layers.SetName(EnemyTracker, nameof(EnemyTracker));
        Layers.SetName(EnemyShot, nameof(EnemyShot));

        for (var layer = Friend; layer <= EnemyShot; layer++)
        {
            for (var other = 0; other <= layer; other++)
                Layers.SetContact(layer, other, false);
        }
        Layers.SetContact(FriendTracker, Enemy, true);
        Layers.SetContact(FriendShot, EnemyUnit, true);
        Layers.SetContact(EnemyTracker, Friend, true);
        Layers.SetContact(EnemyShot, FriendUnit, true);
    }
}
