/*
 * Plays a new profile against a game server in the same process and checks that the two agree
 * afterwards. The base class signs a player in before each test; a further SignIn acts as the next
 * start of the game, which shows what the server kept. Clear sends what the end of a battle sends,
 * CutOffAfter breaks such steps off after a number of requests and signs in again, and
 * CheckNothingMissing then looks for unlocked items that have no id on the server.
 */
using System;
using System.Linq;
using GameServer;
using Halvern;
using Xunit;

namespace Tests;

public sealed class PlayerManagerTests(ServerFixture fixture) : ProfileTest(fixture)
{
    [Fact]
    public void A_new_player_has_one_ship_and_one_mission()
    {
        Assert.Equal(20, Player.ActPoint);
        // Locked items are in the lists from the start, so the tests can reach a ship or turret by
        // its index before it is unlocked.
        Assert.Equal([false, true, true], Player.Battleships.Select(ship => ship.IsLocked));
        Assert.Equal([false, false, true, true], Player.Turrets.Select(turret => turret.IsLocked));
        Assert.Equal([false, true, true], Player.Skills.Select(skill => skill.IsLocked));
        Assert.Equal((0, 1, 0), (Player.Mission.Difficulty, Player.Mission.ChapterNumber, Player.Mission.MissionIndex));
        Assert.Equal((true, false), (Player.Mission.ServerId > 0, Player.ExtraMission.ServerId > 0));
        Assert.Equal(500, Player.AdRewardValue);
    }

    /// <summary>The game takes what the server lists by its place, so that otherwise paid levels would change hands.</summary>
    [Fact]
    public void The_server_lists_enhances_and_skills_in_the_order_of_the_profile()
    {
        for (var i = 0; i < Player.Battleships.Length; i++)
        {
            var ship = Player.Battleships[i];
            Assert.Equal(i, Fleet.PlaceOfBattleship(ship.UniqueId));
            foreach (var items in new UpgradeInfo[][] { ship.Enhances, Player.FindSkills(i) })
            {
                var places = items.Select(item => Fleet.PlaceOfItem(item.UniqueId)).ToArray();
                // One comparison covers order and duplicates: places 0, 2, 1 would sort to 0, 1,
                // 2, and places 0, 1, 1 would shrink to 0, 1.
                Assert.Equal(places.Distinct().Order(), places);
                // An unknown id also has a place, which could happen to fit the order, so it is
                // ruled out separately.
                Assert.DoesNotContain(Fleet.PlaceOfItem("unknown"), places);
            }
        }
    }

    [Fact]
    public void A_mission_played_comes_back_with_the_next_start()
    {
        Player.Mission.PlayCount++;
        Server.StartMission(Player.Mission);
        Assert.Equal(20 - Player.Mission.Data!.Ap, Player.ActPoint);

        Clear(Player.Mission, rank: 2);
        // Clear has moved the cursor on to index 1 by now, so the result of the mission played is
        // read from its chapter.
        Assert.Equal((1, 12.5f), (Player.Mission.Chapter.MissionResults[0].ClearCount, Player.Mission.Chapter.MissionResults[0].BestTime));
        var progress = Progress();

        SignIn();
        Assert.Equal(1, Player.Mission.MissionIndex);
        Assert.Equal(progress, Progress());
        Assert.Equal(2, Player.TotalMissionRank);
    }

    [Fact]
    public void The_server_decides_whether_an_upgrade_happens()
    {
        var vulcan = Player.Turrets[0];
        var cost = vulcan.UpgradeCost;
        Own(powerStones: cost + 1);
        Assert.True(vulcan.Upgrade());
        Assert.Equal((2, 1), (vulcan.UpgradeValue, Player.Cash(CashType.OutGamePowerstone)));

        // This raises the purse in memory only. The server still counts the 1 stone left over, so
        // Upgradable says yes while the server refuses, and the level has to stay at 2.
        Player.SetCash(CashType.OutGamePowerstone, 1_000_000);
        Assert.True(vulcan.Upgradable);
        Assert.False(vulcan.Upgrade());
        Assert.Equal(2, vulcan.UpgradeValue);
        Assert.True(Server.HasFailed);
    }

