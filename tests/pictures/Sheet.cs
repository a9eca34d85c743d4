using System;
using System.Collections.Generic;
using System.Numerics;
using Raylib_cs;

namespace Tests.Pictures;

/// <summary>Frames in rows on one picture, each with its time.</summary>
internal sealed class Sheet(PictureAttribute mark) : IDisposable
{
    private const int ViewWidth = 1920, ViewHeight = 1080, Gap = 2;

    private readonly List<Image> _frames = [];
    private float _start;

    public bool IsEmpty => _frames.Count == 0;

    /// <summary>The size in which the whole view is to be drawn.</summary>
    public (int Width, int Height) Film => mark.Crop is [] ? (ViewWidth / Columns, ViewHeight / Columns) : (ViewWidth * mark.Zoom, ViewHeight * mark.Zoom);

    private int Columns => mark.Columns > 0 ? mark.Columns : mark.Crop is [.., var width, _] ? Math.Max(1, ViewWidth / (width * mark.Zoom)) : 3;

    /// <param name="photo">The whole view; it stays the caller's.</param>
    /// <param name="middle">What a crop without a place of its own surrounds, from the lower left corner of the view.</param>
    /// <param name="seconds">When it was taken.</param>
    public void Add(Image photo, Vector2 middle, float seconds)
    {
        if (IsEmpty)
            _start = seconds;
        var frame = mark.Crop switch
        {
            [] => Raylib.ImageCopy(photo),
            [var width, var height] => Cut(photo, (int)middle.X - width / 2, ViewHeight - (int)middle.Y - height / 2, width, height),
            [var left, var top, var width, var height] => Cut(photo, left, top, width, height),
            _ => throw new ArgumentException($"A crop has two or four numbers, not {mark.Crop.Length}."),
        };
        Raylib.ImageDrawText(ref frame, $"{seconds - _start:0.00}", 4, 4, 10, Color.LightGray);
        _frames.Add(frame);
    }

    public void Write(string path)
    {
        var (columns, width, height) = (Math.Min(Columns, _frames.Count), _frames[0].Width + Gap, _frames[0].Height + Gap);
        var sheet = Raylib.GenImageColor(columns * width - Gap, (_frames.Count + columns - 1) / columns * height - Gap, Color.DarkGray);
        for (var i = 0; i < _frames.Count; i++)
        {
            var size = _frames[i].Dimensions;
            Raylib.ImageDraw(ref sheet, _frames[i], new(Vector2.Zero, size), new(new Vector2(i % columns * width, i / columns * height), size), Color.White);
        }
        Raylib.ExportImage(sheet, path);
        Raylib.UnloadImage(sheet);
    }

    public void Dispose() => _frames.ForEach(Raylib.UnloadImage);

    private Image Cut(Image photo, int left, int top, int width, int height)
    {
        var corner = new Vector2(Math.Clamp(left, 0, ViewWidth - width), Math.Clamp(top, 0, ViewHeight - height));
        return Raylib.ImageFromImage(photo, new(corner * mark.Zoom, new Vector2(width, height) * mark.Zoom));
    }
}
