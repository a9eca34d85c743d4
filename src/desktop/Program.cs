using System;
using System.Globalization;
using System.IO;
using Desktop;
using Desktop.Drawing;
using Desktop.Sound;
using Desktop.Window;
using Engine;
using Halvern;

// Numbers in files and tables look the same on every machine; only what the player reads follows the player's habits.
Application.PlayerCulture = CultureInfo.CurrentCulture;
CultureInfo.DefaultThreadCurrentCulture = CultureInfo.CurrentCulture = CultureInfo.InvariantCulture;

// On a fresh account the folder may be missing; without it everything would land in the current one.
var userFolder = Environment.GetFolderPath(Environment.SpecialFolder.LocalApplicationData, Environment.SpecialFolderOption.DoNotVerify);
var platform = new Platform
{
    DataFolder = Path.Combine(userFolder, "Nimbrel"),
    Seed = Environment.TickCount,
    StartMilliseconds = Environment.TickCount,
    WorkInline = false,
};

// A second copy only says so: it starts no server and writes nothing.
using var claim = new FolderClaim(platform.DataFolder);
var isFirstCopy = claim.Refusal is null;
using var server = isFirstCopy ? new OwnServer(Path.Combine(platform.DataFolder, "GameServer")) : null;
(GameServers.Own, GameServers.Refusal) = (server, claim.Refusal);

using var window = new GameWindow("Nimbrel", 1280, 720);
window.SetIcon(Path.Combine(platform.ContentFolder, "Window", "icon" + TextureFile.Ending));
var graphics = new Graphics(platform.ContentFolder);
using var sound = new SoundCard();
Loop.Start(platform with
{
    Graphics = graphics,
    Sound = sound,
    Window = window,
    Settings = new SettingsFile(Path.Combine(platform.DataFolder, "settings.txt"), mayWrite: isFirstCopy),
}, typeof(GameAssembly).Assembly);
if (Application.IsDebugBuild && args is [var scene])
    Game.Instance.OpenFirst(scene);
else
    Scenes.Load(0);

var input = new InputFrame();
var effort = new Effort();
for (var seconds = 0.0; !window.IsClosing; seconds = window.FinishFrame(input))
{
    if (GameWindow.IsDrawnBySoftware && graphics.IsWatched)
        effort.Note(window.BusySeconds);
    graphics.HasSmoothEdges = effort.CanSmooth;
    graphics.Output = window.Output;
    Loop.Tick(seconds, input);
}
Loop.Stop();
return 0;
