using System.Numerics;

namespace Halvern.LobbyNew;

using Engine;
using Tarn;

/// <summary>An image of a model that the player can turn by dragging.</summary>
public sealed class ModelViewer : Component, IPointerDrag
{
    internal ModelViewerStage _stage = null!;
    internal bool _horizontalRotation = true;
    internal bool _verticalRotation;
    internal bool _invertVerticalAxis;
    internal Range _verticalRotationLimit = new(-90, 90);

    /// <summary>Degrees for each pixel of a drag.</summary>
    internal float _rotationSpeed = 1;

    internal float _rotationSmoothTime = 1;

    private RawImage _rawImage = null!;
    private SceneObject? _model;
    private Vector3 _currentEulerAngles;
    private Vector3 _targetEulerAngles;
    private float _rotationVelocityX;
    private float _rotationVelocityY;

    public ModelViewerStage Stage => _stage;

    /// <summary>The path of the shown model; empty when there is none.</summary>
    public string ModelPath { get; private set; } = "";

    internal RawImage Image => _rawImage;

    public void Load(string modelPath)
    {
        Argument.NotEmpty(modelPath);
        Unload();
        _model = GameTemplates.Require(modelPath).Spawn(_stage.Pivot);
        _stage.Fit(_model);
        ModelPath = modelPath;
        _currentEulerAngles = _targetEulerAngles = _model.Transform.LocalAngles;
        _rotationVelocityX = _rotationVelocityY = 0;
    }

    /// <summary>Loads a model unless it is shown already; then it stays as the player has turned it.</summary>
    public void Show(string modelPath)
    {
        if (modelPath != ModelPath)
            Load(modelPath);
    }

    public void Unload()
    {
        _model?.Destroy();
        _model = null;
        ModelPath = "";
    }

    public void OnDrag(PointerEvent pointer)
    {
        if (!_model.Exists())
            return;

        if (_horizontalRotation)
            _targetEulerAngles.Y -= pointer.Delta.X * _rotationSpeed;
        if (_verticalRotation)
        {
            var turn = pointer.Delta.Y * _rotationSpeed * (_invertVerticalAxis ? 1 : -1);
            _targetEulerAngles.X = Maths.Clamp(Utils.NormalizeAngle(_targetEulerAngles.X + turn), _verticalRotationLimit.Begin, _verticalRotationLimit.End);
        }
    }

    protected override void OnCreated() => _rawImage = Require<RawImage>();

    protected override void OnLateFrame(float seconds)
    {
        _currentEulerAngles.X = Maths.SmoothDampAngle(_currentEulerAngles.X, _targetEulerAngles.X, ref _rotationVelocityX, _rotationSmoothTime, seconds);
        _currentEulerAngles.Y = Maths.SmoothDamp(_currentEulerAngles.Y, _targetEulerAngles.Y, ref _rotationVelocityY, _rotationSmoothTime, seconds);
        if (_model.Exists())
            _model.Transform.LocalAngles = _currentEulerAngles;
    }
}
