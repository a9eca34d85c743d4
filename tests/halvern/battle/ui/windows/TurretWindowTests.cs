/*
 * Plays the turret window as a player would, with clicks, drags and keys on its cards and bases,
 * and reads the outcome from a Dock. The Dock holds the power stones, records each turret
 * installed as a pair of base index and name, and gives access to the window, its cards and its
 * bases. Most tests begin with Open, which waits until the window has settled, and then check
 * stones, selection and installed turrets together. The later tests compare layout, texts and
 * pictures with the game's tables.
 */
using System;
using System.Collections.Generic;
using System.Linq;
using System.Numerics;
using Engine;
using Halvern;
using Halvern.Battle.UI;
using Halvern.LobbyNew;
using Halvern.Templates;
using Xunit;

namespace Tests;

public sealed class TurretWindowTests(ServerFixture fixture) : BattleWindowTest(fixture)
{
    // The Standard's cards, for 60, 80 and 110 stones; a new player's torpedoes are locked.
    private const int Vulcan = 0;
    private const int Laser = 1;
    private const int Torpedo = 2;

    [Fact]
    public void A_card_stays_selected_for_one_base_after_another_until_the_stones_run_out()
    {
        // 180 stones pay for exactly three Vulcans at 60.
        var dock = Open(stones: 180);
        // No card is selected yet, so this click must install nothing; base 0 gets its turret
        // later, as the second in the list.
        Mouse.Click(dock.Bases[0]);
        Mouse.Click(dock.Cards[Vulcan]);
        // Base 2 is clicked twice but paid for once. That leaves 180 - 2 * 60 = 60 stones, enough
        // for another Vulcan but not for the Laser at 80.
        foreach (var index in new[] { 2, 2, 0 })
            Mouse.Click(dock.Bases[index]);
        Assert.True(dock.Window.IsPressedButton(Vulcan));
        Assert.Equal([true, false], [dock.Cards[Vulcan].Installable, dock.Cards[Laser].Installable]);

        Mouse.Click(dock.Bases[1]);
        // The stones went to zero with base 1, which also ended the selection, so base 3 stays
        // empty.
        Mouse.Click(dock.Bases[3]);
        Assert.Equal([(2, "Vulcan"), (0, "Vulcan"), (1, "Vulcan")], dock.Installed);
        Assert.Equal(0, dock.PowerStone);
        Assert.False(dock.Window.IsPressedButton(Vulcan));
        Assert.Empty(dock.Values);
    }

    [Fact]
    public void Another_turret_replaces_the_first_at_its_full_price()
    {
        var dock = Open(stones: 200);
        foreach (var widget in new Component[] { dock.Cards[Vulcan], dock.Bases[0], dock.Cards[Laser], dock.Bases[0] })
            Mouse.Click(widget);

        // 200 - 60 - 80 = 60: nothing is paid back for the Vulcan that had to go.
        Assert.Equal(60, dock.PowerStone);
        Assert.Equal(["Base", "LaserVulcan"], dock.Bases[0].SceneObject.Parent!.Children.Select(child => child.Name));
    }

