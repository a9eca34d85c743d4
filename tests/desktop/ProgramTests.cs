/*
 * Plays a first session on a virtual desktop, then a second one from the published build, and
 * checks that the same captain comes back. VirtualDesktop gives the game the test's Folder as its
 * home, so the test can read the settings file and the server's database there. Await polls until
 * something shows on the screen or in a file, and Close ends a session. The first start must come
 * before the second, which publishes without building.
 */
using System;
using System.IO;
using System.Numerics;
using Halvern;
using Microsoft.Data.Sqlite;
using Xunit;

namespace Tests;

/// <summary>The whole program, released and started by <c>./play</c>, as a new player meets it.</summary>
[Trait("Needs", "Window")]
public sealed class ProgramTests : FolderTest
{
    private static readonly Vector2 SkipButton = new(1787, 69);
    private static readonly Vector2 TurretsButton = new(1790, 770);

    private string DataFolder => Path.Combine(Folder, ".local/share/Nimbrel");

    [Fact]
    public void A_new_player_gets_into_the_tutorial_and_comes_back_as_the_same_captain()
    {
        Assert.SkipUnless(OperatingSystem.IsLinux(), "needs an X server");
        // A sound card that takes no more after a moment. The game must not wait for it, not even to close.
        File.WriteAllText(Path.Combine(Folder, ".asoundrc"), "pcm.!default { type file slave.pcm null file '| exec tail --pid=$PPID -f /dev/null' }");
        using var desktop = new VirtualDesktop(home: Folder);
        desktop.Play();
        desktop.Await("an end of the introduction", HasSeenIntroduction, meanwhile: () => desktop.Click(SkipButton));
        desktop.Await("an operator's voice", () => desktop.Shows(Palette.Voice));

        desktop.Press("F11");
        desktop.Await("a game that fills the screen", () => desktop.IsFullScreen && !desktop.Shows(VirtualDesktop.Letter));
        desktop.Press("alt+Tab");
        desktop.Await("the letter in front of the game", () => desktop.Shows(VirtualDesktop.Letter));
        desktop.Press("alt+Tab");
        desktop.Await("a pointer at the Vulcan", () => desktop.Shows(Palette.Holo, onTheLeft: true), meanwhile: () => desktop.Click(TurretsButton));
        Close(desktop);

        var captain = Captain();
        desktop.PlayPublished();
        desktop.Await("an operator's voice", () => desktop.Shows(Palette.Voice));
        Close(desktop);
        Assert.Equal(captain, Captain());
    }

    /// <summary>
    /// Has to run before the next start, because the shell's redirection empties the output file
    /// each time the game is started.
    /// </summary>
    private static void Close(VirtualDesktop desktop)
    {
        Assert.Equal(0, desktop.Close());
        Assert.DoesNotMatch("(?m)^(Error|Assertion|Exception): ", desktop.Output);
    }

    private bool HasSeenIntroduction()
    {
        var settings = Path.Combine(DataFolder, "settings.txt");
        return File.Exists(settings) && File.ReadAllText(settings).Contains(InitGame.IntroductionSeen);
    }

    /// <summary>Everybody whom the game's own server knows.</summary>
    private string Captain()
    {
        // Without pooling, the file is really closed when the connection is disposed, before the
        // game opens it again.
        using var database = new SqliteConnection($"Data Source={DataFolder}/GameServer/captains.db;Pooling=False");
        database.Open();
        using var command = database.CreateCommand();
        // Joins all rows into one string, so a second captain would show as well as a changed one.
        // An empty table gives DBNull, on which the cast throws.
        command.CommandText = "SELECT group_concat(id || ' ' || secret) FROM captain";
        return (string)command.ExecuteScalar()!;
    }
}
