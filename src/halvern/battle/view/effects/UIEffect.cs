using System;
using System.Numerics;

namespace Halvern.Battle.effects;

using Engine;
using Tarn;

/// <summary>A square image that grows or shrinks on the HUD's power-stone icon.</summary>
public sealed class UIEffect : Effect
{
    private const string IconPath = "PowerStoneIndicator/Icon";

    /// <summary>How many times its first size it gains or loses in a second.</summary>
    internal float _sizeRate = 0.5f;
    internal float _maxSize = 130;
    internal float _minSize = 20;

    /// <summary>It shrinks.</summary>
    internal bool _isReverse;

    private Image _image = null!;
    private SceneObject? _icon;
    private float _currentSize;

    /// <summary>How much of its way it has come, 0 to 1.</summary>
    public float Progress => (_currentSize - StartSize) / (EndSize - StartSize);

    // It stands on the canvas, which is nowhere in the world.
    protected override Vector2 SoundPosition => Camera.Main?.Transform.Position.ToXY() ?? default;

    private float StartSize => _isReverse ? _maxSize : _minSize;

    private float EndSize => _isReverse ? _minSize : _maxSize;

    protected override void OnCreated()
    {
        _image = Require<Image>();
        _image.Enabled = false;
    }

    protected override void OnPlay()
    {
        if (_icon is not { ActiveInScene: true })
            _icon = Scenes.FindNamed(IconPath);
        if (_icon is null)
        {
            Stop();
            return;
        }

        SceneObject.SetParent(_icon, keepWorld: false);
        Transform.LocalPosition = Vector3.Zero;
        Transform.LocalScale = Vector3.One;
        Resize(StartSize);
        _image.Enabled = true;
    }

    protected override bool OnUpdate()
    {
        var step = StartSize * _sizeRate * Clock.FrameSeconds;
        Resize(Math.Clamp(_currentSize + (_isReverse ? -step : step), _minSize, _maxSize));
        return _currentSize == EndSize;
    }

    protected override void OnStopRequested() => _currentSize = EndSize;

    protected override void OnStop() => _image.Enabled = false;

    private void Resize(float size)
    {
        _currentSize = size;
        SceneObject.Rectangle.Size = new(size);
    }
}
