using System;
using System.Linq;
using System.Threading;
using System.Threading.Tasks;
using Microsoft.AspNetCore.Builder;
using Microsoft.Extensions.DependencyInjection;
using Microsoft.Extensions.Hosting;
using Microsoft.Extensions.Logging;

namespace GameServer;

/// <summary>The game server inside another program, on a free loopback port.</summary>
/// <param name="dataFolder">Where it keeps the captains.</param>
/// <param name="time">By which act points grow; the wall clock when left out.</param>
public sealed class EmbeddedServer(string dataFolder, TimeProvider? time = null) : IDisposable
{
    private readonly Lock _gate = new();
    private Task<WebApplication>? _app;

    /// <summary>Holds the key that signs requests: 13 ASCII characters, there as soon as the server runs.</summary>
    public string SigningKeyFile => SigningKey.FileIn(dataFolder);

    /// <summary>
    /// Answers the address of the running server, ending in "/", and starts it first where it doesn't run. Fails with a
    /// <see cref="DamagedDataException"/> when the data can't be read; the next start then works. The message of any
    /// other failure names its cause, such as a folder without write access.
    /// </summary>
    public async Task<string> Start()
    {
        Task<WebApplication> running;
        lock (_gate)
        {
            var last = _app;
            if (!IsRunning(last))
                _app = Task.Run(async () =>
                {
                    await End(last);
                    return await Launch();
                });
            running = _app!;
        }

        return (await running.ConfigureAwait(false)).Urls.First() + "/";
    }

    public void Stop()
    {
        lock (_gate)
        {
            var last = _app;
            Task.Run(() => End(last)).Wait();
            _app = null;
        }
    }

    public void Dispose() => Stop();

    private static bool IsRunning(Task<WebApplication>? app) => app is { IsCompleted: false }
        || app is { IsCompletedSuccessfully: true, Result.Lifetime.ApplicationStopping.IsCancellationRequested: false };

    private async Task<WebApplication> Launch()
    {
        var app = WebServer.Build(dataFolder, "http://127.0.0.1:0", time ?? TimeProvider.System,
            builder =>
            {
                builder.Services.AddSingleton<IHostLifetime, NoLifetime>();
                // The console belongs to the program around it, but for errors.
                builder.Logging.AddConsole(console => console.LogToStandardErrorThreshold = LogLevel.Error).SetMinimumLevel(LogLevel.Error);
            });
        await app.StartAsync();
        return app;
    }

    private static async Task End(Task<WebApplication>? started)
    {
        if (started is null)
            return;

        await ((Task)started).ConfigureAwait(ConfigureAwaitOptions.SuppressThrowing);
        if (!started.IsCompletedSuccessfully)
            return;

        await using var app = started.Result;
        await app.StopAsync();
    }

    /// <summary>Leaves Ctrl+C and termination signals to the program around the server.</summary>
    private sealed class NoLifetime : IHostLifetime
    {
        public Task WaitForStartAsync(CancellationToken cancellationToken) => Task.CompletedTask;

        public Task StopAsync(CancellationToken cancellationToken) => Task.CompletedTask;
    }
}
