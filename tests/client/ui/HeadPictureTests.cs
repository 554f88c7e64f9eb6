/*
 * Checks how an image finds and shows a role's head, against an HTTP server run by the test
 * itself. A request with role_id is answered with the address of a picture, and other requests
 * with the picture's bytes, so one head takes two requests. The server answers on other threads
 * while the test ticks the loop, so Until waits in real time and _asked is read and written under
 * a lock.
 */
using System.Net;
using System.Text;
using Lanternway.Engine;
using Lanternway.Tests.Resources;
using Xunit;

namespace Lanternway.Tests.Ui;

/// <summary>A server that tells where the roles' heads are, slowly for some.</summary>
public sealed class HeadPictureTests : GameTest
{
    static readonly byte[] Dot = Convert.FromBase64String("iVBORw0KGgoAAAANSUhEUgAAAAEAAAABCAYAAAAfFcSJAAAADUlEQVR42mP8z8BQDwAEhQGAhKmMIQAAAABJRU5ErkJggg==");

    readonly HttpListener _server;
    readonly string _host;
    /// <summary>
    /// Holds back the answer for the role "slow" until a test or Dispose completes it.
    /// </summary>
    readonly TaskCompletionSource _slow = new();
    readonly List<string> _asked = [];

    public HeadPictureTests()
    {
        (_server, _host) = FileServer.Listen();
        _ = Serve();
        ServerConfig.upload_server = _host;
    }

    public override void Dispose()
    {
        // Lets an answer go that is still held back. A test may have completed the source already,
        // so this must be the Try form, which does not throw then.
        _slow.TrySetResult();
        _server.Stop();
        ServerConfig.upload_server = "";
        base.Dispose();
    }

    async Task Serve()
    {
        while (_server.IsListening)
        {
            HttpListenerContext context;
            // Stopping the server ends the wait with one of these exceptions, which is the normal
            // way out of the loop.
            try { context = await _server.GetContextAsync(); }
            catch (Exception e) when (e is HttpListenerException or ObjectDisposedException) { return; }
            // Not awaited, so an answer that is held back does not keep later requests waiting.
            _ = Answer(context);
        }
    }

    async Task Answer(HttpListenerContext context)
    {
        var role = context.Request.QueryString["role_id"];
        // Notes the role, or the path when a picture itself is fetched. "slow" and "/slow.png" are
        // thus two different entries.
        lock (_asked) _asked.Add(role ?? context.Request.Url!.AbsolutePath);
        if (role == "slow") await _slow.Task;
        var answer = role switch
        {
            null => Dot,
            "bad" => "file:///etc/hostname"u8.ToArray(),
            _ => Encoding.ASCII.GetBytes($"http://{_host}/{role}.png"),
        };
        context.Response.OutputStream.Write(answer);
        context.Response.Close();
    }

    /// <summary>
    /// Sleeps 2 ms in each round, so it gives up after a minute at the earliest. The assertion asks
    /// once more and fails the test if the condition still does not hold.
    /// </summary>
    static void Until(Func<bool> holds)
    {
        for (var i = 0; i < 30_000 && !holds(); i++)
        {
            Thread.Sleep(2);
            Loop.Tick(1);
        }
        Assert.True(holds());
    }

    [Fact]
    public void The_last_role_asked_for_is_shown_however_late_another_answer_comes()
    {
        var image = UICreate.createImage(new Node("cell"), "", 0, 0, 80, 80);
        Loop.Tick(1);
        image.setHeadIconId("slow");
        // The second role is asked for only when the first request has reached the server, so the
        // two are certain to overlap.
        Until(() => { lock (_asked) return _asked.Contains("slow"); });
        image.setHeadIconId("quick");
        Until(() => image.MainTexture != null);
        _slow.SetResult();
        Thread.Sleep(100);
        Loop.Tick(10);
        Assert.EndsWith("/quick.png", image.Url, StringComparison.Ordinal);
        lock (_asked) Assert.DoesNotContain("/slow.png", _asked);
    }

    [Fact]
    public void After_a_head_the_game_s_own_pictures_are_shown_again()
    {
        using var box = new Sandbox();
        box.Put("/images/lamp.png", Dot);
        // Set again after the Sandbox is made, so that the head is asked for at this server
        // whatever the Sandbox did to the setting.
        ServerConfig.upload_server = _host;
        var image = UICreate.createImage(new Node("cell"), "", 0, 0, 80, 80);
        Loop.Tick(1);
        image.setHeadIconId("quick");
        Until(() => image.MainTexture != null);
        var loaded = 0;
        // Attached only when the head is shown, so the one load counted is that of the game's own
        // picture.
        image.onLoadComplete = _ => loaded++;
        image.Url = UrlManager.GetImagesPath("lamp.png");
        Until(() => loaded == 1);
        Assert.Equal((1, 1), (image.MainTexture!.Width, image.MainTexture.Height));
        Assert.Empty(box.Faults);
    }

    [Fact]
    public void Only_addresses_of_the_web_are_followed()
    {
        var image = UICreate.createImage(new Node("cell"), "");
        var loaded = 0;
        image.onLoadComplete = _ => loaded++;
        Loop.Tick(1);
        image.setHeadIconId("bad");
        // onLoadComplete is expected for a refused address too, which is what lets the test wait
        // for the refusal.
        Until(() => loaded == 1);
        Assert.Equal("", image.Url);
    }
}
