using System.Linq;
using System.Numerics;
using Engine;
using Xunit;

namespace Tests;

public sealed class FairWarningTests : BattleTest
{
    private const float ReactionSeconds = 0.3f;
    private static readonly float[] Bearings = [0, 5, -10, 25, -45];

    [Theory]
    [InlineData("Cre_Bomber_B", 0.35f)]
    [InlineData("Cre_Bomber_C", 0.35f)]
    [InlineData("Cre_Bomber_D", 0.35f)]
    [InlineData("Fle_Bomber", 0.35f)]
    [InlineData("Cre_Destroyer", 0.8f)]
    public void A_blow_from_ahead_hurts_who_flies_on_and_less_who_turns_away(string id, float shareLeft)
    {
        var battle = Battle.Start(new() { Enemies = [id], ShowsConsole = false });

        var flyingOn = Bearings.Sum(bearing => DamageOfOneBlow(bearing, turnsAway: false));
        var turningAway = Bearings.Sum(bearing => DamageOfOneBlow(bearing, turnsAway: true));

        Assert.InRange(flyingOn, 150, 300);
        Assert.InRange(turningAway, 0, shareLeft * flyingOn);

        float DamageOfOneBlow(float bearing, bool turnsAway)
        {
            var hitPoints = battle.Hull.HitPoint;
            var enemy = battle.Deploy(id, 1200 * Maths.Direction(battle.Ship.Transform.Heading + bearing));
            battle.PlayUntil(() => enemy.WindUp.IsRunning);
            battle.Play(ReactionSeconds);
            if (turnsAway)
                battle.Steer(battle.ShipPosition - enemy.Transform.Position.AsVector2());
            battle.Play(4.5f);
            battle.LetGo();
            battle.Stage.Despawn(enemy);
            return hitPoints - battle.Hull.HitPoint;
        }
    }
}
