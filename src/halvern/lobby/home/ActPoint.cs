namespace Halvern.LobbyNew;

using Engine;

/// <summary>Shows the action points, and how long it takes until there is one more.</summary>
public sealed class ActPoint : Component
{
    internal Text _text = null!;
    internal Text _coolTimeText = null!;
    internal int _maxAP = 20;

    private Countdown _countdown = null!;

    /// <summary>Shows a number of points and counts down to the next one.</summary>
    public void Init(int ap)
    {
        SetValue(ap);
        Enabled = true;
    }

    public void SetValue(int value) => _text.Value = $"{value}/{_maxAP}";

    protected override void OnCreated() => _countdown = new(_coolTimeText);

    protected override void OnLateFrame(float seconds)
    {
        var player = PlayerManager.Instance;
        if (player.ActPoint >= _maxAP)
        {
            _countdown.Show(0);
            Enabled = false;
            return;
        }

        _countdown.Show(player.APRemaindCoolTime);
        if (player.APRemaindCoolTime == 0)
            ServerManager.Instance.GetCaptain();
    }
}
