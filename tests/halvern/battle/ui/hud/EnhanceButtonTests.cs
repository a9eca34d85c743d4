/*
 * Clicks the HUD's enhancement buttons and reads back what a player would see. One test works on
 * buttons of a running battle, where purchases take real stones; the others build a lone button
 * through Show, whose purchases raise the count but cost nothing. Marks and Bonuses turn the
 * button's parts into short strings, so that an assertion compares a picture such as "###......."
 * instead of separate components.
 */
using System.Linq;
using Engine;
using Halvern;
using Halvern.Battle.ActorComponents;
using Halvern.Battle.UI;
using Halvern.Templates;
using Tarn.Collections;
using Xunit;
using Phase = Halvern.Battle.UI.BattleshipEnhanceButton.ButtonState;

namespace Tests;

public sealed class EnhanceButtonTests : HudTest
{
    private static readonly ReadOnlyList<int> Price = new([10]);

    [Fact]
    public void Clicks_buy_up_to_the_maximum_also_in_a_pause()
    {
        Open(new() { Stones = 240 });
        TimeHelper.Instance.Pause();
        var (guns, sensor) = (Hud.EnhanceButtons[0], Hud.EnhanceButtons[2]);
        // The first three clicks use up all 240 stones. The fourth finds none left, so the count
        // stays at 3 and the price stays at 130, the cost of the next step.
        for (var i = 0; i < 4; i++)
            Fight.Click(guns);
        Assert.Equal((0, Phase.Disabled, "3", "130"), (Fight.Stones, guns.Phase, guns._count.Value, guns._cost.Value));
        Assert.Equal("###.......", Marks(guns));
        Assert.Equal(["+30% damage", "+12% fire rate"], Bonuses(guns));

        Fight.Stones = 1000;
        // Five steps cost 1000 - 350 = 650. The sixth click must take nothing although 350 stones
        // are left, because the maximum is reached.
        for (var i = 0; i < 6; i++)
            Fight.Click(sensor);
        Assert.Equal((350, Phase.ReachedMaxCount, "#####"), (Fight.Stones, sensor.Phase, Marks(sensor)));
        Assert.Equal((true, false), (sensor._maxCount.ActiveInScene, IsSeen(sensor._cost)));
    }

    [Fact]
    public void Without_a_maximum_one_mark_is_lit_and_there_is_always_more_to_add_up()
    {
        var button = Show(new() { UniqueId = "Battleship_PowerStone", Costs = Price, PowerStoneSensorRange = 5, GenerateCoreValue = 1.12f });
        // The bonuses grow with the count: 12 * 5 = 60, and 12 * 1.12 = 13.44, shown as 13.4.
        // Price has a single entry, yet all twelve clicks must buy.
        for (var i = 0; i < 12; i++)
            Fight.Click(button);
        Assert.Equal(("#", "12", Phase.Enable), (Marks(button), button._count.Value, button.Phase));
        Assert.Equal(["+60 range", "+13.4 recharge"], Bonuses(button));
    }

    [Fact]
    public void A_locked_one_stays_dark_and_only_three_bonuses_show()
    {
        var button = Show(new()
        {
            UniqueId = "Battleship_CoreTech",
            UpgradeValue = 1,
            UnlockFlagId = "Never",
            Costs = Price,
            MaxCount = 3,
            PhysicalDamage = 1,
            OpticalAttackSpeed = 1,
            MaxCoreEnergy = 1,
            GenerateCoreValue = 1,
        });
        // The click must not buy, so the count stays at 0 and each bonus reads +0%. The data sets
        // four bonuses, and the recharge is the one that finds no room.
        Fight.Click(button);
        Assert.Equal((true, Phase.Disabled, "..."), (button._lock.Active, button.Phase, Marks(button)));
        Assert.Equal(["(+0% damage)", "(+0% fire rate)", "(+0% core)"], Bonuses(button));
    }

    private static string Marks(BattleshipEnhanceButton button) =>
        string.Concat(button.SceneObject.FindAll<BattleshipEnhanceButtonIndicator>().Select(mark => IsSeen(mark._active) ? '#' : '.'));

    /// <summary>Faded ones stand in brackets.</summary>
    private static string[] Bonuses(BattleshipEnhanceButton button) =>
    [
        .. from bonus in button.SceneObject.FindAll<BattleshipEnhanceButtonValue>()
           where IsSeen(bonus._value)
           select bonus.Require<Group>().Alpha < 1 ? $"({bonus._value.Value})" : bonus._value.Value,
    ];

    /// <summary>A button in the middle of the screen, for an enhancement that no table has.</summary>
    private BattleshipEnhanceButton Show(BattleshipEnhanceData data)
    {
        Open(new() { ShowsConsole = false });
        var slot = new BattleshipEnhanceManagement.BattleshipEnhanceSlot(Fight.Ship.EnhanceManagement, data);
        var button = EnhanceButtons.Make().AddToScene(Hud._blocker.Parent).Require<BattleshipEnhanceButton>();
        var picture = Resources.Load<Sprite>("icons/plus")!;
        button.Init(slot, picture, picture, picture, Buy, usesCore: false);
        // The button learns of its 100 stones from this call. Buy takes none away, so a price of
        // 10 stays affordable after any number of clicks.
        button.OnPowerStoneModified(100);
        button.Show();
        Fight.Play(2);
        return button;

        // Stands in for the battle's purchase: the count has to rise before the button is told,
        // since the button reads it from the slot.
        void Buy()
        {
            slot.Count++;
            button.OnSlotCountChanged();
        }
    }
}
