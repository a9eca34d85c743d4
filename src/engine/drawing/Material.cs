using System.Collections.Generic;
using System.Runtime.CompilerServices;

namespace Engine;

public enum Blend
{
    Alpha,

    /// <summary>Adds light to what lies below.</summary>
    Additive,
}

/// <summary>How triangles are painted: an effect, a blend and the effect's properties by name.</summary>
public sealed class Material : IColored
{
    // Every effect has these two, and every triangle asks for them.
    private const int MainColor = 0;
    private const int MainTexture = 1;

    /// <summary>Plain textured triangles, alpha-blended.</summary>
    public static readonly Material Default = new();

    /// <summary>Plain textured triangles that add their light.</summary>
    public static readonly Material Additive = new() { Blend = Blend.Additive };

    // The place of each is its number.
    private static readonly List<string> Names = ["_Color", "_MainTex"];

    private Color _color = Color.White;
    private bool _isTinted;
    private readonly Dictionary<int, float> _floats = [];
    private readonly Dictionary<int, Color> _colors = [];
    private readonly Dictionary<int, Texture?> _textures = [];

    /// <param name="effect">The shader's name below "Shaders"; empty for plain triangles.</param>
    public Material(string effect = "") => Effect = effect;

    /// <summary>A copy with properties of its own.</summary>
    public Material(Material source)
    {
        (Effect, Blend) = (source.Effect, source.Blend);
        CopyProperties(source);
    }

    public string Effect { get; }

    public Blend Blend { get; set; }

    /// <summary>Multiplies the colour of every corner.</summary>
    public Color Color
    {
        get => _color;
        set
        {
            _color = value;
            _isTinted = value != Color.White;
        }
    }

    /// <summary>Takes the place of the texture that a renderer brings; none leaves it.</summary>
    public Texture? Texture { get; set; }

    /// <summary>The number of a property, the same for all materials.</summary>
    public static int NumberOf(string name)
    {
        lock (Names)
        {
            var number = Names.IndexOf(name);
            if (number >= 0)
                return number;
            Names.Add(name);
            return Names.Count - 1;
        }
    }

    public float GetFloat(string name) => GetFloat(NumberOf(name));

    public float GetFloat(int number) => _floats.GetValueOrDefault(number);

    public void SetFloat(string name, float value) => SetFloat(NumberOf(name), value);

    public void SetFloat(int number, float value) => _floats[number] = value;

    public Color GetColor(string name) => GetColor(NumberOf(name));

    public Color GetColor(int number) => number == MainColor ? Color : _colors.GetValueOrDefault(number, Color.White);

    public void SetColor(int number, Color value)
    {
        if (number == MainColor)
            Color = value;
        else
            _colors[number] = value;
    }

    public Texture? GetTexture(string name) =>
        NumberOf(name) is var number && number == MainTexture ? Texture : _textures.GetValueOrDefault(number);

    public void SetTexture(string name, Texture? value)
    {
        var number = NumberOf(name);
        if (number == MainTexture)
            Texture = value;
        else
            _textures[number] = value;
    }

    /// <summary>Takes over all properties of another material; those that it lacks stay.</summary>
    public void CopyProperties(Material source)
    {
        (Color, Texture) = (source.Color, source.Texture);
        foreach (var (number, value) in source._floats)
            _floats[number] = value;
        foreach (var (number, value) in source._colors)
            _colors[number] = value;
        foreach (var (number, value) in source._textures)
            _textures[number] = value;
    }

    /// <summary>The colour of a corner, tinted, as the graphics card takes it.</summary>
    internal uint Paint(Color32 color) => Unsafe.BitCast<Color32, uint>(_isTinted ? (Color)color * _color : color);

    internal Dictionary<int, float> Floats => _floats;

    internal Dictionary<int, Color> Colors => _colors;

    internal Dictionary<int, Texture?> Textures => _textures;

    internal static string NameOf(int number)
    {
        lock (Names)
            return Names[number];
    }
}
