/*
 * Checks that requests and pages for the player's own machine are refused even when a proxy would
 * fetch them. A small HTTP server on a loopback port acts as the default proxy for the whole
 * process and notes every address it is asked for in _asked. The tests then compare the answer,
 * that list, App.Opened and the Troubles written meanwhile. Because HttpClient.DefaultProxy and
 * Neighbourhood.IsOpen are static, each test sets them in the constructor and puts them back in
 * Dispose.
 */
using System.Net;
using System.Net.Sockets;
using System.Text;
using Lanternway.Engine;
using Xunit;

namespace Lanternway.Tests.Core;

/// <summary>A player with a proxy, which would fetch from anywhere.</summary>
public sealed class NeighbourhoodTests : GameTest
{
    /// <summary>As "http_proxy" asks for it: near servers are no exception.</summary>
    sealed class Everywhere(Uri proxy) : IWebProxy
    {
        public ICredentials? Credentials { get; set; }
        public Uri? GetProxy(Uri destination) => proxy;
        public bool IsBypassed(Uri host) => false;
    }

    readonly TcpListener _proxy = new(IPAddress.Loopback, 0);
    /// <summary>
    /// Read by the initializer, before the constructor's body replaces the default, so that Dispose
    /// can restore it.
    /// </summary>
    readonly IWebProxy _before = HttpClient.DefaultProxy;
    readonly List<string> _asked = [];

    public NeighbourhoodTests()
    {
        // The listener has to be started first: port 0 lets the system choose, and only then does
        // LocalEndpoint hold the real port.
        _proxy.Start();
        HttpClient.DefaultProxy = new Everywhere(new($"http://{_proxy.LocalEndpoint}"));
        Neighbourhood.IsOpen = false;
        _ = Serve();
    }

    public override void Dispose()
    {
        (HttpClient.DefaultProxy, Neighbourhood.IsOpen) = (_before, true);
        _proxy.Stop();
        base.Dispose();
    }

    /// <summary>Answers each request with its first line, or leads it to the player's own machine.</summary>
    async Task Serve()
    {
        // Ends only by an exception, when Dispose stops the listener under the waiting accept;
        // nobody awaits the task.
        while (true)
        {
            using var client = await _proxy.AcceptTcpClientAsync();
            using var reader = new StreamReader(client.GetStream());
            var line = await reader.ReadLineAsync() ?? "";
            while (await reader.ReadLineAsync() is { Length: > 0 }) { }
            lock (_asked) _asked.Add(line.Split(' ')[1]);
            await client.GetStream().WriteAsync(Encoding.ASCII.GetBytes(line.Contains("home")
                ? "HTTP/1.1 302 Found\r\nLocation: http://127.0.0.1:1/router\r\nContent-Length: 0\r\nConnection: close\r\n\r\n"
                : "HTTP/1.1 200 OK\r\nContent-Length: 4\r\nConnection: close\r\n\r\nlamp"));
        }
    }

    [Theory]
    [InlineData("http://198.51.100.1/a", "lamp", "http://198.51.100.1/a")]
    [InlineData("http://127.0.0.1:1/router", "", null)]
    [InlineData("http://198.51.100.1/home", "", "http://198.51.100.1/home")]
    public void A_proxy_is_asked_for_what_is_far_and_for_nothing_else(string address, string answer, string? asked)
    {
        var request = Engine.WebRequest.Get(address);
        Assert.True(SpinWait.SpinUntil(() => request.IsDone, 30_000));
        Assert.Equal(answer, request.Text);
        Assert.Equal(asked == null ? [] : [asked], _asked);
    }

    [Fact]
    public void A_page_opens_for_each_press_and_none_at_home()
    {
        var before = App.Opened;
        foreach (var page in new[] { "http://127.0.0.1/router", "http://localhost/router", "http://198.51.100.1/a" })
        {
            Assert.Equal(before, App.Opened);
            Input.Add(new(InputKind.PointerDown));
            Assert.True(App.OpenUrl(page));
            // One press pays for one page, so a second try straight after it fails.
            Assert.False(App.OpenUrl("http://198.51.100.1/another"));
            Assert.True(SpinWait.SpinUntil(() => IsDecided(new Uri(page).Host), 30_000));
        }
        Assert.Equal("http://198.51.100.1/a", App.Opened);

        bool IsDecided(string host)
        {
            Loop.Tick(1);
            // OpenUrl returns before the host is judged. The verdict shows either as a changed
            // App.Opened or as a line in Troubles naming the host.
            lock (Troubles) return App.Opened != before || Troubles.Exists(line => line.Contains(host + " is in the player's own network"));
        }
    }
}
