/*
 * Holds the options that the debug console finds by reflection, in one shared instance. Properties
 * keep their values in Settings and raise PropertyChanged after each write, so that the console
 * can refresh its labels. Methods are cheats that act on the running battle or on the player in
 * the lobby. Each of those first checks that its scene or manager is there and otherwise does
 * nothing, since the console can be opened anywhere. The nested attributes describe an option to
 * the console; its category comes from System.ComponentModel.
 */
using System;
using System.ComponentModel;

namespace Halvern;

using Engine;
using Halvern.Battle;
using Halvern.Battle.ActorComponents;
using Halvern.Battle.Actors;
using Halvern.Battle.UI;
using Tarn.Logging;

public delegate void DebugOptionsPropertyChanged(object sender, string propertyName);

/// <summary>Switches and cheats for developers, as the debug console lists them.</summary>
public sealed class DebugOptions
{
    private const string SkipIntroKey = "DebugOptions.SkipIntro";
    private const string SkipLevelUpPopUpKey = "DebugOptions.SkiplevelUpPopUp";
    private const string LogLevelKey = "DebugOptions.LogLevel";

    /// <summary>
    /// Two of these still fit an int (1,999,999,998), but a third would overflow, which is why Add
    /// caps the sum.
    /// </summary>
    private const int Plenty = 999_999_999;

    /// <summary>What each battleship can get in the lobby.</summary>
    internal static readonly string[][] LobbyFlags =
    [
        [
            "Std_Lobby_TurretUpgrade", "Std_Lobby_SkillUpgrade", "Std_Turret_Torpedo", "Std_Turret_PlasmaCannon",
            "ActiveSkill_EnergyShield", "ActiveSkill_HyperBooster",
        ],
        [
            "Dread_Lobby_TurretUpgrade", "Dread_Lobby_SkillUpgrade", "Dread_Turret_ScatterCannon", "Dread_Turret_BeamCannon",
            "ActiveSkill_HyperBeam", "ActiveSkill_EmergencyBooster",
        ],
        [
            "Nau_Lobby_TurretUpgrade", "Nau_Lobby_SkillUpgrade", "Nau_Turret_BeamCannon", "Nau_Turret_PlasmaCannon",
            "ActiveSkill_AcceleratedShield", "ActiveSkill_EmergencyRepairs",
        ],
    ];

    /// <summary>What the battleship had before it was made invincible.</summary>
    private float _originHitpoint;

    /// <summary>
    /// Keeps Current the only instance, so that listeners and the invincibility cheat share the
    /// same state.
    /// </summary>
    private DebugOptions() { }

    public event DebugOptionsPropertyChanged? PropertyChanged;

    public static DebugOptions Current { get; } = new();

    /// <summary>
    /// The lobby cheats test this before they use Player, which needs an instance of PlayerManager.
    /// </summary>
    private static bool IsInLobby => PlayerManager.HasInstance && Scenes.Current.Name == "Lobby(New)";

    /// <summary>
    /// Null outside a stage, and possibly within one, so callers must check it.
    /// </summary>
    private static Battleship? Battleship => StageManager.HasInstance ? StageManager.Instance.Battleship : null;

    private static PlayerManager Player => PlayerManager.Instance;

    /// <summary>
    /// Here DisplayName means the nested attribute, which hides the one of that name in
    /// System.ComponentModel. The console looks for the nested one. Without a Category the option
    /// is listed under "General".
    /// </summary>
    [DisplayName("Skip Intro")]
    public bool SkipIntro
    {
        // Stored as 1 or 0; a key that was never written reads as off.
        get => Settings.Get(SkipIntroKey, 0) == 1;
        set
        {
            Settings.Set(SkipIntroKey, value ? 1 : 0);
            OnPropertyChanged(nameof(SkipIntro));
        }
    }

    [Category("Lobby")]
    [DisplayName("SkipLevelUpPopUp")]
    public bool SkipLevelUpPopUp
    {
        get => Settings.Get(SkipLevelUpPopUpKey, 0) == 1;
        set
        {
            Settings.Set(SkipLevelUpPopUpKey, value ? 1 : 0);
            OnPropertyChanged(nameof(SkipLevelUpPopUp));
        }
    }

    /// <summary>From which level on messages are written.</summary>
    [DisplayName("Log Level")]
    public LogLevel LogLevel
    {
        get
        {
            // The level is stored by name. Without a stored one, debug builds start at Info and
            // others at Warn.
            var name = Settings.Get(LogLevelKey, Application.IsDebugBuild ? nameof(LogLevel.Info) : nameof(LogLevel.Warn));
            var level = Array.IndexOf(Enum.GetNames<LogLevel>(), name);
            // A name that the enum doesn't know gives -1 and falls back to Warn. Otherwise the
            // position among the names is cast to the level, so the enum's values must run from 0
            // without gaps.
            return level < 0 ? LogLevel.Warn : (LogLevel)level;
        }
        set
        {
            Settings.Set(LogLevelKey, value.ToString());
            OnPropertyChanged(nameof(LogLevel));
        }
    }

    [Category("Battle")]
    [DisplayName("Toggle Game Speed")]
    public void ToggleGameSpeed()
    {
        // Normal speed doubles; a speed other than 1 goes back to 1.
        if (TimeHelper.HasInstance)
            TimeHelper.Instance.TimeScale = TimeHelper.Instance.TimeScale == 1 ? 2 : 1;
    }

