/*
 * Lets the owner drive work by setting Normalized, which calls OnUpdate at once; Update only
 * checks that the process is running, and Finish marks the end.
 */
namespace Tarn.Processing;

/// <summary>Work that follows a value which its owner sets.</summary>
public abstract class IntervalProcess : ProcessBase, IIntervalProcess
{
    private float _normalized;

    public float Normalized
    {
        get => _normalized;
        set
        {
            // Stored first, so that OnUpdate can also read the new value from the property.
            _normalized = value;
            OnUpdate(value);
        }
    }

    public sealed override void Update(float deltaTime) => this.ThrowIfStopped();

    public void Finish() => IsFinished = true;

    protected virtual void OnUpdate(float normalized)
    {
    }
}
