namespace Tarn.Processing;

/// <summary>Work that decides at every step whether it is done. Time reaches it from its second step on.</summary>
public abstract class Process : ProcessBase
{
    private bool _isStarted;

    public sealed override void Update(float deltaTime)
    {
        this.ThrowIfStopped();
        if (Step(deltaTime))
            Complete();
    }

    /// <summary>Begins the first step.</summary>
    /// <returns>Whether the work is done already.</returns>
    protected virtual bool OnUpdateStart() => false;

    /// <returns>Whether the work is done.</returns>
    protected virtual bool OnUpdate(float deltaTime) => true;

    private protected sealed override void Reset() => _isStarted = false;

    private bool Step(float deltaTime)
    {
        if (_isStarted)
            return OnUpdate(deltaTime);

        _isStarted = true;
        return OnUpdateStart() || OnUpdate(0);
    }
}
