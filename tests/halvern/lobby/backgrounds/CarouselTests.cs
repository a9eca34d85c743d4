/*
 * Checks the ship carousel and the models behind all that can be upgraded. The carousel's moves
 * are frame tasks: the selection changes as soon as one starts, while the pivot slides over the
 * following frames.
 */
using System.Linq;
using Engine;
using Halvern;
using Halvern.LobbyNew;
using Halvern.Templates;
using Xunit;

namespace Tests;

public sealed class CarouselTests(ServerFixture fixture) : ProfileTest(fixture)
{
    [Fact]
    public void Paging_selects_a_ship_at_once_and_stops_at_the_ends()
    {
        LobbyStages.Background().AddToScene();
        BackgroundManager.Instance.Load("LobbyBackgrounds/MainMenu");
        var carousel = Assert.IsType<MainBackground>(BackgroundManager.Instance.Current);
        carousel.Set();
        Assert.Equal(["BattleshipModels/Standard_01", "BattleshipModels/Dreadnought_03", "BattleshipModels/Nautilus_03"], Shown());

        // Ship 0 is the first, so paging left changes nothing.
        FrameTasks.Start(carousel.ToLeft(), carousel);
        Assert.Equal(0, Player.SelectedBattleshipIndex);
        FrameTasks.Start(carousel.ToRight(), carousel);
        Assert.Equal(1, Player.SelectedBattleshipIndex);
        Tick(40);
        // For ship 1 the pivot has moved one gap to the left.
        Assert.Equal(-carousel._itemGab, carousel._pivot.Transform.LocalPosition.X, 0.01f);

        // Both start without a frame between them, and paging right from the last ship, 2, stays
        // there.
        FrameTasks.Start(carousel.ToSelect(2), carousel);
        FrameTasks.Start(carousel.ToRight(), carousel);
        Assert.Equal(2, Player.SelectedBattleshipIndex);

        string[] Shown() => [.. carousel._pivot.Children.SelectMany(place => place.Children).Where(model => model.Active).Select(model => model.Origin!.Path)];
    }

    [Fact]
    public void Everything_that_can_be_upgraded_has_a_model()
    {
        foreach (var ship in Player.Battleships)
        {
            for (var tier = 1; tier <= ship.MaxValue; tier++)
            {
                var data = ship.GetData(tier)!;
                var hull = Template.At(data.ModelPath)!.New().FindBelow<ModelRenderer>()!.Model!;
                // The path stands on both sides only so that a failure names the model.
                Assert.Equal((data.ModelPath, data.TurretCount), (data.ModelPath, hull.TurretBases.Length));
            }
        }

        for (var i = 0; i < Player.Battleships.Length; i++)
        {
            string?[] paths =
            [
                .. Player.FindTurrets(i).Select(turret => turret.GetData(1)?.ModelPath),
                .. Player.FindSkills(i).Select(skill => skill.GetData(1)?.ModelPath),
                .. Player.Battleships[i].Enhances.Select(enhance => enhance.GetData(1)?.ModelPath),
            ];
            // A missing path is looked up as "none", so it fails the assertion instead of breaking
            // the lookup.
            Assert.All(paths, path => Assert.True(Template.At(path ?? "none")?.New().FindBelow<ModelRenderer>()?.Model is not null, path));
        }
    }
}
