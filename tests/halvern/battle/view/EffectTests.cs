/*
 * Drives battle effects from table rows through their whole life: loading, playing, sounding,
 * stopping, pausing and going back to a pool. The constructor loads a sound and seven effect rows,
 * starts the manager and ticks until the loading is done, so that a test can spawn at once. The
 * rows name templates that the marked methods at the end of EffectTests build, each with a known
 * length. Tests move time on by ticks and then look at states, pool counts and sound sources.
 * EffectContentTests does the same with the templates of the game's own effect table and asks
 * which of them go on until they are stopped.
 */
using System;
using System.Collections.Generic;
using System.IO;
using System.Linq;
using System.Numerics;
using Engine;
using Halvern;
using Halvern.Battle;
using Halvern.Battle.ActorComponents;
using Halvern.Battle.effects;
using Halvern.Battle.Effects;
using Tarn;
using Xunit;

namespace Tests;

public sealed class EffectTests : TableTest
{
    private readonly Promise<NoValue> _loading;

    public EffectTests()
    {
        // The order matters: the sound row and its clip are there before SoundManager starts, and
        // the effect rows before Effects.Init.
        Load(SoundTable.Instance, "UniqueID|Resource|PreemptiveTime", "Bang|Bang|0");
        TestClips.Write(Folder, "Sounds/Bang", 5);
        SoundManager.Instance.Init();
        // Burst and LateBang share the template TestBurst and so one pool; only LateBang and Chime
        // name a sound, LateBang with half a second of delay.
        Load(
            EffectTable.Instance, "UniqueID|Template|Sound|SoundDelay",
            "Burst|TestBurst||0", "LateBang|TestBurst|Bang|0.5", "Loop|TestLoop||0", "Unpausable|TestUnpausable||0", "Frames|TestFrames||0",
            "Band|TestBand||0", "Chime|TestChime|Bang|0");
        // The promise is kept because the first test looks at its state after these six ticks.
        _loading = Effects.Init();
        Tick(6);
    }

    private static EffectManager Effects => EffectManager.Instance;

    /// <summary>
    /// Yields at most one source for each active root: Find gives null where there is none, and
    /// OfType drops it. A source under an inactive root doesn't count.
    /// </summary>
    private static IEnumerable<SoundSource> Sounds => Scenes.Current.Roots.Where(root => root.Active).Select(root => root.Find<SoundSource>()).OfType<SoundSource>();

    [Fact]
    public void All_rows_load_together_and_the_warm_up_leaves_nothing_behind()
    {
        Assert.Equal(PromiseState.Fulfilled, _loading.State);
        Assert.Equal(0, TimerManager.Instance.Count);
        Assert.Null(Scenes.Find<Effect>());
        // Assert.Throws wants the exact type. A second Init is refused, Spawn reports an unknown
        // id as a missing key, and Play reports the same id as a bad argument, as Spawn does with
        // an empty one.
        Assert.Throws<InvalidOperationException>(Effects.Init);
        Assert.Throws<KeyNotFoundException>(() => Effects.Spawn("Other"));
        Assert.Throws<ArgumentException>(() => Effects.Play("Other", default, Quaternion.Identity));
        Assert.Throws<ArgumentException>(() => Effects.Spawn(""));
    }

    /// <summary>
    /// One bad row fails the loading as a whole: Burst is a good row, but can't be spawned
    /// afterwards either. The two cases are a template that doesn't exist and one that has no
    /// effect on it.
    /// </summary>
    [Theory]
    [InlineData("Nowhere", typeof(FileNotFoundException))]
    [InlineData("TestNoEffect", typeof(ArgumentException))]
    public void A_row_without_an_effect_fails_the_loading(string template, Type error)
    {
        // The constructor has already initialised this manager and a second Init would throw, so
        // its object must go before the rows are loaded again.
        Effects.SceneObject.Destroy();
        Load(EffectTable.Instance, "UniqueID|Template", "Burst|TestBurst", $"Bad|{template}");
        var loading = Effects.Init();
        Tick(6);
        Assert.IsType(error, loading.Error);
        Assert.Throws<KeyNotFoundException>(() => Effects.Spawn("Burst"));
    }

