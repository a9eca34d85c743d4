/*
 * Supplies a motionless enemy-layer actor with health, stats and a launcher, spawned through the
 * template under Path.
 */
using Engine;
using Halvern;
using Halvern.Battle;
using Halvern.Battle.ActorComponents;

namespace Tests;

/// <summary>An actor that only stands there and can be hurt.</summary>
internal sealed class Post : Actor
{
    public const string Path = "Tests/Post";

    public Health Health => Require<Health>();

    public Stat Stat => Require<Stat>();

    /// <summary>
    /// Only the current hit points can be chosen; the maximum stays 1000, so a smaller number gives
    /// an actor already hurt.
    /// </summary>
    public static Post Put(float hitPoints = 1000)
    {
        var post = StageManager.Instance.Spawn<Post>(Path, new(0, 5000, 0), System.Numerics.Quaternion.Identity);
        post.Health.Set(hitPoints, 1000);
        return post;
    }

    [Template(Path)]
    private static SceneObject Make() => new("Post", BattleLayers.Enemy) { Components = [new Post(), new Health(), new Stat(), new ProjectileLauncher()] };
}
