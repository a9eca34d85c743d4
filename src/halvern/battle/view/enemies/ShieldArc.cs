/*
 * The shield listener only sets a wanted alpha, from just above 0.35 for a nearly empty shield to
 * 1 for a full one; each late frame then moves the arc's alpha towards it.
 */
namespace Halvern.Battle.Looks;

using Engine;

/// <summary>The arc between a Flenarret's prongs: as bright as its shield is full, and gone with it.</summary>
public sealed class ShieldArc : EnemyLook
{
    private const float FadeSeconds = 0.25f;

    private SpriteRenderer _arc = null!;
    private float _wanted;

    public override void OnSpawn()
    {
        base.OnSpawn();
        _wanted = 0;
        _arc.Color = _arc.Color.WithAlpha(0);
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        _arc = Require<SpriteRenderer>();
        Owner.Require<SkillSystem>().OnShieldPointChanged.AddListener(
            shield => _wanted = shield.CurrentShieldPoint > 0 ? Maths.Lerp(0.35f, 1, shield.CurrentNormalized) : 0);
    }

    protected override void OnLateFrame(float seconds)
    {
        // The largest step for this frame: with 0.05 s gone, alpha moves by at most 0.2.
        var most = seconds / FadeSeconds;
        _arc.Color = _arc.Color.WithAlpha(_arc.Color.A + Maths.Clamp(_wanted - _arc.Color.A, -most, most));
    }
}
