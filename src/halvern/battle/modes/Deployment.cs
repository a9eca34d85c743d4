namespace Halvern.Battle.StageControllers;

/// <summary>Sends the enemies of a wave into the battle, each at its time.</summary>
public sealed class Deployment(StageManager stage, bool isSurvival = false)
{
    private int _currentEnemyIndex;

    /// <summary>The wave's clock; whoever plays the wave moves it.</summary>
    public float ElapsedTime { get; set; }

    /// <summary>Deploys all that are due, and answers whether the wave is all out.</summary>
    public bool DeployEnemies(WaveEnemyInfo[] schedule, float level)
    {
        for (; _currentEnemyIndex < schedule.Length; _currentEnemyIndex++)
        {
            var (timeStamp, enemyId, position) = schedule[_currentEnemyIndex];
            if (ElapsedTime < timeStamp)
                return false;
            stage.DeployEnemy(enemyId, level, position, isSurvival);
        }
        return true;
    }

    /// <summary>Makes ready for another wave.</summary>
    public void Rewind(float elapsedTime = 0) => (_currentEnemyIndex, ElapsedTime) = (0, elapsedTime);
}
