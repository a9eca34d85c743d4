namespace Halvern.Templates;

/// <summary>Which canvas lies above which; cameras and the scene's own screens come first, at 0 and a little more.</summary>
internal static class ScreenOrder
{
    public const int Dialogue = 80;
    public const int Loading = 90;
    public const int Fade = 100;
    public const int Achievement = 150;
    public const int Select = 200;
    public const int Notice = 210;
}