    [Theory]
    [InlineData(0)]
    [InlineData(1)]
    [InlineData(2)]
    [InlineData(3)]
    [InlineData(4)]
    public void A_mission_end_that_was_cut_off_is_made_good_with_the_next_start(int calls)
    {
        Server.OpenNewMission("Mission_10");
        Player.Mission.Set(9);
        CutOffAfter(calls, () => Clear(Player.Mission, rank: 1));

        // With 0 calls the server never hears of the clear, so the ship stays locked. From 1 call
        // on it knows the clear, and the sign-in has to supply whatever the cut took away: the
        // ship, its items and Mission_11.
        Assert.Equal(calls < 1, Player.Battleships[1].IsLocked);
        Assert.Equal(calls > 0, Player._playerData.FindMission("Mission_11").ServerId > 0);
        CheckNothingMissing();
    }

    [Theory]
    [InlineData(0)]
    [InlineData(1)]
    [InlineData(2)]
    public void A_level_that_was_cut_off_is_made_good_with_the_next_start(int calls)
    {
        var level = Player.Battleship.Modules[0];
        Own(powerStones: 10_000);
        Assert.True(level.Upgrade());
        // The flag is set only after the upgrade has returned. With 1 call the server has the new
        // level but the flag's own requests are cut off, so the next start has to work out the
        // turret from the level.
        CutOffAfter(calls, () =>
        {
            level.Upgrade();
            Player.SetUnlockFlag(level.ReleaseUnlockFlag);
        });

        Assert.Equal(calls > 0, Player.Turrets.Single(turret => turret.UniqueId == "Std_TorpedoLauncher").ServerId > 0);
        CheckNothingMissing();
    }

    [Theory]
    [InlineData("Mission_10", 1)]
    [InlineData("Mission_18", 2)]
    public void A_ship_that_the_server_never_heard_of_joins_with_the_next_start(string missionId, int ship)
    {
        var place = ChapterTable.Instance.GetMissionChapterInfo(missionId);
        Player.Mission.Set(place.Difficulty, place.ChapterIndex + 1, place.MissionIndex);
        // The clear is reported without SetUnlockFlags, so nothing but the recorded result can
        // tell the next start that a ship is due.
        Server.OpenNewMission(Player.Mission);
        Player.Mission.ClearCount = 1;
        Server.EndOfMission(Player.Mission, 60);

        SignIn();
        Assert.True(Player.Battleships[ship] is { ServerId: > 0, IsLocked: false });
        CheckNothingMissing();
    }

    [Fact]
    public void An_enhance_takes_over_what_the_server_knows_of_it()
    {
        var enhance = Player.Battleship.Enhances[1];
        Own(powerStones: enhance.UpgradeCost);
        Assert.True(enhance.Upgrade());
        // The id is kept, then the item is set back to one that has no id and is at level 1.
        // AddEnhance must find the existing record and bring back its id and level 2.
        var known = enhance.ServerId;
        (enhance.ServerId, enhance.UpgradeValue) = (0, 1);

        Assert.False(Server.AddEnhance("Nobody's"));
        Assert.True(Server.AddEnhance(enhance.UniqueId));
        Assert.Equal((known, 2), (enhance.ServerId, enhance.UpgradeValue));
    }

    [Fact]
    public void A_battle_without_a_captain_says_so_first()
    {
        Assert.True(Player.Load().HasValue);
        Server.Release();
        // The same result is looked at twice: it has no value while the notice is open, and gets
        // one after the notice is closed.
        var told = Player.Load();
        Tick(60);
        Assert.Equal((true, false), (NoticeWindow.Instance._message.SceneObject.ActiveInScene, told.HasValue));

        NoticeWindow.Instance._modalWindow.OnBack();
        Tick(60);
        Assert.True(told.HasValue);
    }

