using System.Numerics;

namespace Halvern.Battle;

using Engine;
using Tarn;

/// <summary>One large picture. It lags behind the camera until its edge would show; from then on it is pushed along.</summary>
public sealed class FarBackground : BackgroundLayer
{
    /// <summary>Of the picture, which is centred on the layer.</summary>
    internal Vector2 _size = new(100, 100);

    internal bool _clamp = true;

    protected override void Cover(Vector2 center, Vector2 half)
    {
        var place = Transform.Position.AsVector2();
        if (_clamp)
        {
            var slack = _size / 2 - half;
            place = new(
                Maths.Clamp(place.X, center.X - slack.X, center.X + slack.X),
                Maths.Clamp(place.Y, center.Y - slack.Y, center.Y + slack.Y));
            Transform.SetPositionXY(place);
        }
        if (DebugDraw.Enabled)
            DrawRect(place - _size / 2, place + _size / 2, new(0, 1, 0));
    }
}
