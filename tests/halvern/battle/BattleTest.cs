namespace Tests;

/// <summary>A test that plays a <see cref="Battle"/>; whatever the game keeps goes into a folder of its own.</summary>
public abstract class BattleTest : EngineTest
{
    protected override Engine.Platform Platform => new() { DataFolder = Folder };
}
