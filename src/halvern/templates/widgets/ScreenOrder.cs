namespace Halvern.Templates;

/// <summary>Which canvas lies above which; cameras and the lobby's own screens come first, at 0 and a little more.</summary>
internal static class ScreenOrder
{
    public const int Bars = 10;
    public const int BossTint = 15;
    public const int Hud = 20;
    public const int BossAlert = 25;
    public const int TurretWindow = 30;
    public const int StoneCounter = 35;
    public const int Tutorial = 40;
    public const int Result = 50;
    public const int Pause = 60;
    public const int Restart = 65;
    public const int Story = 70;
    public const int Dialogue = 80;
    public const int Loading = 90;
    public const int Fade = 100;
    public const int Achievement = 150;
    public const int Select = 200;
    public const int Notice = 210;
}