    [Fact]
    public void Played_effects_go_back_to_their_pool_and_sound_as_their_own_rows_say()
    {
        Effects.Play("Burst", default, Quaternion.Identity);
        Effects.Play("Burst", default, Quaternion.Identity);
        Effects.PlayHitFX("LateBang", new(7, 8, 9), Quaternion.Identity);
        Tick(25);
        // Two of Burst and one of LateBang make three, because the pool is counted by template and
        // not by row.
        Assert.Equal(3, InPlay("TestBurst"));
        Assert.Empty(Sounds);

        // The delay of half a second isn't over after the first 25 ticks but is after 70. The one
        // sound comes from LateBang and keeps x and y of its place (7, 8, 9).
        Tick(45);
        Assert.Equal(0, InPlay("TestBurst"));
        Assert.Equal(new Vector2(7, 8), Assert.Single(Sounds).Position);
    }

    [Fact]
    public void An_effect_that_is_cut_short_keeps_its_late_sound_to_itself()
    {
        var effect = Started("LateBang");
        Tick(12);
        // Twelve ticks are too early for the sound. The 60 that follow go well past the time at
        // which it would have been due, so silence means that the stop cancelled it.
        effect.StopImmediate();
        Tick(60);
        Assert.Empty(Sounds);
    }

    /// <summary>
    /// The seconds follow from the templates: three sprites at 10 a second take 0.3, a stopped row
    /// of sprites ends at once, and a stopped trail needs its lifetime of 0.5 to fade.
    /// </summary>
    [Theory]
    [InlineData("Frames", false, 0.3f)]
    [InlineData("Frames", true, 0)]
    [InlineData("Loop", true, 0.25f)]
    [InlineData("Band", true, 0.5f)]
    public void Each_kind_takes_its_time_to_end(string id, bool isStopped, float seconds)
    {
        var (effect, stops) = (Started(id), 0);
        effect.OnStopped.AddListener(_ => stops++);
        if (isStopped)
        {
            // Frames would be over after 0.3 seconds and is stopped after one tick. Loop and Band
            // run for 120 ticks first, which shows that they don't end by themselves.
            Tick(id == "Frames" ? 1 : 120);
            Assert.Equal(EffectState.Playing, effect.State);
            effect.Stop();
        }

        var start = Clock.Now;
        // The limit of 120 frames makes an effect that never ends fail at the range below instead
        // of hanging the test.
        for (var frame = 0; frame < 120 && effect.IsPlaying; frame++)
            Tick();
        Assert.InRange(Clock.Now - start, seconds, seconds + 0.06f);
        // The extra ticks give a second OnStopped or a forgotten timer the time to show up.
        Tick(5);
        Assert.Equal(1, stops);
        Assert.Equal(0, TimerManager.Instance.Count);
    }

    [Fact]
    public void A_trail_that_is_played_again_while_it_runs_out_goes_on()
    {
        var effect = Started("Band");
        effect.Stop();
        // Stop only starts the fading, so the effect is still busy here and Play has to call off
        // the end that is under way. A Band that really runs out is back in its pool within 40
        // ticks, as the test of the handed-back effect shows, so 60 are enough to notice.
        effect.Play();
        Tick(60);
        Assert.Equal(EffectState.Playing, effect.State);
    }

    /// <summary>
    /// Both effects have the same particles and differ only in _ignoreTimeScale. The free one ends
    /// between tick 50 and 70; the held one would be over by then too if the pause didn't hold it.
    /// </summary>
    [Fact]
    public void A_pause_holds_all_but_the_effects_that_ignore_it()
    {
        var (held, free) = (Started("Burst"), Started("Unpausable"));
        TimeHelper.Instance.Pause();
        Tick(50);
        Assert.True(free.IsPlaying);
        Tick(20);
        Assert.False(free.IsPlaying);
        Assert.True(held.IsPlaying);
    }

