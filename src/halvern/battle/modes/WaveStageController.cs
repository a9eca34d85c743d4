using System;

namespace Halvern.Battle.StageControllers;

using Engine;
using Tarn;

/// <summary>What missions and survival share: a count-down, then waves one after the other, and a boss with one of them.</summary>
public abstract partial class WaveStageController : StageController
{
    public readonly IMessageRouter<WaveStarted> OnWaveStarted = new MessageRouter<WaveStarted>();
    public readonly IMessageRouter<WaveEnded> OnWaveEnded = new MessageRouter<WaveEnded>();

    public readonly record struct WaveStarted(int WaveIndex) : IMessage
    {
        public int WaveNumber => WaveIndex + 1;
    }

    public readonly record struct WaveEnded(int WaveIndex) : IMessage
    {
        public int WaveNumber => WaveIndex + 1;
    }
}
