/*
 * Asks a realm's HTTP port for files, faults, notices and head pictures, and compares the raw
 * answers. xUnit makes a new object for each case, so InitializeAsync gives each one its own realm
 * and a freshly published file, whose bytes in _file are what downloads are held against. Get
 * sends a request and returns as soon as the headers are there; Read goes on to count the body and
 * copes with answers that break off or fall silent. At builds the addresses for all of them, and
 * Sign and Upload serve the picture test.
 */
using System.Net;
using System.Net.Http.Headers;
using System.Security.Cryptography;
using System.Text;
using Lanternway.Realm;
using Xunit;

namespace Lanternway.Tests;

/// <summary>The file server as the client's update knows it, and what the centre server answers.</summary>
public class FileServerTests : IAsyncLifetime
{
    /// <summary>
    /// With decompression on, the handler would unpack the body and drop the headers about its
    /// encoding and length, and the tests need to see both as they were sent.
    /// </summary>
    readonly HttpClient _http = new(new SocketsHttpHandler { AutomaticDecompression = DecompressionMethods.None });
    PracticeRealm _realm = null!;
    byte[] _file = null!;

    public async ValueTask InitializeAsync()
    {
        _realm = await PracticeRealm.Start(options => options with { Notice = "明晚放燈" });
        // Random bytes make a range that starts at the wrong place differ from the expected part,
        // which a file of equal bytes would hide.
        _file = _realm.Publish("configs/lang.data", RandomNumberGenerator.GetBytes(200_000));
    }

    public ValueTask DisposeAsync()
    {
        _http.Dispose();
        return _realm.DisposeAsync();
    }

    /// <summary>
    /// A range counts from 0 and includes its end: 10-19 is 10 bytes, and 123456- leaves 200,000 -
    /// 123,456 = 76,544. The last byte is 199,999, so a range from 200000 has nothing to send and
    /// ends in 416. The row with %2e%2e tries to climb out of the published folder.
    /// </summary>
    [Theory]
    [InlineData("/practice/wqResources/configs/lang.data?v=5", null, 200, 0, 200_000)]
    [InlineData("/practice/wqResources/configs/lang.data?7", "bytes=0-", 206, 0, 200_000)]
    [InlineData("/practice/wqResources/configs/lang.data", "bytes=123456-", 206, 123_456, 76_544)]
    [InlineData("/practice/wqResources/configs/lang.data", "bytes=10-19", 206, 10, 10)]
    [InlineData("/practice/wqResources/configs/lang.data", "bytes=200000-", 416, 0, 0)]
    [InlineData("/wqResources/configs/lang.data", null, 200, 0, 200_000)] // a client that knows no folder of its channel
    [InlineData("/practice/wqResources/none", null, 404, 0, 0)]
    [InlineData("/practice/wqResources/%2e%2e/%2e%2e/%2e%2e/%2e%2e/data/ticket.key", null, 404, 0, 0)]
    public async Task Sends_what_is_asked_for_with_its_length(string path, string? range, int status, int from, int length)
    {
        using var answer = await Get(path, range);
        var body = await answer.Content.ReadAsByteArrayAsync(TestContext.Current.CancellationToken);
        // The length must be stated even when it is 0, as for 404 and 416.
        Assert.Equal((status, (long?)length), ((int)answer.StatusCode, answer.Content.Headers.ContentLength));
        Assert.Empty(answer.Content.Headers.ContentEncoding);
        Assert.True(body.AsSpan().SequenceEqual(_file.AsSpan(from, length)));
    }