    [Fact]
    public void An_effect_that_is_handed_back_runs_out_where_it_is()
    {
        var (effect, anchor) = (Effects.Spawn("Band"), new SceneObject("Anchor").AddToScene().Transform);
        (effect.Binder, effect.BindingType) = (anchor, EffectBindingType.PosRot);
        effect.Play();
        (anchor.Position, anchor.Heading) = (new(1, 2, 3), 40);
        // One tick lets the effect take over the anchor's place and heading before it is handed
        // back.
        Tick();
        Effects.Despawn(effect);
        // Handing back twice must do no harm, and the trail must still run out only once.
        Effects.Despawn(effect);
        anchor.Position = default;
        Tick(20);
        // The anchor has moved to the origin, but the effect stays where it was let go. It took x
        // and y from the anchor and not the z of 3: its own z is -300.
        Assert.Equal(new Vector3(1, 2, -300), effect.Transform.Position);
        Assert.Equal(40, effect.Transform.Heading, 0.01f);
        Tick(20);
        Assert.Equal(0, InPlay("TestBand"));
    }

    /// <summary>
    /// Effects are pooled, so a holder may keep a reference to one that now plays for somebody
    /// else. Neither the old slot nor the old management may stop it then.
    /// </summary>
    [Fact]
    public void A_slot_never_stops_an_effect_that_went_on_to_another_holder()
    {
        var (first, second, slot) = (Spawn(new EffectManagement()), Spawn(new EffectManagement()), new EffectSlot());
        var effect = first.Play("Loop", first.Transform, EffectBindingType.Pos, scale: 2);
        slot.Hold(effect);
        // The template's own scale of 1.5 times the asked 2 gives 3.
        Assert.Equal(new Vector3(3), effect.Transform.LocalScale);
        first.Play("Burst", first.Transform, EffectBindingType.Pos);
        Tick(70);
        Assert.Equal(0, InPlay("TestBurst"));

        // This returns the loop to its pool, and the next Play hands out the very same object,
        // which Assert.Same confirms. Without that the two late calls below would prove nothing.
        first.OnDespawn();
        Assert.False(slot.IsPlaying);
        Assert.Same(effect, second.Play("Loop", second.Transform, EffectBindingType.Pos));
        slot.Stop();
        first.OnDespawn();
        Assert.Equal(EffectState.Playing, effect.State);
        // Back at the template's 1.5: the scale of the former holder must not stick to a pooled
        // effect.
        Assert.Equal(new Vector3(1.5f), effect.Transform.LocalScale);
    }

    [Fact]
    public void An_interface_effect_grows_on_the_stone_icon_and_chimes_at_the_camera()
    {
        // The effect needs this scene: it becomes a child of the icon, and its sound is placed at
        // x and y of the camera with the main tag.
        var icon = new SceneObject("Icon", Place.Fill());
        new SceneObject("PowerStoneIndicator", Place.Screen(), new Canvas()) { Children = [icon] }.AddToScene();
        new SceneObject("Eye") { Tag = Camera.MainTag, At = new(9000, 500, -1000), Components = [new Camera()] }.AddToScene();
        var effect = Started("Chime");
        Tick(30);
        Assert.Same(icon, effect.SceneObject.Parent);
        Assert.Equal(70, effect.SceneObject.Rectangle.Width, 0.1f);
        Assert.Equal(new Vector2(9000, 500), Assert.Single(Sounds).Position);
        Tick(37);
        Assert.False(effect.IsPlaying);

        // With the icon hidden there is nothing to grow on: the image stays off and the effect is
        // over after one tick.
        icon.Active = false;
        var unseen = Started("Chime");
        Assert.False(unseen.Require<Image>().Enabled);
        Tick();
        Assert.False(unseen.IsPlaying);
    }

    private static int InPlay(string template) => PoolManager.Instance[Template.At($"Effects/{template}")!].ActiveCount;

