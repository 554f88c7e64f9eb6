/*
 * Runs one Kestrel server for both the centre server and the download tree. Start builds it,
 * starts it and only then makes the object, because the port is known once the socket is bound. A
 * connection first passes Admit, then each of its requests goes to the centre server and, if that
 * declines, to the files. Errors from either end up in the handler in Start.
 */
using System.Net;
using Microsoft.AspNetCore.Builder;
using Microsoft.AspNetCore.Connections;
using Microsoft.AspNetCore.Hosting;
using Microsoft.AspNetCore.Hosting.Server;
using Microsoft.AspNetCore.Hosting.Server.Features;
using Microsoft.AspNetCore.Http;
using Microsoft.Extensions.DependencyInjection;

namespace Lanternway.Realm;

/// <summary>The HTTP side: what the centre server knows answers first, then the download tree.</summary>
sealed class WebServer : IAsyncDisposable
{
    readonly WebApplication _app;

    WebServer(WebApplication app, FileServer files)
    {
        _app = app;
        Faults = files.Faults;
        var bound = app.Services.GetRequiredService<IServer>().Features.Get<IServerAddressesFeature>()!;
        // Read back from the server and not from the options: with port 0 the system chooses one.
        Port = new Uri(bound.Addresses.First()).Port;
    }

    public int Port { get; }

    public FileFaults Faults { get; }

    public static async Task<WebServer> Start(RealmOptions options, CentreServer centre)
    {
        var crowd = new Crowd();
        // The empty builder reads no settings, writes no log and leaves the process's signals alone.
        var builder = WebApplication.CreateEmptyBuilder(new WebApplicationOptions());
        builder.WebHost.UseKestrelCore().ConfigureKestrel(kestrel =>
        {
            // Wraps the connection, not the request: a client that sends many requests over one
            // connection is counted once.
            kestrel.Listen(options.Address, options.HttpPort, door => door.Use(next => guest => Admit(crowd, guest, next)));
            kestrel.AddServerHeader = false;
            // 131072 bytes for the whole body, the form around a picture included. Reading beyond
            // it raises BadHttpRequestException, which ends below in an abort.
            kestrel.Limits.MaxRequestBodySize = CentreServer.LargestPicture;
        });
        var app = builder.Build();
        var files = new FileServer(Path.Combine(options.Published, "cdn"));
        app.Run(async context =>
        {
            try
            {
                if (!await centre.Answer(context)) await files.Answer(context);
            }
            catch (Exception error) when (error is IOException or OperationCanceledException or BadHttpRequestException)
            {
                context.Abort(); // the client left in the middle, or a file vanished under our hands
            }
            catch (Exception error)
            {
                // Names just the first part of the path, such as "api", since an account may stand
                // further on.
                options.Log($"{context.Request.Path.Value?.Split('/').ElementAtOrDefault(1)}: {error}");
                // Once the headers are out the status can't change, so breaking the connection is
                // the one way left to show the failure.
                if (context.Response.HasStarted) context.Abort();
                else context.Response.StatusCode = StatusCodes.Status500InternalServerError;
            }
        });
        await app.StartAsync();
        return new WebServer(app, files);
    }

    static async Task Admit(Crowd crowd, ConnectionContext guest, ConnectionDelegate next)
    {
        var from = ((IPEndPoint)guest.RemoteEndPoint!).Address;
        if (!crowd.Enter(from))
        {
            guest.Abort();
            return;
        }
        // Leaves also when the connection ends in an error, or the address would stay counted. A
        // guest that was turned away never entered and must not leave.
        try { await next(guest); }
        finally { crowd.Leave(from); }
    }

    public async ValueTask DisposeAsync()
    {
        // Comes first: requests held by a Silence fault would otherwise keep the stop waiting
        // until its second is over.
        Faults.Dispose();
        using var soon = new CancellationTokenSource(TimeSpan.FromSeconds(1));
        await _app.StopAsync(soon.Token);
        await _app.DisposeAsync();
    }
}
