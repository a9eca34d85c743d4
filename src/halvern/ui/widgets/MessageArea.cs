using System;
using Engine;

namespace Halvern;

/// <summary>
/// Sets the title and the message of a window as large as they fit. The window grows with them; its buttons keep to its
/// lower edge.
/// </summary>
internal sealed class MessageArea : Component
{
    private const float Top = 31;
    private const float Gap = 7;

    // The middle of the sign beside them, at which a single line stands.
    private const float Middle = 78;

    internal Text _title = null!;
    internal Text _message = null!;

    /// <summary>The height below the texts: the buttons and the room around them.</summary>
    internal float _footer = 108;

    internal float _leastHeight = 250;

    private (string, string) _arranged;

    protected override void OnLateFrame(float seconds)
    {
        if (_arranged != (_title.Value, _message.Value))
            Arrange();
    }

    private void Arrange()
    {
        _arranged = (_title.Value, _message.Value);
        var hasTitle = _title.Value.Length > 0;
        if (hasTitle)
            SetHeading(_title);
        if (hasTitle)
            SetProse(_message);
        else
            SetHeading(_message);

        var titleHeight = hasTitle ? _title.PreferredHeight : 0;
        var messageHeight = _message.Value.Length > 0 ? _message.PreferredHeight : 0;
        var height = titleHeight + messageHeight + (hasTitle && messageHeight > 0 ? Gap : 0);
        var top = MathF.Max(Top, Middle - height / 2);
        Put(_title, hasTitle && messageHeight > 0 ? Top : top, titleHeight);
        Put(_message, hasTitle ? Top + titleHeight + Gap : top, messageHeight);
        SceneObject.Rectangle.Height = MathF.Max(_leastHeight, top + height + _footer);
    }

    /// <summary>Capitals for what fits on a line, a sentence for what doesn't.</summary>
    private static void SetHeading(Text text)
    {
        text.Style = TextStyles.Heading;
        if (text.PreferredWidth > text.SceneObject.Rectangle.Width)
            text.Style = TextStyles.Sentence;
        text.Color = Palette.Text;
    }

    /// <summary>Many lines are for those who want to know more.</summary>
    private static void SetProse(Text text)
    {
        text.Style = TextStyles.Body;
        text.Color = Palette.Prose;
        if (text.PreferredHeight <= 3 * TextStyles.Body.Size * TextStyles.Body.LineHeight)
            return;
        text.Style = TextStyles.Caption;
        text.Color = Palette.Quiet;
    }

    private static void Put(Text text, float top, float height)
    {
        text.SceneObject.Rectangle.Y = -top;
        text.SceneObject.Rectangle.Height = height;
    }
}
