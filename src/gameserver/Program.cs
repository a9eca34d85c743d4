/*
 * Runs the server from the command line until it shuts down, and answers with exit code 0, or 1
 * when the disk or data fails.
 */
using System;
using System.IO;
using GameServer;
using Microsoft.Extensions.Configuration;
using Microsoft.Extensions.Logging;

var options = new ConfigurationBuilder().AddCommandLine(args).Build();
var dataFolder = options["data"] ?? Path.Combine(
    Environment.GetFolderPath(Environment.SpecialFolder.LocalApplicationData, Environment.SpecialFolderOption.DoNotVerify), "Nimbrel", "GameServer");
try
{
    // Damaged progress is an IOException and surfaces here. Disposing the app disposes its
    // SaveFolder, which renews the last good copy.
    await using var app = WebServer.Build(dataFolder, options["urls"] ?? "http://localhost:5080", TimeProvider.System,
        // Addresses of requests hold device ids, which are as good as passwords.
        builder => builder.Logging.AddSimpleConsole().AddFilter("Microsoft.AspNetCore", LogLevel.Warning));
    await app.RunAsync();
    return 0;
}
catch (Exception error) when (error is IOException or UnauthorizedAccessException)
{
    Console.Error.WriteLine(error.Message);
    return 1;
}
