using System;
using System.Numerics;

namespace Halvern.Battle.Effects;

using Engine;

/// <summary>A frame that pulses around whatever the tutorial speaks of.</summary>
public sealed class TutorialEffect : Component
{
    /// <summary>For one that plays reversed.</summary>
    internal Color _powerstoneEffectColor = Palette.Stone;

    internal bool _ignoreTimeScale;

    /// <summary>How much wider and higher than its content it grows. Buttons at the screen's edges leave no more room.</summary>
    internal float _maxSize = 30;

    /// <summary>To how much it shrinks.</summary>
    internal float _minSize = 16;

    /// <summary>How much a side grows in a second; it turns round at either size.</summary>
    internal float _sizeRate = 1;

    /// <summary>Marks that come and go with it.</summary>
    internal Image[] _guideImages = [];

    private Image _image = null!;
    private Color _originColor;
    private Vector2 _content;
    private float _currentSize;
    private bool _isReverse;

    public bool IsPlaying { get; private set; }

    public void Init()
    {
        _currentSize = _minSize;
        Show(false);
    }

    /// <summary>One that plays already only moves.</summary>
    /// <param name="position">The middle of its content.</param>
    /// <param name="content">The size of that.</param>
    /// <param name="isReverse">Whether it has the colour of stones, and shrinks first.</param>
    public void Play(Vector3 position, Vector2 content, bool isReverse)
    {
        Transform.Position = position;
        _content = content;
        Fit();
        if (IsPlaying)
            return;

        _isReverse = isReverse;
        _image.Color = isReverse ? _powerstoneEffectColor : _originColor;
        Show(true);
    }

    public void Stop() => Init();

    protected override void OnCreated()
    {
        _image = Require<Image>();
        _originColor = _image.Color;
        Init();
    }

    protected override void OnFrame(float seconds)
    {
        if (!IsPlaying)
            return;

        var growth = (_ignoreTimeScale ? Clock.RealFrameSeconds : seconds) * (_isReverse ? -_sizeRate : _sizeRate);
        _currentSize = Math.Clamp(_currentSize + growth, _minSize, _maxSize);
        if ((growth > 0 && _currentSize == _maxSize) || (growth < 0 && _currentSize == _minSize))
            _sizeRate = -_sizeRate;
        Fit();
    }

    private void Fit() => SceneObject.Rectangle.Size = _content + new Vector2(_currentSize);

    private void Show(bool isShown)
    {
        IsPlaying = _image.Enabled = isShown;
        foreach (var guide in _guideImages)
            guide.Enabled = isShown;
    }
}
