/*
 * Looks up the text by the battleship's id and fades the panel in; MainMenu calls it for locked
 * ships only.
 */
namespace Halvern.LobbyNew;

using Engine;

/// <summary>Tells how a locked battleship is earned.</summary>
public sealed class BattleshipUnlockBlocker : Component
{
    internal Text _text = null!;
    internal Group _panel = null!;

    public void Set(string battleshipId)
    {
        _text.Value = StringTable.GetText("BattleshipUnlock_" + battleshipId);
        this.StartTask(Reveal.OnGameTime.FadeIn(_panel));
    }
}
