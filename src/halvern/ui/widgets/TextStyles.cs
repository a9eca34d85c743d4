using Engine;

namespace Halvern;

/// <summary>How texts are set; nothing on the screen is smaller than a caption.</summary>
internal static class TextStyles
{
    public static readonly TextStyle Headline = new(88) { IsBold = true, IsCapitals = true, Spacing = 12 };
    public static readonly TextStyle Title = new(52) { IsBold = true, IsCapitals = true, Spacing = 6 };
    public static readonly TextStyle Heading = new(32) { IsBold = true, IsCapitals = true, Spacing = 3 };

    /// <summary>Headings that need more than a line.</summary>
    public static readonly TextStyle Sentence = new(28) { IsBold = true, Spacing = 0.5f };

    /// <summary>Labels of buttons, tags and sections.</summary>
    public static readonly TextStyle Label = new(24) { IsBold = true, IsCapitals = true, Spacing = 2 };

    public static readonly TextStyle Body = new(24) { Spacing = 0.3f, LineHeight = 4 / 3f };
    /// <summary>What people say in dialogues.</summary>
    public static readonly TextStyle Speech = new(44) { Spacing = 0.5f, LineHeight = 62 / 44f };

    /// <summary>The line below the title of a card.</summary>
    public static readonly TextStyle Hint = new(22) { Spacing = 0.5f };

    public static readonly TextStyle Caption = new(20) { Spacing = 0.5f };

    public static readonly TextStyle Number = new(28) { IsBold = true, Spacing = 1 };
    public static readonly TextStyle LargeNumber = new(32) { IsBold = true, Spacing = 1 };
    public static readonly TextStyle HugeNumber = new(48) { IsBold = true, Spacing = 1 };
}
