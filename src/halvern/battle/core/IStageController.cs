using System.Collections;

namespace Halvern.Battle;

/// <summary>A way to play, as the <see cref="StageManager"/> sees it.</summary>
public interface IStageController
{
    BattleshipInfo Battleship { get; }

    TurretInfo[] Turrets { get; }

    SkillInfo[] Skills { get; }

    /// <summary>The last step of the set-up, a frame task: the place to load enemies.</summary>
    IEnumerator OnInit();

    /// <summary>Once, when the battleship stands.</summary>
    void OnStart();

    /// <summary>Every frame from the start on, also in a pause.</summary>
    void OnUpdate();
}
