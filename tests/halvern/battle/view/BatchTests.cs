/*
 * Measures how many draw batches a crowded battle needs in its worst frame. The test replaces the
 * platform's graphics with a Counter, fills the scene with bursts and shots of many kinds, and
 * reads the highest count at the end. The limit holds only as long as different sprites and
 * effects can share batches.
 */
using System;
using System.Linq;
using System.Numerics;
using Engine;
using Halvern;
using Halvern.Battle;
using Halvern.Battle.Actors;
using Xunit;

namespace Tests;

public sealed class BatchTests : BattleTest
{
    private readonly Counter _counter = new();

    protected override Platform Platform => base.Platform with { Graphics = _counter };

    [Fact]
    public void Ninety_shots_and_bursts_a_second_of_all_kinds_take_under_a_hundred_batches()
    {
        var battle = Battle.Start(new() { Place = "Background_ReefHeart" });
        var bursts = EffectTable.Instance.Where(row => row.UniqueId.Split('_')[0] is "Hit" or "Expl").ToArray();
        var shots = ProjectileTable.Instance.Where(row => row.MuzzleSpeed > 0).ToArray();
        var dice = new Dice(1);
        _counter.IsWatched = true;
        // Three bursts and three shots start in each frame, for 60 frames. The remainders walk
        // through both tables in turn, and the bursts alternate between two depths, so that
        // neighbours differ in kind and layer.
        for (var i = 0; i < 180; i++)
        {
            var (burst, shot) = (bursts[i % bursts.Length], shots[i % shots.Length]);
            EffectManager.Instance.Play(burst.UniqueId, new(dice.InDisc() * 500, i % 2 == 0 ? Depths.Explosions : Depths.BulletHits), Quaternion.Identity);
            Turret.SpawnProjectile(shot, new(300, 200, 0), dice.Between(-150f, 0f)).Init(shot, default, default, default, null);
            if (i % 3 == 2)
                battle.Play();
        }
        // The lower bound of 1 proves that frames reached the counter at all.
        Assert.InRange(_counter.Most, 1, 99);
    }

    private sealed class Counter : IGraphics
    {
        /// <summary>
        /// Glyphs still come from the headless graphics, so that texts are laid out and their
        /// batches are counted too.
        /// </summary>
        private readonly HeadlessGraphics _letters = new();

        public bool IsWatched { get; set; }

        public int Most { get; private set; }

        public int GlyphVersion => 0;

        public Glyph FindGlyph(string font, int codePoint, float size) => _letters.FindGlyph(font, codePoint, size);

        public void Forget(int key)
        {
        }

        public void Draw(DrawList frame) => Most = Math.Max(Most, frame.Batches.Length);
    }
}
