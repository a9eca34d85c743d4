using System;
using System.IO;
using Content;
using Content.Models;

if (args is not [var assets, var target])
{
    Console.Error.WriteLine("usage: Content ASSETS TARGET");
    return 2;
}

return new Build(Path.GetFullPath(assets), Path.GetFullPath(target)).Run(new ModelStep()) ? 0 : 1;
