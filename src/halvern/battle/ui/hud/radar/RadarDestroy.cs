/*
 * Steps a pooled mark through Hide, Show and Wait with a state machine, and despawns it when Wait
 * is over. OnSpawn restarts the machine; OnDespawn stops it and tells the listeners, which lets
 * the Radar drop the mark from its list.
 */
namespace Halvern.Battle.UI;

using Engine;
using Tarn;
using Phase = Tarn.FsmState<RadarDestroy.State, RadarDestroy.Event>;

/// <summary>Blinks and lingers where the blip of a dead enemy stood, and then goes back to its pool.</summary>
public sealed class RadarDestroy : Component, IPoolObject
{
    public readonly IMessageRouter<Despawned> OnDespawned = new MessageRouter<Despawned>();

    internal float _blinkInterval = 0.03f;

    /// <summary>How often it shows before it stays.</summary>
    internal int _blinkCount = 1;

    /// <summary>How long it stays.</summary>
    internal float _time = 1;

    private readonly Fsm<State, Event> _fsm;
    private SpriteRenderer _renderer = null!;
    /// <summary>
    /// Shared by all three phases; what is left of one interval counts towards the next.
    /// </summary>
    private float _elapsedTime;
    private int _blinkCounter;

    public RadarDestroy() => _fsm = new(State.Hide)
    {
        new Phase(State.Show, (_, _) => _renderer.Enabled = true, UpdateShow, finishedState: State.Hide),
        new Phase(State.Hide, (_, _) => _renderer.Enabled = false, UpdateHide, transitions: [new(Event.Blink, State.Show)], finishedState: State.Wait),
        new Phase(State.Wait, (_, _) => _renderer.Enabled = true, UpdateWait),
    };

    public readonly record struct Despawned(RadarDestroy Sender) : IMessage;

    internal enum State
    {
        Show,
        Hide,
        Wait,
    }

    internal enum Event
    {
        Blink,
    }

    /// <summary>
    /// A pooled mark still holds the counts of its last use, so they are cleared before the machine
    /// starts.
    /// </summary>
    public void OnSpawn()
    {
        (_elapsedTime, _blinkCounter) = (0, 0);
        _fsm.Start();
    }

    public void OnDespawn()
    {
        _fsm.Stop();
        OnDespawned.Route(new(this));
    }

    protected override void OnCreated() => _renderer = Require<SpriteRenderer>();

    protected override void OnFrame(float seconds) => _fsm.Update();

    private void UpdateShow(Phase phase)
    {
        if (Intervals.Pass(ref _elapsedTime, _blinkInterval))
            phase.Finish();
    }

    private void UpdateHide(Phase phase)
    {
        if (!Intervals.Pass(ref _elapsedTime, _blinkInterval))
            return;
        // With _blinkCount 1 the first hidden interval makes the counter 1 and leads to Show, the
        // second makes it 2 and leads to Wait. So it is hidden, shown and hidden for 0.03 seconds
        // each, then stays for _time.
        if (++_blinkCounter > _blinkCount)
            phase.Finish();
        else
            _fsm.Event(Event.Blink);
    }

    private void UpdateWait(Phase phase)
    {
        if (Intervals.Pass(ref _elapsedTime, _time))
            PoolManager.Instance.Despawn(this);
    }
}
