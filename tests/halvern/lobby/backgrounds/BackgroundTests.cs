/*
 * Checks that the background manager keeps one background at a time, and how its scan line moves.
 * The constructor adds the stage to the scene before it asks for the manager's instance, and the
 * tests then work on that instance.
 */
using System.IO;
using System.Linq;
using Engine;
using Halvern.LobbyNew;
using Halvern.Templates;
using Xunit;

namespace Tests;

public sealed class BackgroundTests : EngineTest
{
    private readonly BackgroundManager _manager;

    public BackgroundTests()
    {
        LobbyStages.Background().AddToScene();
        _manager = BackgroundManager.Instance;
    }

    [Fact]
    public void One_background_is_loaded_at_a_time_and_filmed_once_a_frame()
    {
        _manager.Load("LobbyBackgrounds/PrevMainMenu");
        var first = _manager.Current!;
        _manager.Load("LobbyBackgrounds/PrevMainMenu");

        // Loading the same path again still replaces the background.
        Assert.False(first.Exists());
        Assert.Single(Scenes.Current.Roots, root => root.Find<Background>() is not null);
        var pictures = 0;
        _manager.Current!._camera.Drawn += () => pictures++;
        Tick(3);
        Assert.Equal(3, pictures);

        Assert.Equal("LobbyBackgrounds/None 파일을 찾을 수 없습니다.", Assert.Throws<FileNotFoundException>(() => _manager.Load("LobbyBackgrounds/None")).Message);
        // A failed load leaves no background behind, and Unload must cope with that.
        Assert.Null(_manager.Current);
        _manager.Unload();
    }

    [Theory]
    [InlineData(60, -1, 1 / 60f)]
    [InlineData(0, 0, 12)]
    public void The_bright_band_scrolls_out_at_the_end_and_in_again(float tiles, float low, float high)
    {
        _manager.ScanLineScrollTileAmount = tiles;
        // Samples ten seconds of frames. With 0 tiles the lowest phase must lie near 0 and the
        // highest between 9.9 and 12.
        var phases = Enumerable.Range(0, 600).Select(_ =>
        {
            Tick();
            return _manager._rawImage.Material.GetFloat("_T");
        }).ToList();

        Assert.InRange(phases.Min(), low - 0.001f, low + 0.05f);
        Assert.InRange(phases.Max(), high - 2.1f, high);
    }
}