    /// <summary>
    /// The faults wait in the order in which they were added, and each matching request uses up one
    /// turn of the first. The reads below follow that order exactly, so a new fault needs its read
    /// at the same place.
    /// </summary>
    [Fact]
    public async Task Faults_hit_their_path_so_many_times()
    {
        var faults = _realm.Server.Faults.Files;
        // This constant hides System.IO.Path within the method.
        const string Path = "/practice/wqResources/configs/lang.data";
        _realm.Publish("other.data", [1]);

        faults.Add("/configs/lang.data", FileFaultKind.Status, at: 500, times: 2);
        faults.Add("/configs/lang.data", FileFaultKind.Cut, at: 70_000);
        faults.Add("/configs/lang.data", FileFaultKind.Length, at: 300_000);
        faults.Add("/configs/lang.data", FileFaultKind.Length, at: 1000);
        faults.Add("/configs/lang.data", FileFaultKind.Corrupt, at: 65_536);
        faults.Add("/configs/lang.data", FileFaultKind.Silence, at: 5000);
        faults.Add("/configs/lang.data", FileFaultKind.Silence);

        // Another path gets its file whole and uses up no fault.
        Assert.Equal((200, 1), await Read("/practice/wqResources/other.data"));
        Assert.Equal((500, 0), await Read(Path));
        Assert.Equal((500, 0), await Read(Path));
        Assert.Equal((200, 70_000), await Read(Path));
        // The length announced is 300,000 but the file has only 200,000 bytes: the client gets
        // them all and then misses the rest. With 1000 announced it gets just those.
        Assert.Equal((200, 200_000), await Read(Path));
        Assert.Equal((200, 1000), await Read(Path));
        using (var corrupt = await Get(Path))
        {
            var body = await corrupt.Content.ReadAsByteArrayAsync(TestContext.Current.CancellationToken);
            // Exactly one byte differs, at the place given to the fault; length and status tell
            // nothing.
            Assert.Equal([65_536], Enumerable.Range(0, body.Length).Where(i => body[i] != _file[i]));
        }
        Assert.Equal((200, 5000), await Read(Path, silentAfter: 5000));
        // Silence without a place sends not even the headers, so the status stays 0.
        Assert.Equal((0, 0), await Read(Path, silentAfter: 0));
        // All faults are used up, and the file comes whole again.
        Assert.Equal((200, 200_000), await Read(Path));
    }

    /// <summary>
    /// The answers are compared as text, so spaces and the order of fields count too. The notice is
    /// the one set in InitializeAsync.
    /// </summary>
    [Theory]
    [InlineData("/single/notice_common/index?package=20001", "{\"content\":\"明晚放燈\"}")]
    [InlineData("/bdro/center/api.php?r=notice&channel=wq&server=1&version=20180323", "{\"content\":\"明晚放燈\"}")]
    [InlineData("/single/role_select/add?account=a&channel=wq&package=20001&location=1", "1")]
    [InlineData("/single/package/getpackageurl?package=20001", "")]
    [InlineData("/single/role/createtime/server/1/role_id/5", "{\"create_time\":0}")]
    public async Task Centre_server_answers(string path, string answer) =>
        Assert.Equal(answer, await _http.GetStringAsync(At(path), TestContext.Current.CancellationToken));

    /// <summary>
    /// Four uploads fail before one succeeds, each for one reason: a sign that lacks a character,
    /// bytes that are no picture, a role nobody is playing, and a sender at another address than
    /// the player's. Anna has to stay connected throughout.
    /// </summary>
    [Fact]
    public async Task Head_picture_is_taken_from_who_plays_the_role_and_comes_back_only_when_signed()
    {
        byte[] picture = [0xFF, 0xD8, 0xFF, 1, 2, 3];
        using var anna = await Player.Enter(_realm.Server, "anna");
        var sign = Sign(anna.Id);
        Assert.Equal("-1", await Upload(_http, anna.Id, picture, sign[1..]));
        Assert.Equal("-1", await Upload(_http, anna.Id, [1, 2, 3], sign));
        Assert.Equal("-1", await Upload(_http, anna.Id + 1, picture, Sign(anna.Id + 1)));
        using (var other = Guest.Http()) Assert.Equal("-1", await Upload(other, anna.Id, picture, sign));
        // A refused upload leaves nothing behind, not even the folder.
        Assert.False(Directory.Exists(Path.Combine(_realm.Data, "pictures")));
        Assert.Equal("1", await Upload(_http, anna.Id, picture, sign));

        // The answer is not the picture but its address, which a second request then follows.
        var address = await _http.GetStringAsync(At($"/api/down_image.php?role_id={anna.Id}&time=123&sign={sign}"), TestContext.Current.CancellationToken);
        Assert.Equal(picture, await _http.GetByteArrayAsync(new Uri(address), TestContext.Current.CancellationToken));
        using var unsigned = await Get($"/api/down_image.php?role_id={anna.Id}&time=123&sign=x");
        Assert.Equal(HttpStatusCode.NotFound, unsigned.StatusCode);
    }

