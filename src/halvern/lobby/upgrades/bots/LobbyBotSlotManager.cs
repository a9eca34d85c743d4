using System.Collections.Generic;

namespace Halvern.LobbyNew;

using Engine;

/// <summary>The places for assist bots; the second and the third are opened one after the other.</summary>
public sealed class LobbyBotSlotManager : Component
{
    private static readonly (string Flag, string Place)[] LaterSlots = [("UnlockSlot2", "second"), ("UnlockSlot3", "third")];

    internal List<UnlockFlagSlot> _unlockSlots = [];

    public void Init() => _unlockSlots.ForEach(slot => slot.Set());

    /// <summary>Opens the next slot, if the captain may have bots at all.</summary>
    public void PlagUnLock()
    {
        var player = PlayerManager.Instance;
        if (!player.HasUnlockFlag("Lobby_AssistBotUpgrade"))
        {
            Log.Plain("언락 조건을 충족시키세요. 팝업");
            return;
        }

        foreach (var (flag, place) in LaterSlots)
        {
            if (player.HasUnlockFlag(flag))
                continue;
            Log.Plain($"The {place} assist-bot slot opens.");
            player.SetUnlockFlag(flag);
            break;
        }
        Init();
    }
}
