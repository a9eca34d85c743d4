using System;

namespace Desktop.Drawing;

/// <summary>Decides whether there is time for smooth edges. Where software draws, they cost a third of a frame.</summary>
internal sealed class Effort
{
    // So far apart that a frame which is easy with rough edges still fits with smooth ones.
    private const double TooLong = 1.0 / 30;
    private const double Easy = 1.0 / 60;

    /// <summary>In frames: neither a scene that loads nor a quiet moment changes anything.</summary>
    private const int Patience = 30;

    private int _strain;

    public bool CanSmooth { get; private set; } = true;

    /// <param name="busySeconds">What a frame took, without the wait for the next one.</param>
    public void Note(double busySeconds)
    {
        _strain = Math.Clamp(_strain + (busySeconds > (CanSmooth ? TooLong : Easy) ? 1 : -1), 0, Patience);
        CanSmooth = CanSmooth ? _strain < Patience : _strain == 0;
    }
}
