namespace Halvern.Battle.UI;

using Engine;
using Tarn;
using Tarn.Logging;

/// <summary>Announces what the player may use from now on: a battleship, a turret, a skill or a menu.</summary>
public sealed class UnlockWindow : PortraitWindow
{
    internal Text _description = null!;

    /// <summary>Opens the window; the promise is kept when the player has closed it, or at once while it is busy.</summary>
    public Promise<NoValue> Show(string unlockFlag)
    {
        Argument.NotEmpty(unlockFlag);
        if (IsPlaying)
            return Nothing;

        var item = ItemOf(unlockFlag);
        var path = Constants.UnlockPortraitRoot + item;
        var portrait = Resources.Load<Texture>(path);
        if (portrait is null)
            LogManager.Instance.GetLogger(GetType()).Error(GameResources.Missing(path).Message);

        _portrait.Texture = portrait;
        _description.Value = StringTable.GetText("UnlockDescription_" + item);
        return Play(StringTable.GetText("Unlock_" + item), () =>
        {
            _portrait.Texture = null;
            if (portrait is not null)
                Resources.Release(portrait);
        });
    }

    /// <summary>Flags of one battleship stand for the same item as those of the others.</summary>
    private static string ItemOf(string unlockFlag)
    {
        var parts = unlockFlag.Split('_');
        return parts[0] is "Std" or "Dread" or "Nau" ? $"{parts[1]}_{parts[2]}" : unlockFlag;
    }
}
