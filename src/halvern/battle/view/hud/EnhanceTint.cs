/*
 * Works once, on the first frame: one colour is picked from the data of the button's slot and
 * given to the listed parts and to the indicators found below.
 */
namespace Halvern.Battle.Looks;

using Engine;
using Halvern.Battle.UI;
using Tarn;

/// <summary>Gives an enhance button the colour of what it improves.</summary>
internal sealed class EnhanceTint(params Graphic[] parts) : Component
{
    protected override void OnFirstFrame()
    {
        var color = ColorOf(Require<BattleshipEnhanceButton>().Slot.Data);
        foreach (var part in parts)
            part.SetColorRGB(color);
        foreach (var indicator in SceneObject.FindAll<BattleshipEnhanceButtonIndicator>())
            indicator._active.SetColorRGB(color);
    }

    /// <summary>
    /// The order decides for mixed data: physical wins over optical, and optical over core. Stone
    /// is left when no sum is above 0.
    /// </summary>
    private static Color ColorOf(BattleshipEnhanceData data) =>
        data.PhysicalDamage + data.PhysicalAttackSpeed > 0 ? Palette.Physical
        : data.OpticalDamage + data.OpticalAttackSpeed > 0 ? Palette.Optical
        : data.MaxCoreEnergy + data.GenerateCoreValue > 0 ? Palette.Core
        : Palette.Stone;
}
