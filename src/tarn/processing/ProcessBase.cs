namespace Tarn.Processing;

/// <summary>The life of a process: idle, running, finished, and idle again once it is stopped.</summary>
public abstract class ProcessBase : IProcess
{
    private protected ProcessBase()
    {
    }

    public bool IsRunning { get; private set; }

    public bool IsFinished { get; private protected set; }

    public void Start()
    {
        this.ThrowIfRunning();
        IsRunning = true;
        IsFinished = false;
        Reset();
        OnStart();
    }

    public abstract void Update(float deltaTime);

    public void Stop()
    {
        if (!IsRunning)
            return;

        IsRunning = false;
        IsFinished = false;
        OnStopped();
    }

    protected virtual void OnStart()
    {
    }

    protected virtual void OnFinished()
    {
    }

    /// <summary>Follows every stop, also that of a process which had finished.</summary>
    protected virtual void OnStopped()
    {
    }

    private protected virtual void Reset()
    {
    }

    private protected void Complete()
    {
        // The last hook may have stopped the process.
        if (!IsRunning)
            return;

        IsFinished = true;
        OnFinished();
    }
}