    [Fact]
    public void Items_go_to_the_ship_that_they_belong_to()
    {
        foreach (var flag in new[] { "Battleship_Nautilus", "Battleship_Dreadnought" })
            Player.SetUnlockFlag(flag);

        // The server hears nothing of this flag: it belongs to a ship that isn't selected.
        Player._playerData.UnlockFlags.Add("Dread_Turret_ScatterCannon");
        Player.CheackUnlockFlags();
        SignIn();

        Assert.True(Player.FindTurrets("Dreadnought")[2].ServerId > 0);
        Assert.True(Player.HasUnlockFlag("Dread_Turret_ScatterCannon"));
        // The flags were set for Nautilus first, yet the ships come in the order of the profile.
        Assert.Equal(["Standard", "Dreadnought", "Nautilus"], Player.Battleships.Where(ship => ship.ServerId > 0).Select(ship => ship.UniqueId));
    }

    [Fact]
    public void A_flag_is_granted_and_registered_once()
    {
        Line.Calls.Clear();
        // The repeated flag and the empty one must leave no trace. Of the two ids given to
        // InitUnlockFlag below, only the second adds a flag to the end of the list.
        Player.SetUnlockFlags(["Mission_Hard", "UnlockSlot2", "Mission_Hard", ""]);
        Player.InitUnlockFlag("Std_TorpedoLauncher");
        Player.InitUnlockFlag("Std_Turret_Torpedo");

        Assert.Single(Line.Calls);
        Assert.Equal(["Mission_Hard", "UnlockSlot2", "Std_Turret_Torpedo"], Player._playerData.UnlockFlags[^3..]);
        Assert.True(Player._playerData.FindMission("Mission_31").ServerId > 0);
    }

    [Fact]
    public void No_load_that_failed_lets_the_player_in()
    {
        // Three requests get through, so the login breaks off on its way and not at its first
        // step.
        Line.Left = 3;
        Assert.False(Player.Login().HasValue);
        Assert.True(Server.HasFailed);
    }

    /// <summary>What the end of a battle does, in its order.</summary>
    private static void Clear(MissionInfo mission, int rank)
    {
        mission.Rank = rank;
        mission.ClearCount++;
        Server.EndOfMission(mission, 12.5f);
        // The server is sent new totals, not differences: 100 stones are added to what the purse
        // holds, and the other two values go out unchanged.
        Server.RewardOfCaptainResource(Player.Cash(CashType.OutGamePowerstone) + 100, Player.Cash(CashType.TierUPCash), Player.ActPoint);
        // The flags are those of the mission just cleared, so they must be read before the cursor
        // moves below.
        Player.SetUnlockFlags(mission.Data!.UnlockFlags);
        // After the last mission of a chapter comes the first of the next: from index 9 of chapter
        // 1 the cursor goes to chapter 2, index 0. The difficulty stays the same.
        if (mission.MissionIndex + 1 < mission.Chapter.MissionResults.Length)
            mission.Set(mission.MissionIndex + 1);
        else
            mission.Set(mission.Difficulty, mission.ChapterNumber + 1, 0);
        Server.OpenNewMission(mission);
    }

    /// <summary>Ends the program after some calls to the server, and starts it again.</summary>
    private void CutOffAfter(int calls, Action steps)
    {
        (Line.Left, Line.End) = (calls, new KilledException());
        // Whatever the steps throw is swallowed, and they may also run to their end when `calls`
        // covers all their requests. The line has to be opened again before the sign-in, which
        // needs it.
        Record.Exception(steps);
        Line.Left = int.MaxValue;
        SignIn();
    }

    private static void CheckNothingMissing()
    {
        for (var i = 0; i < Player.Battleships.Length; i++)
        {
            var ship = Player.Battleships[i];
            // A locked item, or one of a locked ship, needs no id on the server. The ship itself
            // is checked by the same rule.
            Assert.All([ship, .. Player.FindSkills(i), .. Player.FindTurrets(i)],
                (UpgradeInfo item) => Assert.True(ship.IsLocked || item.IsLocked || item.ServerId > 0, item.ToString()));
        }
    }

    /// <summary>
    /// Derives straight from Exception, so a handler for HttpRequestException doesn't take the end
    /// of the program for a dead line.
    /// </summary>
    private sealed class KilledException : Exception;
}
