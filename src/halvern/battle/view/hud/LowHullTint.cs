namespace Halvern.Battle.Looks;

using Engine;
using Halvern.Battle.UI;

/// <summary>Turns the hull's arc red while little of the hull is left.</summary>
internal sealed class LowHullTint : Component
{
    private const float Low = 0.2f;

    private HitPointIndicator _indicator = null!;

    protected override void OnCreated() => _indicator = Require<HitPointIndicator>();

    protected override void OnLateFrame(float seconds) =>
        _indicator._hitPointGauge.Renderer.Material.Color = _indicator.HitPointValue < Low ? Palette.Danger : Palette.Hull;
}
