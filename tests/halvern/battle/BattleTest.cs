using System.Collections.Generic;
using System.Linq;
using Engine;
using Halvern.Battle;

namespace Tests;

/// <summary>A test that plays a <see cref="Battle"/>; whatever the game keeps goes into a folder of its own.</summary>
public abstract class BattleTest : EngineTest
{
    protected override Platform Platform => new() { DataFolder = Folder };

    /// <summary>All that are out of their pools.</summary>
    internal static List<T> Playing<T>() where T : Component => [.. Scenes.Current.Roots.SelectMany(root => root.FindAll<T>(onlyActive: true))];

    protected static List<Effect> Showing(string effectId) => Playing<Effect>().FindAll(effect => effect.IsPlaying && effect.Data.UniqueId == effectId);
}
