using System;
using System.Threading.Tasks;
using Microsoft.AspNetCore.Builder;
using Microsoft.AspNetCore.Hosting;
using Microsoft.Extensions.DependencyInjection;

namespace GameServer;

/// <summary>Puts the web server together: the same one inside the game and alone.</summary>
internal static class WebServer
{
    public static WebApplication Build(string dataFolder, string urls, TimeProvider time, Action<WebApplicationBuilder> configure)
    {
        // The game waits for both, and opening the data takes as long as building the web server.
        var opening = Task.Run(() => new SaveFolder(dataFolder));

        // Without the defaults neither the game's environment nor its working folder can reconfigure the server.
        var builder = WebApplication.CreateEmptyBuilder(new());
        builder.WebHost.UseKestrelCore().UseUrls(urls).ConfigureKestrel(kestrel =>
        {
            kestrel.AddServerHeader = false;
            kestrel.Limits.MaxRequestBodySize = Gate.BodyLimit;
        });
        builder.Services.AddRoutingCore().AddSingleton(_ => opening.GetAwaiter().GetResult());
        configure(builder);

        var app = builder.Build();
        app.Use((http, next) =>
        {
            // The client's base address ends with a slash and its paths begin with one.
            http.Request.Path = "/" + http.Request.Path.Value!.TrimStart('/');
            return next(http);
        });
        app.UseRouting();
        var saves = app.Services.GetRequiredService<SaveFolder>();
        Endpoints.Map(app, saves.Database, saves.Key, time);
        return app;
    }
}
