namespace Halvern.Battle.UI;

using Engine;
using Tarn;

/// <summary>Announces the free power stones of the lobby.</summary>
public sealed class AdRewardWindow : PortraitWindow
{
    internal Text _amount = null!;

    /// <summary>Opens the window; the promise is kept when the player has closed it, or at once while it is busy.</summary>
    public Promise<NoValue> Show()
    {
        if (IsPlaying)
            return Nothing;
        _amount.Value = $"+{PlayerManager.Instance.AdRewardValue}";
        return Play(StringTable.GetText("Currency_PowerStone"));
    }
}
