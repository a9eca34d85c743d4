using System;
using System.IO;
using Content;
using Content.Fonts;
using Content.Images;
using Content.Models;
using Content.Shaders;
using Content.Sounds;
using Content.Tables;

if (args is not [var assets, var target])
{
    Console.Error.WriteLine("usage: Content ASSETS TARGET");
    return 2;
}

try
{
    var build = new Build(Path.GetFullPath(assets), Path.GetFullPath(target));
    return build.Run(new ImageStep(), new ModelStep(), new ShaderStep(), new FontStep(), new SoundStep(), new TableStep(target)) ? 0 : 1;
}
catch (BrokenSource error)
{
    Console.Error.WriteLine(error.Message);
    return 1;
}
