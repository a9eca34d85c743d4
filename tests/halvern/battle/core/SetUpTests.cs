/*
 * Calls StageManager.Init by hand with a background or an enemy that does not exist, and checks
 * that the promise it returns carries the error. The nested controller requests the enemy in
 * OnInit and fails the test in OnStart, so a battle that starts regardless is noticed.
 */
using System.Collections;
using System.Collections.Generic;
using Engine;
using Halvern;
using Halvern.Battle;
using Halvern.Battle.StageControllers;
using Halvern.Templates;
using Tarn;
using Xunit;

namespace Tests;

public sealed class SetUpTests : BattleTest
{
    [Theory]
    [InlineData("Background_Nowhere", "Cre_Interceptor", "배경을 로드할 수 없습니다.")]
    [InlineData("", "Nobody", "uniqueId: Nobody과 일치하는 Enemy 테이블 레코드가 없습니다.")]
    public void A_step_that_fails_breaks_the_promise_and_no_battle_starts(string place, string enemy, string error)
    {
        Game.Instance.Init(restartOnUnhandledException: false).ThrowIfRejected();
        PlayerManager.Instance.LoadDefaultPlayerData();
        Scenes.Load(nameof(Unready));
        Tick();
        var controller = Scenes.Find<Unready>()!;
        // Must be set before Init, because OnInit reads it when the set-up reaches the controller.
        controller.EnemyId = enemy;
        var setUp = StageManager.Instance.Init(controller, place);
        // The set-up is spread over frames, so the promise needs ticks before it can break.
        Tick(60);

        Assert.Equal(error, setUp.Error?.Message);
    }

    [Scene(nameof(Unready))]
    private static IReadOnlyList<SceneObject> Scene() => BattleScene.Of(new Unready(), Hud.Make(), TurretWindow.Make(), BattleDialogs.Restart());

    /// <summary>Leaves the set-up to the test.</summary>
    private sealed class Unready : StageController
    {
        public string EnemyId { get; set; } = "";

        public override IEnumerator OnInit()
        {
            yield return Stage.LoadEnemyActorsFrameTask([EnemyId]);
        }

        public override void OnStart() => Assert.Fail("The battle has started.");

        public override void OnUpdate()
        {
        }

        /// <summary>
        /// No steps of its own, which leaves the background and OnInit as the sources of failure
        /// here.
        /// </summary>
        protected override IEnumerable<Promise<NoValue>> SetUpSteps() => [];

        protected override void OnBattleshipDied()
        {
        }
    }
}