    /// <summary>
    /// 500 stones would pay for the torpedo at 110, so its lock alone stops it; 79 is one stone
    /// short of the Laser.
    /// </summary>
    [Theory]
    [InlineData(Torpedo, 500)]
    [InlineData(Laser, 79)]
    public void A_locked_or_too_dear_card_is_neither_selected_nor_dragged(int card, int stones)
    {
        var dock = Open(stones);
        Drag(dock.Cards[card], Mouse.CenterOf(dock.Bases[0]));

        Assert.Empty(dock.Installed);
        Assert.False(dock.Window.IsPressedButton(card));
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_card_is_pressed_dragged_and_dropped_in_one_move(bool restsOverBase)
    {
        var dock = Open(stones: 200);
        var target = Mouse.CenterOf(dock.Bases[3]);
        Mouse.Press(Mouse.CenterOf(dock.Cards[Laser]));
        // In the second case the pointer last rests 200 units away from the base and is let go
        // over it without a further move, so the place of the release has to count, not the last
        // hover.
        Mouse.Move(restsOverBase ? target : target + new Vector2(0, 200));
        Assert.NotNull(DraggedPicture(dock));
        Mouse.Release(target);

        Assert.Equal([(3, "LaserVulcan")], dock.Installed);
        Assert.Null(DraggedPicture(dock));
    }

    [Fact]
    public void Letting_go_elsewhere_costs_nothing_and_keeps_the_selection_and_hovering_selects_nothing()
    {
        var dock = Open(stones: 200);
        // The Laser is let go over the Vulcan's card, which must neither take over the selection
        // nor cost a stone.
        Drag(dock.Cards[Laser], Mouse.CenterOf(dock.Cards[Vulcan]));
        Pass(0.2f);

        Assert.Equal(200, dock.PowerStone);
        Assert.True(dock.Window.IsPressedButton(Laser));
        Assert.Null(DraggedPicture(dock));
    }

    [Fact]
    public void Of_a_base_and_a_card_in_one_frame_the_base_counts()
    {
        var dock = Open(stones: 200);
        Mouse.Click(dock.Cards[Vulcan]);
        var (card, turretBase) = (Mouse.CenterOf(dock.Cards[Laser]), Mouse.CenterOf(dock.Bases[1]));
        // All four inputs arrive in one frame. Were the card handled first, the Laser would be
        // selected and then installed on base 1 in place of the Vulcan.
        Mouse.Do(new(InputKind.PointerDown, card), new(InputKind.PointerUp, card), new(InputKind.PointerDown, turretBase), new(InputKind.PointerUp, turretBase));

        Assert.Equal([(1, "Vulcan")], dock.Installed);
        Assert.True(dock.Window.IsPressedButton(Vulcan));
    }

    [Fact]
    public void It_closes_only_after_the_first_turret_and_opens_again_with_it()
    {
        var dock = Open(stones: 200);
        // With no turret installed, neither the button, Enter nor Back may close the window.
        Mouse.Click(dock.Window._resumeBlocker);
        PressEnter();
        PressBack();
        Pass(1);
        Assert.True(dock.IsOpen);

        InstallVulcan(dock);
        Assert.True(dock.Window._resumeButtonStartText.Active);
        PressEnter();
        Pass(0.5f);
        Assert.False(dock.IsOpen);

        dock.Open();
        // Back is pressed right after opening, before the window has settled, and must be ignored:
        // the checks two seconds later still find the window in the scene.
        PressBack();
        Pass(2);
        Assert.True(dock.Window._resumeButtonResumeText.ActiveInScene);
        Assert.True(dock.Bases[0].SceneObject.Parent!.Descendant("Vulcan")!.Active);
        Assert.DoesNotContain(dock.Cards, card => card.Selected);
    }

    [Fact]
    public void Escape_in_mid_drag_leaves_no_turret_in_the_air()
    {
        var dock = Open(stones: 200);
        // Back closes the window only once a turret is installed, so one is needed before the drag
        // can be cut short.
        InstallVulcan(dock);
        Mouse.Press(Mouse.CenterOf(dock.Cards[Laser]));
        Mouse.Move(Mouse.CenterOf(dock.Bases[1]));
        PressBack();
        Pass(0.5f);
        // The window is closed by now, so letting go over a free base must not install the Laser.
        Mouse.Release(Mouse.CenterOf(dock.Bases[1]));

        Assert.Single(dock.Installed);
        Assert.Null(DraggedPicture(dock));
    }

    [Fact]
    public void A_pause_window_may_open_over_it_while_it_closes()
    {
        var dock = Open(stones: 200);
        InstallVulcan(dock);
        PressBack();
        var pause = OpenPause(MakeRestart());
        Pass(1);
        Assert.False(dock.IsOpen);

        // This Back has to reach the pause window, although the turret window was still closing
        // when the pause window opened.
        PressBack();
        Pass(1);
        Assert.False(pause.SceneObject.Active);
    }

    [Fact]
    public void A_failed_set_up_stays_failed()
    {
        var window = TurretWindow.Make().AddToScene().Require<TurretManagementWindow>();
        var handler = new Dock(stones: 0);
        // A missing handler throws at once, and that does not count as the failed set-up: the next
        // Init still gets as far as looking up its turrets.
        Assert.Throws<ArgumentNullException>(() => window.Init(null!, Player.Battleship, Player.Turrets));

        var error = Assert.IsType<KeyNotFoundException>(window.Init(handler, Player.Battleship, [new("Std_Nothing", 1)]).Error);
        // Even with good turrets a later Init gives back the very same error, since the first
        // result is kept.
        Assert.Same(error, window.Init(handler, Player.Battleship, Player.Turrets).Error);
    }

    [Fact]
    public void The_panel_lists_only_the_values_that_a_turret_has_and_keeps_its_rows()
    {
        var dock = Open(stones: 200, turretLevel: 2);
        Mouse.Click(dock.Cards[Torpedo]);
        Pass(0.5f);
        Assert.Equal(7, dock.Values.Length);

        Mouse.Click(dock.Cards[Vulcan]);
        Pass(0.5f);
        // Values with a plus sign are left out, so that the five plain figures of the Vulcan can
        // be compared on their own.
        Assert.Equal(["Physical", "480", "261", "1", "4"], dock.Values.Where(value => !value.Contains('+')));
        // The Vulcan fills fewer rows than the torpedo, yet the seven rows made for the torpedo
        // remain.
        Assert.Equal(7, dock.Window.SceneObject.FindAll<TurretAttribute>().Count);
    }

    /// <summary>
    /// The sentences are joined with a bar so that one string can hold several, as in the Vulcan's
    /// row.
    /// </summary>
    [Theory]
    [InlineData("Std_LaserVulcan", "")]
    [InlineData("Std_Vulcan", "Also shoots down torpedoes|20% chance of a critical hit, 150% damage")]
    [InlineData("Std_PlasmaCannon", "200% damage to shields")]
    [InlineData("Dread_BeamCannon", "6% chance to destroy at once")]
    public void What_else_a_turret_does_is_told_in_sentences(string id, string lines) =>
        Assert.Equal(lines, string.Join('|', TurretUpgradeMenuHandler.BuildAdditionalAttributes(TurretTable.Instance.GetTurretData(id, level: 10)!)));

    [Fact]
    public void Its_parts_stand_where_the_tutorial_points()
    {
        var dock = Open(stones: 200, tier: 1);
        AssertInside(new(156, 52, 364, 178), dock.Cards[0].SceneObject);
        AssertInside(new(832, 80, 256, 107), dock.Window._resumeButton);
        Assert.All(dock.Bases, turretBase => AssertInside(new(271, 220, 937, 680), turretBase.SceneObject));

        // Compares the four corners in world coordinates, so the place and scale of the parents
        // count as well; one corner outside the gap is enough to fail.
        static void AssertInside(Rect gap, SceneObject widget)
        {
            var corners = new Vector3[4];
            widget.Rectangle.GetWorldCorners(corners);
            Assert.All(corners, corner => Assert.True(gap.Contains(corner.AsVector2()), $"{widget} reaches {corner}."));
        }
    }

    [Theory]
    [InlineData(0)]
    [InlineData(1)]
    [InlineData(2)]
    public void The_button_and_the_cards_of_every_ship_share_the_middle(int ship)
    {
        var dock = new Dock(stones: 200, ship).Open();
        Pass(2);
        var row = dock.Cards.Select(card => card.SceneObject.Rectangle).Append(dock.Window._resumeButton.Rectangle).ToArray();
        var (left, right) = (row.Min(widget => widget.PointToWorld(new(widget.Rect.Min, 0)).X), row.Max(widget => widget.PointToWorld(new(widget.Rect.Max, 0)).X));
        // The row is centred when its outer edges add up to the width of the view: in a view 1920
        // wide, a left edge at 100 needs a right edge at 1820.
        Assert.Equal(Camera.ViewSize.X, left + right, tolerance: 1);
    }

    [Fact]
    public void Every_ship_has_its_pictures_and_starts_with_the_stones_for_a_turret()
    {
        foreach (var ship in Player.Battleships)
        {
            var turrets = Player.FindTurrets(ship.UniqueId);
            Assert.All(turrets, turret => Assert.NotNull(GameTemplates.Require(turret.Data!.ImagePath).Sample.Descendant("Picture")!.Require<Image>().Sprite));
            foreach (var tier in Enumerable.Range(1, ship.MaxValue).Select(tier => ship.GetData(tier)!))
            {
                var picture = GameTemplates.Require(tier.ImagePath).Sample;
                Assert.NotNull(picture.Require<RawImage>().Texture);
                // Each child of a ship's picture is the place of one turret, so the two counts
                // must agree in every tier.
                Assert.Equal(tier.TurretCount, picture.Children.Count);
                // The window does not close before the first turret is installed. A tier whose
                // starting stones pay for no unlocked turret would therefore hold the player in
                // it.
                Assert.Contains(turrets, turret => !turret.IsLocked && turret.Data!.InstallCost <= tier.BaseStat!.StartingPowerstone);
            }
        }
    }

    /// <summary>
    /// Waits two seconds after opening, because input sent earlier may be ignored.
    /// </summary>
    private static Dock Open(int stones, int tier = 3, int turretLevel = 1)
    {
        var dock = new Dock(stones, ship: 0, tier, turretLevel).Open();
        Pass(2);
        return dock;
    }

    /// <summary>
    /// Spends 60 stones and fills base 0. The tests use it to get a window that may be closed.
    /// </summary>
    private static void InstallVulcan(Dock dock)
    {
        Mouse.Click(dock.Cards[Vulcan]);
        Mouse.Click(dock.Bases[0]);
        Pass(0.5f);
    }

    private static void Drag(TurretButton card, Vector2 to)
    {
        Mouse.Press(Mouse.CenterOf(card));
        Mouse.Move(to);
        Mouse.Release(to);
    }

    /// <summary>
    /// Looks for the Laser's picture by name, so a test that asks for it has to drag that card.
    /// </summary>
    private static SceneObject? DraggedPicture(Dock dock) => dock.Window.SceneObject.Descendant("LaserVulcan");
}
