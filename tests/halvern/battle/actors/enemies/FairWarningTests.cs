/*
 * Measures whether an enemy's warning leaves time to act, by comparing the damage to a ship that
 * flies on with that to one that steers away. Both theories go through DamageOfBlows, which starts
 * one battle and sums one blow per bearing, first without an escape and then with it. The blows
 * share battle and ship, so each begins by refilling the hull and ends by letting go of the helm
 * and removing the enemy.
 */
using System;
using System.Linq;
using System.Numerics;
using Engine;
using Xunit;

namespace Tests;

public sealed class FairWarningTests : BattleTest
{
    private const float ReactionSeconds = 0.3f;

    [Theory]
    [InlineData("Cre_Bomber_B")]
    [InlineData("Cre_Bomber_C")]
    [InlineData("Cre_Bomber_D")]
    [InlineData("Fle_Bomber")]
    public void A_blast_from_ahead_hurts_who_flies_on_and_less_who_turns_away(string id)
    {
        var (flyingOn, turningAway) = DamageOfBlows(id, bearings: [0, 5, -10, 25, -45], escape: away => away);

        Assert.InRange(flyingOn, 150, 300);
        Assert.InRange(turningAway, 0, 0.35f * flyingOn);
    }

    [Fact]
    public void A_beam_from_behind_hurts_who_flies_on_and_less_who_leaves_its_lane()
    {
        // Swapping the two parts and negating one makes a right angle: away (0, 1) becomes (1, 0),
        // across the beam instead of along it.
        var (flyingOn, leaving) = DamageOfBlows("Cre_Destroyer", bearings: [100, 140, 180, -140, -100], escape: away => new(away.Y, -away.X));

        Assert.InRange(flyingOn, 300, 600);
        Assert.InRange(leaving, 0, 0.6f * flyingOn);
    }

    /// <param name="id">Who strikes.</param>
    /// <param name="bearings">Where it comes from, in degrees from the ship's nose.</param>
    /// <param name="escape">Which way the ship turns, given the way from the enemy to it.</param>
    private static (float FlyingOn, float Escaping) DamageOfBlows(string id, float[] bearings, Func<Vector2, Vector2> escape)
    {
        var battle = Battle.Start(new() { Enemies = [id], ShowsConsole = false });
        return (bearings.Sum(bearing => DamageOfOne(bearing, escapes: false)), bearings.Sum(bearing => DamageOfOne(bearing, escapes: true)));

        float DamageOfOne(float bearing, bool escapes)
        {
            battle.Hull.Set(battle.Hull.MaxHitPoint, battle.Hull.MaxHitPoint);
            // The bearing is added to the present heading, since earlier escapes may have left the
            // ship turned.
            var enemy = battle.Deploy(id, 1200 * Maths.Direction(battle.Ship.Transform.Heading + bearing));
            battle.PlayUntil(() => enemy.WindUp.IsRunning);
            battle.Play(ReactionSeconds);
            if (escapes)
                battle.Steer(escape(battle.ShipPosition - enemy.Transform.Position.AsVector2()));
            battle.Play(4.5f);
            battle.LetGo();
            battle.Stage.Despawn(enemy);
            return battle.Hull.MaxHitPoint - battle.Hull.HitPoint;
        }
    }
}
