using System;

namespace Halvern.LobbyNew;

using Engine;

/// <summary>Shows the action points, and how long it takes until there is one more.</summary>
public sealed class ActPoint : Component
{
    internal Text _text = null!;
    internal Text _coolTimeText = null!;
    internal int _maxAP = 20;
    internal float _coolCount;

    private Countdown _countdown = null!;

    /// <summary>Shows a number of points and counts down anew from what the profile says.</summary>
    public void Init(int ap)
    {
        _coolCount = MathF.Max(0, PlayerManager.Instance.APRemaindCoolTime);
        SetValue(ap);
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

        _coolCount -= Clock.RealFrameSeconds;
        _countdown.Show(MathF.Max(0, _coolCount));
        if (_coolCount > 0)
        {
            player.APRemaindCoolTime = _coolCount;
            return;
        }
        ServerManager.Instance.GetCaptain();
        Init(player.ActPoint);
    }
}
