using Engine;

namespace Halvern;

/// <summary>The game's colours. Nine tenths of any screen are Space, Panel and Text; a coded colour never decorates.</summary>
internal static class Palette
{
    public static readonly Color Space = Color.Hex("#04080F");
    public static readonly Color Panel = Color.Hex("#0F263B");

    /// <summary>Frames.</summary>
    public static readonly Color Line = Color.Hex("#8FDCF0");

    /// <summary>Friends, shields, what is chosen and what got better.</summary>
    public static readonly Color Holo = Color.Hex("#6FE6FF");

    public static readonly Color Text = Color.Hex("#EAF6FB");

    /// <summary>Longer texts.</summary>
    public static readonly Color Prose = Color.Hex("#C4DAE6");

    /// <summary>Labels.</summary>
    public static readonly Color Quiet = Color.Hex("#9FB8C8");

    /// <summary>Disabled and locked things.</summary>
    public static readonly Color Off = Color.Hex("#566B7D");

    /// <summary>Texts on locked things that say how to open them.</summary>
    public static readonly Color Faint = Color.Hex("#8399A9");

    /// <summary>Text on Holo or Reward.</summary>
    public static readonly Color Ink = Color.Hex("#04131F");

    public static readonly Color Physical = Color.Hex("#FF4600");
    public static readonly Color PhysicalText = Color.Hex("#FF9A66");
    public static readonly Color Optical = Color.Hex("#00B4FF");
    public static readonly Color OpticalText = Color.Hex("#8FDCFF");

    /// <summary>Power stones, costs, a skill while it acts.</summary>
    public static readonly Color Stone = Color.Hex("#F04682");

    public static readonly Color StoneText = Color.Hex("#FFB3CD");
    public static readonly Color Core = Color.Hex("#00FFFF");

    /// <summary>The player's hit points.</summary>
    public static readonly Color Hull = Color.Hex("#7DFFB0");

    /// <summary>Medals, minerals, records.</summary>
    public static readonly Color Reward = Color.Hex("#FFC861");

    public static readonly Color RewardText = Color.Hex("#FFE0A6");

    /// <summary>Enemy bars, warnings, what can't be paid.</summary>
    public static readonly Color Danger = Color.Hex("#FF3B4E");

    public static readonly Color DangerText = Color.Hex("#FFC2C6");
    public static readonly Color Creature = Color.Hex("#B9FF45");
    public static readonly Color Flenarret = Color.Hex("#B866FF");

    /// <summary>Operators who speak, and nothing else.</summary>
    public static readonly Color Voice = Color.Hex("#8F98FF");

    public static readonly Color VoiceText = Color.Hex("#C3C9FF");
}