    [Category("Battle")]
    [DisplayName("Toggle Damage Text")]
    public void ToggleDamageText()
    {
        if (StageManager.HasInstance)
            DamageTextManager.Instance.Require<Canvas>().Enabled ^= true;
    }

    [Category("Battle")]
    [DisplayName("Increase Power Stone")]
    public void IncreasePowerStone()
    {
        // The pattern covers both a missing battleship and a missing purse.
        if (Battleship?.PowerStoneManagement is { } purse)
            purse.PowerStone = Add(purse.PowerStone, 9_999_999);
    }

    [Category("Battle")]
    [DisplayName("Toggle Invincible")]
    public void ToggleInvincible()
    {
        if (Battleship?.Require<Health>() is not { } health)
            return;
        // Infinite hit points are themselves the mark of invincibility, so no separate flag can
        // get out of step with them. With 300 of 500 points, the first call stores 300 and sets
        // infinity; the next sets 1 and heals 299.
        if (float.IsFinite(health.HitPoint))
        {
            _originHitpoint = health.HitPoint;
            health.Set(float.PositiveInfinity, health.MaxHitPoint);
            return;
        }

        // A heal, so that the gauges hear of it.
        health.Set(1, health.MaxHitPoint);
        // One point is there already, hence the 1 taken off. Max keeps the heal from being
        // negative if less than 1 was stored.
        health.ApplyHeal(MathF.Max(_originHitpoint - 1, 0));
    }

    [Category("Lobby")]
    [DisplayName("Unlock Battleships")]
    public void UnlockBattleships()
    {
        if (!IsInLobby)
            return;
        Player.SetUnlockFlag("Battleship_Dreadnought");
        Player.SetUnlockFlag("Battleship_Nautilus");
    }

    [Category("Lobby")]
    [DisplayName("Upgrade AllSelectedBattleship")]
    public void UpgradeAllSelectedBattleship()
    {
        if (!IsInLobby)
            return;
        // The index of the selected battleship picks the row, so the rows of LobbyFlags must keep
        // the order of the battleships.
        foreach (var flag in LobbyFlags[Player.SelectedBattleshipIndex])
            Player.SetUnlockFlag(flag);

        var ship = Player.Battleship;
        // The cast gives the collection expression a type, which foreach alone can't do. The ship
        // must have at least one module.
        foreach (var info in (UpgradeInfo[])[ship, ship.Modules[0], .. ship.Enhances, .. Player.Turrets, .. Player.Skills])
            info.UpgradeFully();
    }

    [Category("Lobby")]
    [DisplayName("OutGamePowerstone999999999")]
    public void IncreaseOutgamePowerstone() => Reward(powerStones: Plenty);

    [Category("Lobby")]
    [DisplayName("Adamantine999999999")]
    public void IncreaseAdamantine() => Reward(minerals: Plenty);

    [Category("Lobby")]
    [DisplayName("ActPoint999999999")]
    public void IncreaseAP() => Reward(actPoints: 999);

    [DisplayName("Reset All Achievements")]
    public void ResetAchievements() => SocialHelper.Instance.ResetAllAchievements();

    /// <summary>
    /// Setters call this after they have stored the value, because listeners read the property
    /// again.
    /// </summary>
    public void OnPropertyChanged(string propertyName) => PropertyChanged?.Invoke(this, propertyName);

    private static void Reward(int powerStones = 0, int minerals = 0, int actPoints = 0)
    {
        if (!IsInLobby)
            return;
        // Passes the present amounts with the reward added, not the reward alone. A currency left
        // at its default of 0 is thus passed on as it stands.
        ServerManager.Instance.RewardOfCaptainResource(
            Add(Player.Cash(CashType.OutGamePowerstone), powerStones), Add(Player.Cash(CashType.TierUPCash), minerals), Player.ActPoint + actPoints);
    }

    /// <summary>Who asks often has all that there is.</summary>
    private static int Add(int amount, int more) => (int)Math.Min((long)amount + more, int.MaxValue);

    /// <summary>The label in the console.</summary>
    [AttributeUsage(AttributeTargets.Method | AttributeTargets.Property)]
    public sealed class DisplayNameAttribute(string displayName) : System.Attribute
    {
        public string DisplayName { get; } = displayName;
    }

    /// <summary>Lower ones stand first; 0 is the rule.</summary>
    [AttributeUsage(AttributeTargets.Method | AttributeTargets.Property)]
    public sealed class SortAttribute(int priority) : System.Attribute
    {
        /// <summary>
        /// A negative priority lifts an option above those without the attribute, which the console
        /// counts as 0.
        /// </summary>
        public int Priority { get; } = priority;
    }

    /// <summary>The step of a number.</summary>
    [AttributeUsage(AttributeTargets.Property)]
    public sealed class IncrementAttribute(double increment) : System.Attribute
    {
        public double Increment { get; } = increment;
    }

    [AttributeUsage(AttributeTargets.Property)]
    public sealed class NumberRangeAttribute(double min, double max) : System.Attribute
    {
        public double Min { get; } = min;

        public double Max { get; } = max;
    }
}
