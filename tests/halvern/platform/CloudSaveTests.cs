/*
 * Saves and loads games through the cloud helper, with the data folder set to the test's own
 * folder. Calls return promises, which Settled gives time to finish before their result or error
 * is read.
 */
using System;
using System.IO;
using Engine;
using Halvern;
using Tarn;
using Xunit;

namespace Tests;

public sealed class CloudSaveTests : EngineTest
{
    protected override Platform Platform => new() { DataFolder = Folder };

    private static CloudSaveHelper Cloud => CloudSaveHelper.Instance;

    [Fact]
    public void A_saved_game_comes_back()
    {
        // A name that was not saved loads as an empty array, not as an error.
        Assert.Empty(Settled(Cloud.Load("Other.bin")).Result!);
        Assert.True(Settled(Cloud.Save("PlayerData.bin", [1, 2, 3])).HasValue);
        Assert.Equal([1, 2, 3], Settled(Cloud.Load("PlayerData.bin")).Result!);
    }

    [Theory]
    [InlineData("")]
    [InlineData("..")]
    [InlineData("../settings.txt")]
    [InlineData("a\\b")]
    [InlineData("/etc/passwd")]
    public void A_saved_game_stays_in_its_folder(string name)
    {
        Assert.Equal("BadInputError", Settled(Cloud.Load(name)).Error?.Message);
        Assert.Equal("BadInputError", Settled(Cloud.Save(name, [1])).Error?.Message);
        // An empty folder shows that the refusal comes before anything is created.
        Assert.Empty(Directory.GetFileSystemEntries(Folder));
    }

    [Fact]
    public void A_commit_that_fails_is_rejected_with_its_status()
    {
        // A plain file takes the name of the folder, so that the save cannot be written.
        File.WriteAllText(Path.Combine(Folder, "SavedGames"), "");
        Assert.Equal("InternalError", Settled(Cloud.Save("PlayerData.bin", [1])).Error?.Message);
    }

    [Fact]
    public void The_developers_stand_in_answers_late()
    {
        var dummy = new CloudSaveHelper.DummyCloudSaveHelperImplementation(Cloud);
        Assert.Throws<ArgumentException>(() => dummy.Load(""));
        Assert.Throws<ArgumentException>(() => dummy.Load("../PlayerData.bin"));
        // The dummy answers null for an unknown name, unlike the empty array above.
        Assert.Null(Settled(dummy.Load("a")).Result);
        var saving = dummy.Save("a", [7]);
        Assert.False(saving.HasValue);
        Settled(saving);
        Assert.Equal([7], Settled(dummy.Load("a")).Result!);
    }

    private static Promise<T> Settled<T>(Promise<T> promise)
    {
        Tick(70);
        return promise;
    }
}
