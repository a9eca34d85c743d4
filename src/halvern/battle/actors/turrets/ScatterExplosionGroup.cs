namespace Halvern.Battle.Actors.Turrets;

using Tarn;

/// <summary>Explosions that go off together, some time after a scatter cannon's shot.</summary>
public sealed class ScatterExplosionGroup(float delay, params ScatterExplosion[] explosions)
{
    public float Delay => delay;

    public ScatterExplosion[] Explosions => explosions;
}

/// <summary>An arc of explosions across the cone, one in each slice of it.</summary>
/// <param name="DegreePerExplosion">About how wide a slice is.</param>
/// <param name="SpreadRate">0 keeps each in the middle of its slice, 1 lets it stray all over it.</param>
/// <param name="DistanceRate">How far out they are, as shares of the cone's radius.</param>
/// <param name="SizeRate">Factors on their size.</param>
public sealed record ScatterExplosion(float DegreePerExplosion, float SpreadRate, IRange DistanceRate, IRange SizeRate);
