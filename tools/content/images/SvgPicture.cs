/*
 * Turns one SVG file into a texture in two steps. Read loads the XML, gathers its ids and holds
 * each element and attribute against what is known to be drawn; the first mismatch throws a
 * BrokenSource that names the line. Draw then takes size and settings from the root element,
 * renders the picture into a bitmap and hands over its pixels. The XML tree serves only the checks
 * and settings: the drawing library gets the file's bytes, read from disk again.
 */
using System;
using System.Collections.Generic;
using System.Globalization;
using System.IO;
using System.Linq;
using System.Text.RegularExpressions;
using System.Xml;
using System.Xml.Linq;
using Engine;
using SkiaSharp;
using Svg.Skia;

namespace Content.Images;

/// <summary>
/// One SVG file, checked before it is drawn: the library that draws it leaves out what it can't read without a word.
/// </summary>
internal sealed partial class SvgPicture
{
    /// <summary>
    /// Starts the names of the game's own attributes on the root, such as data-density, data-pivot,
    /// data-border and data-repeat.
    /// </summary>
    private const string Settings = "data-";

    private static readonly XName SvgRoot = XName.Get("svg", "http://www.w3.org/2000/svg");

    /// <summary>
    /// Compared by local name and case, so an entry added here lets that element through in any
    /// namespace.
    /// </summary>
    private static readonly HashSet<string> Elements =
    [
        "svg", "title", "desc", "defs", "g", "use", "path", "rect", "circle", "ellipse",
        "linearGradient", "radialGradient", "stop", "pattern", "clipPath", "mask",
        "filter", "feTurbulence", "feColorMatrix", "feComponentTransfer", "feFuncR", "feFuncG", "feFuncB", "feFuncA",
        "feFlood", "feComposite", "feGaussianBlur",
    ];

    private readonly string _path;
    private readonly XElement _root;
    private readonly HashSet<string> _ids;

    private SvgPicture(string path)
    {
        _path = path;
        try
        {
            // Without SetLineInfo the elements and attributes would carry no line numbers for
            // Broken to report.
            _root = XDocument.Load(path, LoadOptions.SetLineInfo).Root!;
        }
        catch (XmlException error)
        {
            throw new BrokenSource(path, error.LineNumber, error.Message);
        }
        // Gathered before any check, so that a reference may point to an id further down the file.
        _ids = [.. _root.DescendantsAndSelf().Attributes("id").Select(id => id.Value)];
    }

    public static SvgPicture Read(string path)
    {
        var picture = new SvgPicture(path);
        if (picture._root.Name != SvgRoot)
            throw picture.Broken(picture._root, $"the root must be <svg xmlns=\"{SvgRoot.NamespaceName}\">");
        foreach (var element in picture._root.DescendantsAndSelf())
            picture.Check(element);
        return picture;
    }

    public TextureFile Draw()
    {
        // Size and settings are checked only here: a file without a width passes Read and fails in
        // Draw.
        var (width, height) = (Size("width"), Size("height"));
        var density = Numbers("density", [2])[0];
        // One clear texel on each side, unless data-repeat is there, whatever its value. A width
        // of 32 at density 2 gives 64 texels, and 66 with the margin.
        var margin = _root.Attribute(Settings + "repeat") == null ? 1 : 0;
        var pivot = Numbers("pivot", [0.5f, 0.5f]);
        var border = Numbers("border", [0, 0]);

        using var svg = new SKSvg();
        var picture = svg.Load(new MemoryStream(File.ReadAllBytes(_path))) ?? throw Broken(_root, "there is nothing to draw");
        // The cast drops fractions: 15 pixels at density 1.5 are 22.5, so 22 texels.
        var texels = new SKSizeI((int)(width * density), (int)(height * density));
        using var bitmap = new SKBitmap(texels.Width + 2 * margin, texels.Height + 2 * margin, SKColorType.Rgba8888, SKAlphaType.Premul);
        using (var canvas = new SKCanvas(bitmap))
        {
            canvas.Clear();
            // The shift and the clip count in texels and so come before the scaling. The clip
            // keeps shapes that reach over the picture's edge out of the margin.
            canvas.Translate(margin, margin);
            canvas.ClipRect(SKRect.Create(texels));
            canvas.Scale(density);
            canvas.DrawPicture(picture);
        }

        // The pixels are copied because the bitmap is disposed on return; their colours are
        // premultiplied by alpha. Two border numbers serve for both sides: "8 4" becomes 8, 4, 8,
        // 4.
        return new(bitmap.Width, bitmap.Height, bitmap.GetPixelSpan().ToArray())
        {
            Density = density,
            Margin = margin,
            Pivot = new(pivot[0], pivot[1]),
            Border = border.Length == 4 ? new(border[0], border[1], border[2], border[3]) : new(border[0], border[1], border[0], border[1]),
        };
    }

