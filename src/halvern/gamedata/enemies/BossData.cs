namespace Halvern;

using Tarn;

/// <summary>How a boss comes into a mission or a survival group.</summary>
/// <param name="WaveIndex">The wave, from 0, at whose start it is scheduled.</param>
/// <param name="StartTime">Seconds after the start of the wave.</param>
/// <param name="TimeLimit">Seconds to destroy it.</param>
/// <param name="ShowWarning">The alarm comes with it.</param>
/// <param name="MusicPath">Empty to keep the music.</param>
/// <param name="Angle">Degrees, counter-clockwise from the right.</param>
/// <param name="Distance">From the battleship.</param>
/// <param name="EnemyId">Its kind.</param>
public sealed record BossData(
    int WaveIndex,
    float StartTime,
    float TimeLimit,
    bool ShowWarning,
    string MusicPath,
    IRange Angle,
    IRange Distance,
    string EnemyId)
{
    public bool HasStartTime => StartTime > 0;

    public bool HasTimeLimit => TimeLimit > 0;

    public bool HasMusic => MusicPath != "";
}
