using System;
using System.Numerics;

namespace Halvern.Battle;

using Engine;
using Tarn;

/// <summary>A layer of a place, which seems the farther the more of the camera's motion it shares.</summary>
public abstract class BackgroundLayer : Component
{
    public const string CameraTag = "BackgroundCamera";

    /// <summary>When left out, the one with the tag <see cref="CameraTag"/>.</summary>
    internal Camera? _camera;

    /// <summary>The share of the camera's motion that it follows: 1 stands still on the screen, 0 in the world.</summary>
    internal float _relativeSpeed = 1;

    private Vector2 _lastCameraPosition;

    protected override void OnFirstFrame()
    {
        _camera ??= Scenes.FindTagged(CameraTag)?.Find<Camera>()
            ?? throw new InvalidOperationException($"'{SceneObject.Name}' has no camera; its scene needs one with the tag '{CameraTag}'.");
        _lastCameraPosition = _camera.Transform.Position.AsVector2();
    }

    protected sealed override void OnLateFrame(float seconds)
    {
        if (_camera is null)
            return;

        var eye = _camera.Transform.Position;
        Transform.Position += new Vector3((eye.AsVector2() - _lastCameraPosition) * _relativeSpeed, 0);
        _lastCameraPosition = eye.AsVector2();

        var halfHeight = _camera.IsPerspective
            ? MathF.Abs(eye.Z - Transform.Position.Z) * MathF.Tan(_camera.FieldOfView * Maths.ToRadians / 2)
            : _camera.HalfHeight;
        var half = new Vector2(halfHeight * _camera.Aspect, halfHeight);
        Cover(eye.AsVector2(), half);
        if (DebugDraw.Enabled)
            DrawRect(eye.AsVector2() - half, eye.AsVector2() + half, new(1, 0, 0));
    }

    /// <summary>Fills what the camera sees at the layer's depth: a rectangle of the world, by its middle and half its size.</summary>
    protected abstract void Cover(Vector2 center, Vector2 half);

    protected void DrawRect(Vector2 min, Vector2 max, Color color)
    {
        var z = Transform.Position.Z;
        DebugDrawUtils.DrawRect(new(min, z), new(max.X, min.Y, z), new(max, z), new(min.X, max.Y, z), color);
    }
}
