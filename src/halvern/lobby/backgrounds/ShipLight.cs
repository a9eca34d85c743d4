namespace Halvern.LobbyNew;

using Engine;

/// <summary>Shades all models on and below its object, and switches their lamps and engines off.</summary>
public sealed class ShipLight : Component
{
    private static readonly Color Shade = Color.Hex("#5F7388");

    private readonly Material _material = new();
    private float _brightness = 1;
    private bool _hasPower = true;

    /// <summary>0 stands in the shade, 1 in full light.</summary>
    public float Brightness
    {
        set
        {
            _brightness = value;
            Apply();
        }
    }

    public bool HasPower
    {
        set
        {
            _hasPower = value;
            foreach (var flame in SceneObject.FindAll<Flame>())
                flame.SceneObject.Active = value;
            foreach (var lights in SceneObject.FindAll<RunningLights>())
                lights.SceneObject.Active = value;
            foreach (var model in SceneObject.FindAll<ModelRenderer>())
                model.Glow = value ? 1 : 0.15f;
            Apply();
        }
    }

    protected override void OnCreated()
    {
        foreach (var model in SceneObject.FindAll<ModelRenderer>())
            model.Material = _material;
    }

    private void Apply() =>
        _material.Color = (Color.Lerp(Shade, Color.White, _brightness) * (_hasPower ? 1 : 0.6f)).WithAlpha(1);
}
