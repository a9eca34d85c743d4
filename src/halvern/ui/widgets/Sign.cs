using Engine;

namespace Halvern;

/// <summary>The large icon that says what a window is about. Warnings are red.</summary>
internal sealed class Sign(string name) : Component
{
    internal Image _icon = null!;
    internal Image _glow = null!;

    /// <summary>Its icon, by the name of the picture in "icons".</summary>
    public string Name
    {
        get => name;
        set
        {
            name = value;
            Show();
        }
    }

    protected override void OnCreated() => Show();

    private void Show()
    {
        _icon.Sprite = Resources.Load<Sprite>($"icons/{name}");
        _icon.Color = name == "warn" ? Palette.Danger : Palette.Holo;
        _glow.Color = _icon.Color.WithAlpha(0.28f);
    }
}
