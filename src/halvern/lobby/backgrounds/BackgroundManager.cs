namespace Halvern.LobbyNew;

using Engine;
using Tarn;

/// <summary>
/// Shows the background of the open menu behind everything else. It sits on the camera that films the full-screen
/// image, and its properties are those of the image's effect.
/// </summary>
public sealed class BackgroundManager : ComponentSingleton<BackgroundManager>
{
    private const string Phase = "_T";
    private const string ScrollTileAmount = "_ScanLineScrollTileAmount";

    internal RawImage _rawImage = null!;
    internal float _scanLineScrollSpeed = 1;

    private Camera _camera = null!;
    private RenderTexture _renderTexture = null!;
    private Background? _background;

    public override bool IsGlobal => false;

    /// <summary>The background that is shown; none between two menus.</summary>
    public Background? Current => _background;

    public float ScanLineStrength
    {
        get => _rawImage.Material.GetFloat("_ScanLineStrength");
        set => _rawImage.Material.SetFloat("_ScanLineStrength", value);
    }

    public float ScanLineScrollTileAmount
    {
        get => _rawImage.Material.GetFloat(ScrollTileAmount);
        set => _rawImage.Material.SetFloat(ScrollTileAmount, value);
    }

    /// <summary>How far the middle is blurred.</summary>
    public float InnerBlurIntensity
    {
        get => _rawImage.Material.GetFloat("_InnerBlurIntensity");
        set => _rawImage.Material.SetFloat("_InnerBlurIntensity", value);
    }

    /// <summary>How far the edges are blurred.</summary>
    public float OuterBlurIntensity
    {
        get => _rawImage.Material.GetFloat("_OuterBlurIntensity");
        set => _rawImage.Material.SetFloat("_OuterBlurIntensity", value);
    }

    public float VignetteIntensity
    {
        get => _rawImage.Material.GetFloat("_VignetteIntensity");
        set => _rawImage.Material.SetFloat("_VignetteIntensity", value);
    }

    /// <summary>Shows another background.</summary>
    /// <param name="backgroundPath">The path of its template, such as "LobbyBackgrounds/MainMenu".</param>
    public void Load(string backgroundPath)
    {
        Unload();
        _background = GameTemplates.Require(backgroundPath).Spawn().Require<Background>();
        _renderTexture.Discard();
        var size = _rawImage.SceneObject.Rectangle.Size;
        _background.OnActive(_renderTexture, size.X / size.Y);
    }

    public void Unload()
    {
        if (!_background.Exists())
            return;
        _background.OnDeactive();
        _background.SceneObject.Destroy();
        _background = null;
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        _camera = Require<Camera>();
        _camera.HalfHeight *= Constants.CanvasReferenceAspect / _camera.Aspect;
        _camera.Drawing += RenderBackground;

        _renderTexture = new(1024, 1024);
        _rawImage.Texture = _renderTexture;
        _rawImage.Material = new(_rawImage.Material);
        Canvas.Of(_rawImage.SceneObject)!.SceneObject.Rectangle.Size = new(2 * _camera.HalfHeight * _camera.Aspect, 2 * _camera.HalfHeight);
        _rawImage.Material.SetFloat("_ScanLineTileAmount", Camera.ViewSize.Y * 0.25f);
    }

    /// <summary>Scrolls the bright band down the image, out at its end and in again.</summary>
    protected override void OnLateFrame(float seconds)
    {
        var phase = _rawImage.Material.GetFloat(Phase) + seconds * _scanLineScrollSpeed;
        var end = 1 / ScanLineScrollTileAmount;
        _rawImage.Material.SetFloat(Phase, phase > end ? phase - (end + 1) : phase);
    }

    protected override void OnDestroyed()
    {
        _renderTexture.Dispose();
        base.OnDestroyed();
    }

    private void RenderBackground()
    {
        if (_background.Exists())
            _background.Render();
    }
}
