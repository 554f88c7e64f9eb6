/*
 * Serves byte arrays over HTTP on the loopback address so that downloads can be tested without a
 * network. The constructor finds a port and starts Serve, which hands each request to Answer and
 * goes on listening. A test fills Files, reads Asked, and uses Gate or IsEndless to hold answers
 * back or never let them end.
 */
using System.Net;
using System.Net.Sockets;

namespace Lanternway.Tests.Resources;

/// <summary>A download server that answers as a test tells it.</summary>
public sealed class FileServer : IDisposable
{
    readonly HttpListener _listener;

    public FileServer()
    {
        (_listener, Host) = Listen();
        _ = Serve();
    }

    /// <summary>On a port that is free.</summary>
    public static (HttpListener Listener, string Host) Listen()
    {
        while (true)
        {
            // Port 0 lets the system pick a free one. It has to be released again before
            // HttpListener can take it, and in that gap another process may get it; then the loop
            // tries the next.
            using var free = new TcpListener(IPAddress.Loopback, 0);
            free.Start();
            var host = free.LocalEndpoint.ToString()!;
            free.Stop();
            var listener = new HttpListener { Prefixes = { $"http://{host}/" } };
            try
            {
                listener.Start();
                return (listener, host);
            }
            catch (HttpListenerException) { } // somebody else has just taken it
        }
    }

    public string Host { get; }
    public Dictionary<string, byte[]> Files { get; } = [];

    /// <summary>Paths with queries, as they were asked for.</summary>
    public List<string> Asked { get; } = [];

    /// <summary>Answers that have begun never end.</summary>
    public bool IsEndless { get; set; }

    /// <summary>Answers wait for it.</summary>
    public TaskCompletionSource? Gate { get; set; }

    async Task Serve()
    {
        while (_listener.IsListening)
        {
            // The answer is not awaited, so several requests can wait at the gate together.
            // Closing the listener ends the loop through one of the two exceptions.
            try { _ = Answer(await _listener.GetContextAsync()); }
            catch (Exception e) when (e is HttpListenerException or ObjectDisposedException) { return; }
        }
    }

    async Task Answer(HttpListenerContext context)
    {
        // Noted before the gate, so a test can see a request that has no answer yet; the lock is
        // there because answers can overlap.
        lock (Asked) Asked.Add(context.Request.Url!.PathAndQuery);
        if (Gate != null) await Gate.Task;
        var found = Files.TryGetValue(context.Request.Url!.AbsolutePath, out var content);
        context.Response.StatusCode = found ? 200 : 404;
        content ??= "not here"u8.ToArray();
        // Without an end there is no length to announce, so the answer goes out in chunks.
        if (IsEndless) context.Response.SendChunked = true;
        else context.Response.ContentLength64 = content.Length;
        // An endless answer is written until the client hangs up and the write throws.
        try
        {
            while (IsEndless) await context.Response.OutputStream.WriteAsync(content);
            await context.Response.OutputStream.WriteAsync(content);
            context.Response.Close();
        }
        catch (HttpListenerException) { }
    }

    public void Dispose()
    {
        // Lets go of answers that still wait at the gate before the listener is closed.
        Gate?.TrySetResult();
        _listener.Close();
    }
}
