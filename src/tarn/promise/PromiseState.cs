namespace Tarn;

public enum PromiseState
{
    Pending,
    Fulfilled,
    Rejected,
}

/// <summary>The value of a promise that tells only that something is done.</summary>
public readonly record struct NoValue;