    private static Effect Started(string id)
    {
        var effect = Effects.Spawn(id);
        effect.Play();
        return effect;
    }

    /// <summary>
    /// Nothing is emitted before the effect starts it. The Duration of 0.1 is not the length of the
    /// effect: Unpausable still plays after 50 ticks and is over by 70.
    /// </summary>
    private static ParticleSystem OneSecond() => new() { PlaysAtOnce = false, Loops = false, Duration = 0.1f, Bursts = [(0, 1)] };

    [Template("Effects/TestBurst")]
    private static SceneObject Burst() => new("Burst") { Components = [new ParticleEffect(), OneSecond()] };

    [Template("Effects/TestUnpausable")]
    private static SceneObject Unpausable() => new("Unpausable") { Components = [new ParticleEffect { _ignoreTimeScale = true }, OneSecond()] };

    [Template("Effects/TestLoop")]
    private static SceneObject Looping()
    {
        SceneObject loop = new Halvern.Templates.Looping("Loop") { Parts = [new Halvern.Templates.ReachRing { Radius = 10, Seconds = 0.5f }] };
        // A scale other than 1 lets the slot test tell a return to the template's scale from a
        // plain reset to 1.
        loop.Transform.LocalScale = new(1.5f);
        return loop;
    }

    [Template("Effects/TestFrames")]
    private static SceneObject Frames() => new("Frames")
    {
        Components = [new SpriteEffect { _frameRate = 10, _frames = [.. Enumerable.Repeat(Sprite.Of(Texture.White), 3)] }, new SpriteRenderer()],
    };

    [Template("Effects/TestBand")]
    private static SceneObject Band() => new("Band") { Components = [new TrailEffect(), new Trail { Lifetime = 0.5f }] };

    [Template("Effects/TestChime")]
    private static SceneObject Chime() => new("Chime", new Rectangle(), new UIEffect { _sizeRate = 5 }, new Image());

    [Template("Effects/TestNoEffect")]
    private static SceneObject NoEffect() => new("NoEffect");
}

public sealed class EffectContentTests : EngineTest
{
    /// <summary>
    /// The rows that must still play after ten seconds. Their order here is free, since both sides
    /// are sorted before they are compared.
    /// </summary>
    private static readonly string[] Loops =
    [
        "Skill_EnergyShield", "Skill_HyperBooster", "Skill_EmergencyBooster", "Skill_StaticField", "Skill_AcceleratedShield", "Effect_Negative",
        "Stun_Effect", "DisableMoveEffect", "LightningEffect", "Fle_FowardShield", "Trail_Torpedo", "Trail_Flenarret",
    ];

    [Fact]
    public void Only_the_loops_wait_for_a_stop_and_none_plays_unasked()
    {
        Assert.True(EffectTable.Instance.Load(""));
        var effects = EffectTable.Instance.ToDictionary(row => row.UniqueId, row => GameTemplates.Make(row.TemplatePath).Require<Effect>());
        Tick(2);
        // Nobody has called Play yet, so a particle at this point means a system that starts by
        // itself.
        Assert.DoesNotContain(effects.Keys, id => effects[id].SceneObject.FindAll<ParticleSystem>().Any(system => system.Count > 0));

        foreach (var (id, effect) in effects)
        {
            // These effects are made straight from their templates and not by the manager, so the
            // test has to give each its data before Play.
            effect.Init(new(id, "", SoundId: "", SoundDelay: 0));
            effect.Play();
        }
        // 100 ticks of 0.1 are ten seconds, in which whatever isn't a loop must have ended. After
        // the stop, the loops get 1.5 seconds to run out.
        Tick(100, seconds: 0.1);
        Assert.Equal(Loops.Order(), Playing());

        foreach (var effect in effects.Values)
            effect.Stop();
        Tick(15, seconds: 0.1);
        Assert.Empty(Playing());

        // Evaluated anew at each call, so the two assertions see the states of their own moment.
        IEnumerable<string> Playing() => effects.Keys.Where(id => effects[id].IsPlaying).Order();
    }
}
