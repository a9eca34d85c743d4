namespace Halvern.Battle.Looks;

using Engine;

/// <summary>Lets a Creature beat its lobes and wave its tendrils. Stunned, it freezes in the pose.</summary>
public sealed class Swimming : EnemyLook
{
    internal ModelRenderer[] _renderers = [];
    internal float _beatSeconds = 0.5f;
    internal float _lobes = 0.2f;
    internal float _tendrils = 0.12f;

    private float _beat;
    private float _temper;

    /// <summary>How many times as fast as usual it beats.</summary>
    public float Haste { get; set; }

    public override void OnSpawn()
    {
        base.OnSpawn();
        // No two swim in step.
        (_beat, _temper, Haste) = (Dice.Looks.Value, Dice.Looks.Between(0.92f, 1.08f), 1);
    }

    protected override void OnLateFrame(float seconds)
    {
        if (!Enemy.IsStunned)
            _beat = (_beat + seconds * _temper * Haste / _beatSeconds) % 1;
        foreach (var renderer in _renderers)
            renderer.Stroke = new(_beat, _lobes, _tendrils, Light: Enemy.IsStunned ? 0 : 1);
    }
}
