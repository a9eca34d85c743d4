using System;

namespace Halvern;

using Engine;

/// <summary>Fades its group with a graphic elsewhere, and hides it with that one.</summary>
/// <param name="leader">What it follows.</param>
/// <param name="least">The alpha that is left when the leader is gone.</param>
internal sealed class ShownWith(Graphic leader, float least = 0) : Component
{
    protected override void OnLateFrame(float seconds) =>
        Require<Group>().Alpha = float.Lerp(least, 1, leader is { Enabled: true, SceneObject.ActiveInScene: true } ? leader.Alpha : 0);
}

/// <summary>Dims its group softly while something else is switched off.</summary>
internal sealed class DimmedWithout(SceneObject other) : Component
{
    protected override void OnLateFrame(float seconds)
    {
        var group = Require<Group>();
        group.Alpha = float.Clamp(group.Alpha + (other.Active ? 1 : -1) * seconds / Reveal.Duration, 0.4f, 1);
    }
}

/// <summary>Shows the graphic beside it only while a text is empty.</summary>
internal sealed class StandsInFor(Text text) : Component
{
    protected override void OnLateFrame(float seconds) => Require<Graphic>().Enabled = text.Value.Length == 0;
}

/// <summary>Lets all layers of a picture fade with the one at their back.</summary>
internal sealed class FadeTogether : Component
{
    protected override void OnLateFrame(float seconds) => Require<Group>().Alpha = SceneObject.Parent!.Require<Graphic>().Alpha;
}

/// <summary>Keeps the image beside it as full as another one.</summary>
internal sealed class FillsWith(Image leader) : Component
{
    protected override void OnLateFrame(float seconds) => Require<Image>().Fill = leader.Fill;
}

/// <summary>Gives the image beside it the sprite of another one.</summary>
internal sealed class PictureOf(Image leader) : Component
{
    protected override void OnLateFrame(float seconds) => Require<Image>().Sprite = leader.Sprite;
}

/// <summary>Lets its widget reach as far up its parent as an image is full.</summary>
internal sealed class RisesWith(Image leader) : Component
{
    protected override void OnLateFrame(float seconds) => SceneObject.Rectangle.AnchorMax = new(1, leader.Fill);
}

/// <summary>Shows its group while a button is held down.</summary>
internal sealed class ShownWhileHeld(Control control) : Component
{
    protected override void OnLateFrame(float seconds) => Require<Group>().Alpha = control.IsHeld ? 1 : 0;
}

/// <summary>Turns the sign of a price red while its button can't be pressed.</summary>
internal sealed class WarnsWhileLocked(Control control) : Component
{
    protected override void OnLateFrame(float seconds) => Require<Graphic>().Color = control.IsInteractable ? Color.White : Palette.Danger;
}

/// <summary>Draws the line of text beside it smaller while it is wider than its widget. It makes no garbage, so counters may use it.</summary>
internal sealed class ShrinksToFit : Component
{
    protected override void OnLateFrame(float seconds) =>
        Transform.LocalScale = new(MathF.Min(1, SceneObject.Rectangle.Width / MathF.Max(Require<Text>().PreferredWidth, 1)));
}

/// <summary>Draws its widget larger while its parent is higher.</summary>
internal sealed class GrowsToCover : Component
{
    protected override void OnLateFrame(float seconds) =>
        Transform.LocalScale = new(MathF.Max(1, SceneObject.Parent!.Rectangle.Height / SceneObject.Rectangle.Height));
}