    /// <summary>
    /// The 123 is the time that Upload and the download address send along; change it in one place
    /// and the signs no longer match. The salt is that of default options, which the realm here
    /// keeps.
    /// </summary>
    static string Sign(long role) =>
        Convert.ToHexStringLower(MD5.HashData(Encoding.UTF8.GetBytes($"{role}123" + new RealmOptions { Published = "", Data = "" }.PictureSalt)));

    async Task<string> Upload(HttpClient http, long role, byte[] picture, string sign)
    {
        using var file = new ByteArrayContent(picture);
        // The part names multipart/form-data as its own type though it holds plain bytes, and the
        // server must take it all the same.
        file.Headers.ContentType = new MediaTypeHeaderValue("multipart/form-data");
        using var form = new MultipartFormDataContent
        {
            { new StringContent("t.png"), "fileName" }, { file, "file", "t.png" }, { new StringContent($"{role}"), "role_id" },
            { new StringContent("123"), "time" }, { new StringContent(sign), "sign" },
        };
        using var answer = await http.PostAsync(At("/api/up_image.php"), form, TestContext.Current.CancellationToken);
        return await answer.Content.ReadAsStringAsync(TestContext.Current.CancellationToken);
    }

    /// <summary>
    /// Returns before the body is read, and the caller disposes the answer.
    /// </summary>
    async Task<HttpResponseMessage> Get(string path, string? range = null)
    {
        using var request = new HttpRequestMessage(HttpMethod.Get, At(path));
        if (range != null) request.Headers.Add("Range", range);
        return await _http.SendAsync(request, HttpCompletionOption.ResponseHeadersRead, TestContext.Current.CancellationToken);
    }

    /// <summary>Status and how many bytes of the body came before the end, or before the silence that is to follow.</summary>
    async Task<(int Status, int Bytes)> Read(string path, int? silentAfter = null)
    {
        TimeSpan silence = TimeSpan.FromSeconds(0.5), longest = TimeSpan.FromSeconds(60);
        using var patience = new CancellationTokenSource(longest);
        int status = 0, bytes = 0;
        try
        {
            // Not awaited at once, because a server that is silent from the start never completes
            // it.
            var asked = _http.GetAsync(At(path), HttpCompletionOption.ResponseHeadersRead, patience.Token);
            if (silentAfter == 0)
            {
                while (_realm.Server.Faults.Files.Any) await Task.Delay(10, patience.Token); // it has heard the request then
                patience.CancelAfter(silence);
            }
            using var answer = await asked;
            status = (int)answer.StatusCode;
            var block = new byte[64 * 1024];
            await using var stream = await answer.Content.ReadAsStreamAsync(patience.Token);
            while (await stream.ReadAsync(block, patience.Token) is > 0 and var read)
                if ((bytes += read) >= silentAfter) patience.CancelAfter(silence);
        }
        catch (Exception error) when (error is HttpRequestException or IOException or OperationCanceledException)
        {
            // Cut or silent, as asked for.
        }
        // What came before the break is still returned: a body cut at 70,000 gives 200 and 70,000.
        return (status, bytes);
    }

    /// <summary>
    /// Without this option Uri would resolve %2e%2e itself, and the server would never see the
    /// climbing path.
    /// </summary>
    Uri At(string path) => new($"http://127.0.0.1:{_realm.Server.HttpPort}{path}",
        new UriCreationOptions { DangerousDisablePathAndQueryCanonicalization = true });
}