    private void Check(XElement element)
    {
        var name = element.Name.LocalName;
        if (!Elements.Contains(name))
            throw Broken(element, $"<{name}> is not drawn");

        foreach (var attribute in element.Attributes())
            Check(attribute);

        // The library multiplies the added constants by 255; a feComponentTransfer does the same work well.
        if (name == "feColorMatrix" && Words(element.Attribute("values")?.Value).Where((word, i) => i % 5 == 4 && word.Trim('0', '.') != "").Any())
            throw Broken(element, "the last column of a feColorMatrix must be 0; add constants in a feComponentTransfer");
    }

    private void Check(XAttribute attribute)
    {
        var value = attribute.Value;
        // Each case matches only a bad value, so good ones go on to the search for references
        // below. Local names make xlink:href count as href.
        switch (attribute.Name.LocalName)
        {
            case "d" when SKPath.ParseSvgPathData(value) == null:
                throw Broken(attribute, $"the path '{Short(value)}' can't be read");
            case "href" when !value.StartsWith('#') || !_ids.Contains(value[1..]):
                throw Broken(attribute, $"nothing here is called '{value}'");
            case "fill" or "stroke" or "stop-color" or "flood-color" when !Paint().IsMatch(value):
                throw Broken(attribute, $"'{value}' is no colour; write #rgb, #rrggbb, url(#name) or none");
        }

        // The pattern for colours checks only the form of url(#name); here the name must exist, in
        // any attribute that holds one.
        foreach (Match reference in Reference().Matches(value))
            if (!_ids.Contains(reference.Groups[1].Value))
                throw Broken(attribute, $"nothing here is called '{reference.Groups[1].Value}'");
    }

    /// <summary>
    /// A missing side, "32px" and "32.5" all fail to parse and are refused.
    /// </summary>
    private int Size(string side) =>
        int.TryParse(_root.Attribute(side)?.Value, out var size) && size > 0
            ? size
            : throw Broken(_root, $"the picture needs its {side} in whole pixels");

    /// <summary>A setting of the game on the root element, with as many numbers as its default, or twice as many.</summary>
    private float[] Numbers(string name, float[] absent)
    {
        var attribute = _root.Attribute(Settings + name);
        if (attribute == null)
            return absent;

        // A word that can't be read becomes NaN, so that one test below refuses the whole setting.
        var numbers = Words(attribute.Value)
            .Select(word => float.TryParse(word, NumberStyles.Float, CultureInfo.InvariantCulture, out var number) ? number : float.NaN)
            .ToArray();
        if (numbers.Any(float.IsNaN) || numbers.Length != absent.Length && numbers.Length != 2 * absent.Length)
            throw Broken(attribute, $"'{attribute.Value}' doesn't fit {attribute.Name}");
        return numbers;
    }

    private static string[] Words(string? text) => text?.Split([' ', ',', '\n'], StringSplitOptions.RemoveEmptyEntries) ?? [];

    private static string Short(string text) => text.Length <= 60 ? text : text[..60] + "...";

    private BrokenSource Broken(IXmlLineInfo place, string reason) => new(_path, place.LineNumber, reason);

    [GeneratedRegex(@"^(none|#[0-9a-fA-F]{3}|#[0-9a-fA-F]{6}|url\(#[\w-]+\))$")]
    private static partial Regex Paint();

    [GeneratedRegex(@"url\(#([^)]*)\)")]
    private static partial Regex Reference();
}
