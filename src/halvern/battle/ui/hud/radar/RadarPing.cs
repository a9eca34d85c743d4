namespace Halvern.Battle.UI;

using Engine;
using Tarn;

/// <summary>A ring that grows and fades where a blip appears, and then goes back to its pool.</summary>
public sealed class RadarPing : Component, IPoolObject
{
    internal float _radius = 1;
    internal float _time = 0.2f;

    private RadarOutline _outline = null!;
    private float _elapsedTime;

    public void OnSpawn()
    {
        _elapsedTime = 0;
        Spread(0);
    }

    public void OnDespawn() { }

    protected override void OnCreated() => _outline = Require<RadarOutline>();

    protected override void OnFrame(float seconds)
    {
        _elapsedTime += seconds;
        if (_elapsedTime >= _time)
            PoolManager.Instance.Despawn(this);
        else
            Spread(EasingFunctions.ExpoOut(_elapsedTime, 0, 1, _time));
    }

    private void Spread(float share) => (_outline.Alpha, _outline.Radius) = (1 - share, share * _radius);
}
