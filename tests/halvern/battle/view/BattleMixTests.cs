/*
 * Plays a minute of heavy battle, mixes its sound frame by frame and measures whether hits on the
 * hull can be heard through the noise. The test class is itself the sound output: Open hands it
 * the mixer, and the test then asks that mixer for samples after each battle frame. Listeners set
 * up in StartBusyBattle count shots and note the frame of each hit, while StirUp adds the enemies'
 * share. The levels around those frames are finally compared with the levels of the rest.
 */
using System;
using System.Collections.Generic;
using System.IO;
using System.Linq;
using System.Numerics;
using System.Runtime.InteropServices;
using Content.Sounds;
using Engine;
using Halvern;
using Halvern.Battle;
using Halvern.Battle.ActorComponents;
using Halvern.Battle.Actors;
using Xunit;

namespace Tests;

/// <summary>
/// Listens to a busy minute of battle. It is left beside the test program as busy-minute.f32, to be heard with
/// <c>play -r 48000 -c 2 busy-minute.f32</c>.
/// </summary>
public sealed class BattleMixTests : BattleTest, ISoundOutput
{
    private const int Rate = 48000;
    private const int Frames = 60 * 30;
    /// <summary>
    /// 48000 / 30 = 1600 samples for each side of the stereo sound.
    /// </summary>
    private const int SamplesPerFrame = Rate / 30;

    /// <summary>The ear takes in a single sound within 0.2 seconds.</summary>
    private const int MomentFrames = 6;

    /// <summary>
    /// Left and right samples alternate, so the minute takes 2 * 1800 * 1600 = 5,760,000 values.
    /// </summary>
    private readonly float[] _mix = new float[2 * Frames * SamplesPerFrame];
    /// <summary>
    /// Frame numbers at which the hull's hit points changed.
    /// </summary>
    private readonly List<int> _knocks = [];
    private VoiceMixer _mixer = null!;
    private int _frame;
    private int _shots;

    protected override Platform Platform => base.Platform with { Sound = this };

    bool ISoundOutput.Open(VoiceMixer mixer) => (_mixer = mixer) is not null;

    [Fact]
    public void Forty_shots_a_second_neither_clip_nor_drown_a_hit_on_the_hull()
    {
        var battle = StartBusyBattle();
        var mostVoices = 0;
        // The counter is a field because the hull's listener reads it during Play to date a knock.
        for (; _frame < Frames; _frame++)
        {
            StirUp(battle);
            battle.Play();
            mostVoices = Math.Max(mostVoices, Sounds.VoicesTaken);
            // Mixing right after each frame keeps the sound in step with the battle: frame n fills
            // the 3200 values from 3200 * n on.
            _mixer.Mix(_mix.AsSpan(2 * _frame * SamplesPerFrame, 2 * SamplesPerFrame), Rate);
        }
        File.WriteAllBytes(Path.Combine(AppContext.BaseDirectory, "busy-minute.f32"), MemoryMarshal.AsBytes(_mix.AsSpan()));

        var power = Loudness.PowerOf([Side(0), Side(1)], Rate);
        // Frames within 12 of a knock, or 0.4 seconds, are left out, so that the knocks do not
        // raise the noise they are measured against. The last six frames are left out because
        // their moment would reach past the end.
        var din = Enumerable.Range(0, Frames - MomentFrames)
            .Where(frame => _knocks.All(knock => Math.Abs(frame - knock) > 2 * MomentFrames)).Select(LevelAt).Order().ToArray();
        // The median stands for the usual noise, and the value at 95 percent for its loud moments.
        var (usual, loud) = (din[din.Length / 2], din[din.Length * 95 / 100]);
        var (faintestKnock, peak) = (_knocks.Min(LevelAt), _mix.Max(MathF.Abs));
        var report = $"{_shots / 60} shots a second, {_knocks.Count} knocks, at most {mostVoices} voices, peak {peak:0.00}; "
            + $"din {usual:0.0} dB, seldom above {loud:0.0}; faintest knock {faintestKnock:0.0}";
        TestContext.Current.TestOutputHelper!.WriteLine(report);

        // A quiet battle would pass the later checks without proving anything. An orb every 53
        // frames makes 34 in 1800 frames, so 30 knocks leave room for a few that miss.
        Assert.True(_shots >= 40 * 60 && _knocks.Count >= 30, report);
        Assert.True(peak < 0.95f && mostVoices < 56, $"The mixer has no room left: {report}");
        Assert.True(faintestKnock > usual + 3 && faintestKnock > loud, $"The knock drowns: {report}");

        // The power of the 9600 samples is averaged before it is turned into decibels; averaging
        // decibels would give quiet samples too much weight.
        double LevelAt(int frame) => Loudness.Decibels(new ArraySegment<double>(power, frame * SamplesPerFrame, MomentFrames * SamplesPerFrame).Average());
    }

    private Battle StartBusyBattle()
    {
        var battle = Battle.Start(new()
        {
            Ship = "Dreadnought",
            Tier = 6,
            Turrets = ["Dread_Vulcan", "Dread_Vulcan", "Dread_Vulcan", "Dread_LaserVulcan", "Dread_ScatterCannon", "Dread_BeamCannon"],
            Templates = [PracticeTarget.Path, "Turrets/PlasmaCannon", "Turrets/TorpedoLauncher"],
        });
        battle.Anchor();
        battle.Install(6, "Std_PlasmaCannon");
        battle.Install(7, "Std_TorpedoLauncher");
        // OfType passes over empty places, which are null.
        foreach (var turret in battle.Ship.Require<TurretManagement>().Turrets.OfType<Turret>())
        {
            turret.TurretStat.AddModifier(StatAttributeType.AttackSpeed, AttributeModifierType.Base, 1);
            turret.TurretProjectileLauncher.OnBursted.AddListener(_ => _shots++);
        }
        PracticeTarget.At(battle, new(-260, 60));
        PracticeTarget.At(battle, new(260, -60));
        // Any change of the hull's hit points counts as a knock.
        battle.Hull.OnHitPointChanged.AddListener(_ => _knocks.Add(_frame));
        MusicManager.Instance.Play(Resources.Load<AudioClip>("Musics/Boss_Creature")!);
        return battle;
    }

    /// <summary>What the enemies add: a kill and its stone each second, and now and then a shot that hits.</summary>
    private void StirUp(Battle battle)
    {
        var near = battle.ShipPosition + new Vector2(0, 300);
        // 31 and 53 have no common factor, so the hits fall at ever different points of the kill
        // and stone sounds and meet the kill again only after 1643 frames.
        if (_frame % 31 == 0)
            SoundManager.Instance.Play("Expl_Creature", near);
        if (_frame % 31 == 15)
            SoundManager.Instance.Play("Stone_Gain_S", battle.ShipPosition);
        if (_frame % 53 != 0)
            return;

        var orb = ProjectileTable.Instance.GetProjectileData("Cre_Orb")!;
        SoundManager.Instance.Play("Shot_Creature", near);
        // The orb starts 300 above the ship and is turned by 180 degrees to fly down at it.
        Turret.SpawnProjectile(orb, new(near, 0), rotation: 180).Init(orb, ActorHandle.Null, ActorHandle.Null, default, null);
    }

    private float[] Side(int side) => [.. Enumerable.Range(0, _mix.Length / 2).Select(i => _mix[2 * i + side])];
}
