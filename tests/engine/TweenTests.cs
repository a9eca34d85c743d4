/*
 * Tests tweens and sequences on a Lamp whose Light is a plain number. Glow makes a tween that
 * starts by itself unless a Sequence takes it in, and Tick then drives it in frames of 1/60 second
 * unless told otherwise. The tests read the light or position between frames and record callbacks
 * to check their order.
 */
using System;
using System.Collections;
using System.Collections.Generic;
using System.Numerics;
using Engine;
using Xunit;

namespace Tests;

public sealed class TweenTests : EngineTest
{
    private readonly Lamp _lamp;

    public TweenTests() => _lamp = Spawn(new Lamp());

    [Fact]
    public void A_tween_goes_from_where_the_value_is_exactly_to_its_end()
    {
        var done = 0;
        _lamp.Light = 1;
        var tween = Glow(3, 0.5f).WhenDone(() => done++);
        // Set after the tween was made but before its first frame: the start is read only then, so
        // the way goes from 2, not from 1.
        _lamp.Light = 2;

        Tick();
        Assert.Equal(2, _lamp.Light);
        Tick(15);
        // Halfway through the time the value has covered three quarters of the way, 2 + 0.75,
        // because the default ease slows down towards the end.
        Assert.Equal(2.75f, _lamp.Light, 2);
        Tick(20);
        Assert.Equal(3, _lamp.Light);
        Assert.Equal(1, done);
        Assert.True(tween.IsDone);
    }

    [Theory]
    [InlineData(false, 0)]
    [InlineData(true, 1)]
    public void A_pause_holds_only_tweens_on_game_time(bool realTime, float light)
    {
        Clock.Scale = 0;
        Glow(1, 0.1f).OnRealTime(realTime);
        Tick(10);
        Assert.Equal(light, _lamp.Light);
    }

    [Fact]
    public void Legs_go_there_and_back_under_one_ease()
    {
        // Four legs of six frames each: up, down, up, down. That makes three turns and an end at
        // 0.
        Glow(1, 0.1f).Repeated(4).Eased(Ease.Linear);
        var most = 0f;
        var turns = 0;
        var rising = true;
        for (var i = 0; i < 30; i++)
        {
            var before = _lamp.Light;
            Tick();
            most = MathF.Max(most, _lamp.Light);
            if (_lamp.Light != before && _lamp.Light > before != rising)
                (rising, turns) = (!rising, turns + 1);
        }
        Assert.Equal(0, _lamp.Light);
        Assert.Equal(3, turns);
        // A frame may fall just beside the peak, so the highest value seen can stay a little under
        // 1.
        Assert.InRange(most, 0.9f, 1);
    }

    [Fact]
    public void A_sequence_plays_its_parts_in_order_pass_after_pass()
    {
        var told = new List<string>();
        // The move is added second but runs from 0 to 0.1 second beside the first glow, so it ends
        // first. One pass lasts 0.3 second, and 60 frames hold both.
        new Sequence(_lamp)
            .Append(Glow(1, 0.2f).WhenDone(() => told.Add("bright")))
            .Insert(0, _lamp.Transform.MoveTo(new(5, 0, 0), 0.1f).WhenDone(() => told.Add("moved")))
            .Call(() => told.Add("call"))
            .Append(Glow(0, 0.1f).WhenDone(() => told.Add("dark")))
            .Repeated(2)
            .WhenDone(() => told.Add("end"));
        Tick(60);

        Assert.Equal("moved, bright, call, dark, moved, bright, call, dark, end", string.Join(", ", told));
        Assert.Equal(0, _lamp.Light);
    }

    [Fact]
    public void What_a_sequence_calls_may_end_it()
    {
        var ends = 0;
        var sequence = new Sequence(_lamp);
        // A frame of one second covers all three parts, but they are played by their times: the
        // kill at 0.1 must stop the glow due at 0.2, though that was added first. A killed
        // sequence does not report its end.
        sequence.Insert(0.2f, Glow(5, 0.1f)).Insert(0.1f, Glow(1, 0)).Insert(0.1f, _lamp.Transform.MoveTo(new(1, 0, 0), 0).WhenDone(sequence.Kill));
        sequence.WhenDone(() => ends++);
        Tick(2, 1);
        Assert.Equal((1, 0), (_lamp.Light, ends));

        new Sequence().Append(Glow(5, 1)).Append(_lamp.Transform.MoveTo(default, 1));
        Tick(10);
        var held = _lamp.Light;
        // Takes out only the glow. The sequence runs on, and its second part still brings the
        // position to 0.
        Tweens.Kill(_lamp);
        Tick(20, 0.1);
        Assert.Equal((held, 0), (_lamp.Light, _lamp.Transform.Position.X));
    }

    [Fact]
    public void Killing_leaves_the_value_and_a_destroyed_target_drops_its_tweens()
    {
        var done = false;
        Glow(1, 1).WhenDone(() => done = true);
        Tick(10);
        Tweens.Kill(_lamp);
        var held = _lamp.Light;
        Assert.False(Tweens.IsTweening(_lamp));
        // Longer than the tween's whole second, so one that was still alive would move the light
        // and set done.
        Tick(80);
        Assert.Equal(held, _lamp.Light);

        Glow(1, 0.1f).WhenDone(() => done = true);
        _lamp.SceneObject.Destroy();
        Tick(20);
        Assert.False(done);
        Assert.Empty(Entries);
    }

    [Fact]
    public void A_tween_that_has_ended_starts_again_on_another_way()
    {
        var move = _lamp.Transform.MoveTo(new(1, 0, 0), 0.1f);
        Tick(20);
        // The first frame after a restart shows the new start, 5, before the value moves on to 9.
        move.Restart(new(5, 0, 0), new(9, 0, 0));
        Tick();
        Assert.Equal(5, _lamp.Transform.Position.X);
        Tick(20);
        Assert.Equal(9, _lamp.Transform.Position.X);
    }

    [Fact]
    public void A_shake_comes_to_rest_where_it_began()
    {
        _lamp.Transform.LocalPosition = new(3, 4, 0);
        _lamp.Transform.Shake(0.5f, new(10, 10, 0));
        Tick(10);
        Assert.NotEqual(new Vector3(3, 4, 0), _lamp.Transform.LocalPosition);
        Tick(40);
        Assert.True(Maths.Approximately(new Vector3(3, 4, 0), _lamp.Transform.LocalPosition));
    }

    [Fact]
    public void A_frame_task_waits_for_a_tween()
    {
        var lightAfter = 0f;
        IEnumerator Wait()
        {
            yield return Glow(1, 0.2f);
            lightAfter = _lamp.Light;
        }

        _lamp.StartTask(Wait());
        Tick(20);
        Assert.Equal(1, lightAfter);
    }

    /// <summary>
    /// Names the lamp as the target, which is how Tweens.Kill and IsTweening find the tween.
    /// </summary>
    private Tween<float> Glow(float to, float seconds) => _lamp.Animate(() => _lamp.Light, value => _lamp.Light = value, to, seconds);

    private sealed class Lamp : Component
    {
        public float Light { get; set; }
    }
}
