namespace Halvern.LobbyNew;

using Engine;

/// <summary>A row of an upgrade menu's panel; it is highlighted when the next level changes it.</summary>
public sealed class UpgradeAttribute : AttributeRow
{
    internal Image _arrow = null!;

    /// <summary>Lies behind a highlighted row.</summary>
    internal SceneObject _highlight = null!;

    internal Color _highlightedColor = new(0, 1, 1);

    public void Set(string name, string value, bool isHighlighted)
    {
        (_name.Value, _value.Value) = (name, value);
        _name.Color = _value.Color = isHighlighted ? _highlightedColor : Color.White;
        _highlight.Active = isHighlighted;
    }

    public override void Show()
    {
        this.StopTasks();
        this.StartTask(SlideIn(Reveal.OnGameTime));
    }

    private protected override void SetAlpha(float alpha)
    {
        base.SetAlpha(alpha);
        _arrow.Alpha = alpha;
    }
}
