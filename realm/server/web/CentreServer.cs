/*
 * Answers the client's HTTP calls from a table that pairs the start of a request target with a
 * method. Answer hands the rest of the target to the first entry that fits, or returns false so
 * that the caller can try elsewhere. JSON is built by Json and sent through Text or, packed,
 * through Send, while HeadPictures writes its own answers. The server list joins the listed
 * servers with a sign for each and the name of the role that the account played last there.
 */
using System.Globalization;
using System.IO.Compression;
using System.Net;
using System.Text;
using System.Text.Encodings.Web;
using System.Text.Json;
using Microsoft.AspNetCore.Http;
using Microsoft.AspNetCore.Http.Features;

namespace Lanternway.Realm;

/// <summary>The centre server: server list, notices, reports, orders and head pictures. It knows accounts, no passwords.</summary>
sealed class CentreServer
{
    /// <summary>Clients send 140 pixels each way.</summary>
    public const int LargestPicture = 128 << 10;

    /// <summary>
    /// Stands in for an empty notice at "/single/notice_common/index". The notice at
    /// "/bdro/center/api.php" has no such case and sends an object with an empty "content".
    /// </summary>
    const string NoNotice = "[]";
    /// <summary>
    /// Counted in characters after unescaping: 128 still pass, 129 are refused, and so is an empty
    /// account.
    /// </summary>
    const int LongestAccount = 128;

    readonly RealmOptions _options;
    readonly Tickets _tickets;
    readonly RoleStore _roles;
    readonly int _gatewayPort;
    readonly HeadPictures _pictures;
    /// <summary>
    /// Tried from the top, and the first start that fits wins. An entry whose start begins another
    /// entry's start must therefore stand below it, or the longer one is never reached.
    /// </summary>
    readonly (string Start, Func<HttpContext, string, Task> Answer)[] _pages;

    public CentreServer(RealmOptions options, World world, int gatewayPort)
    {
        (_options, _tickets, _roles, _gatewayPort) = (options, world.Tickets, world.Roles, gatewayPort);
        _pictures = new HeadPictures(Path.Combine(options.Data, "pictures"), options.PictureSalt, world.IsPlayed);
        // The lambdas run once per request, so Page looks its file up and reads it again each
        // time, and a newly published one needs no restart.
        _pages =
        [
            ("/api/login/channel/", ServerList),
            ("/single/notice_common/index", (context, _) => Text(context, _options.Notice == "" ? NoNotice : Content(_options.Notice))),
            ("/single/role_select/add", Heard),
            ("/single/device/add", Heard),
            ("/single/package/getpackageurl", (context, _) => Text(context, Page)),
            ("/single/role/createtime/server/", CreateTime),
            ("/api/callback/channel/", Order),
            ("/bdro/api/pay_callback.php", Order),
            ("/bdro/center/api.php", (context, _) => context.Request.Query["r"] == "notice" ? Text(context, Content(_options.Notice)) : Heard(context, "")),
            ("/api/up_image.php", (context, _) => _pictures.Take(context)),
            ("/api/down_image.php", (context, _) => _pictures.ShowAddress(context)),
            (HeadPictures.Folder, _pictures.Send),
        ];
    }

    /// <summary>Where players find a newer program, as the packer has published and signed it; empty for nowhere.</summary>
    string Page => new Tables(_options.Published).Find("getpackageurl") is { } file ? File.ReadAllText(file) : "";

    /// <summary>False when the request isn't for the centre server.</summary>
    public async Task<bool> Answer(HttpContext context)
    {
        // The account stands in the path and may hold any character, so the path is read as it was sent.
        var target = context.Features.Get<IHttpRequestFeature>()!.RawTarget;
        foreach (var (start, answer) in _pages)
        {
            // Compared by exact characters, without decoding. The query is still part of the
            // target, which is why the starts leave it out and the methods cut it off themselves.
            if (!target.StartsWith(start, StringComparison.Ordinal)) continue;
            // For "/head/42.jpg?7" the method gets "42.jpg?7".
            await answer(context, target[start.Length..]);
            return true;
        }
        return false;
    }

    /// <summary>
    /// Sets the length from the whole body even for HEAD, which gets the same headers as GET but no
    /// bytes.
    /// </summary>
    static async Task Send(HttpContext context, byte[] body, string type)
    {
        context.Response.ContentType = type;
        context.Response.ContentLength = body.Length;
        if (context.Request.Method != "HEAD") await context.Response.Body.WriteAsync(body);
    }

    static Task Text(HttpContext context, string text) => Send(context, Encoding.UTF8.GetBytes(text), "text/plain; charset=utf-8");

    /// <summary>
    /// Gives {"content":"..."}, with quotes and line breaks in the text escaped by the writer.
    /// </summary>
    static string Content(string text) => Json(writer => writer.WriteString("content", text));

    /// <summary>Reports are welcome and not kept.</summary>
    static Task Heard(HttpContext context, string rest) => Text(context, "1");

    /// <summary>
    /// A refusal travels the same way as a list, as a packed object, but with "ban" in place of
    /// "zone", "server" and "user".
    /// </summary>
    async Task ServerList(HttpContext context, string rest)
    {
        var account = Account(rest);
        var list = account.Length is 0 or > LongestAccount
            ? Json(writer => writer.WriteString("ban", "用戶名不能為空，也不能太長。"))
            : Json(writer => WriteList(writer, account, context.Connection.LocalIpAddress));
        using var packed = new MemoryStream();
        // The gzip stream writes its last bytes when it is disposed, so it must be closed before
        // ToArray; the memory stream still hands out its bytes after that. No Content-Encoding is
        // announced, so for HTTP the packed bytes are the content itself.
        using (var gzip = new GZipStream(packed, CompressionLevel.Fastest)) gzip.Write(Encoding.UTF8.GetBytes(list));
        await Send(context, packed.ToArray(), "application/octet-stream");
    }

    /// <summary>
    /// "wq/sid/ACCOUNT&amp;tick=N" without a platform. With one, its login text stands behind "?" and is the account here.
    /// </summary>
    static string Account(string rest)
    {
        const string Mark = "/sid/";
        int mark = rest.IndexOf(Mark, StringComparison.Ordinal);
        // IndexOf gives -1 when there is no "?", so at becomes 0 and the account empty, which
        // ServerList refuses. With the mark, at is at least 5. In "wq/sid/bob&tick=5" the mark is
        // at 2, at is 7, and "bob" is left after the cut at "&".
        int at = mark >= 0 ? mark + Mark.Length : rest.IndexOf('?') + 1;
        var account = at == 0 ? "" : rest[at..].Split('&')[0];
        // Only a login text from behind "?" ends at "/v/"; an account behind "/sid/" may contain
        // it.
        if (mark < 0) account = account.Split("/v/")[0];
        // Unescaped last, so that an escaped "&" (%26) inside the account doesn't cut it short.
        return Uri.UnescapeDataString(account);
    }

    /// <param name="here">The address at which the client has found this machine: the gateway is there, too.</param>
    void WriteList(Utf8JsonWriter writer, string account, IPAddress? here)
    {
        writer.WriteStartObject("zone");
        foreach (var (id, name) in ListedServer.Zones) writer.WriteString(id.ToString(CultureInfo.InvariantCulture), name);
        writer.WriteEndObject();
        writer.WriteStartArray("server");
        // Falls back to the configured address when the connection has no local one.
        foreach (var server in ListedServer.All) WriteServer(writer, server, account, (here ?? _options.Address).ToString());
        writer.WriteEndArray();
        writer.WriteStartObject("user");
        writer.WriteString("openId", account);
        writer.WriteEndObject();
    }

    void WriteServer(Utf8JsonWriter writer, ListedServer server, string account, string address)
    {
        // Read once, because the sign is issued for this very tick and both are sent: two readings
        // could differ.
        var tick = _tickets.Now;
        writer.WriteStartObject();
        writer.WriteNumber("zone", server.Zone);
        writer.WriteString("name", server.Name);
        writer.WriteNumber("status", server.Status);
        writer.WriteString("text", server.Text);
        writer.WriteNumber("online", server.Online);
        writer.WriteNumber("max_online", server.MaxOnline);
        writer.WriteNumber("default", server.IsDefault ? 1 : 0);
        writer.WriteString("open_time", server.OpenTime);
        writer.WriteString("flag", server.Id.ToString(CultureInfo.InvariantCulture));
        writer.WriteString("sign", _tickets.Issue(account, server.Id, tick));
        writer.WriteString("tick", tick);
        writer.WriteNumber("sort", server.Id);
        writer.WriteString("domain", "");
        writer.WriteString("server_addr", address);
        writer.WriteNumber("server_port", _gatewayPort);
        // The client takes the mere presence of a name for a role.
        if (_roles.Of(account, server.Id).MaxBy(role => role.LastPlayed) is { } role) writer.WriteString("role_name", role.Name);
        writer.WriteEndObject();
    }

    /// <summary>"SIGN/role_id/ID"</summary>
    Task CreateTime(HttpContext context, string rest)
    {
        // Cuts the query first, then takes the last part: "ab/role_id/42?x=1" gives 42. Text that
        // isn't a plain number leaves id at 0, and a role that isn't found is answered with the
        // time 0, not with an error.
        _ = long.TryParse(rest.Split('?', '&')[0].Split('/')[^1], NumberStyles.None, CultureInfo.InvariantCulture, out long id);
        return Text(context, Json(writer => writer.WriteNumber("create_time", _roles.Find(id)?.Created ?? 0)));
    }

    /// <summary>An order number for whoever wants to pay; nobody here ever takes money.</summary>
    static Task Order(HttpContext context, string rest) => Text(context, Json(writer =>
    {
        writer.WriteString("error", "");
        // 32 hexadecimal digits, new for each request and noted nowhere here.
        writer.WriteString("orderId", Guid.NewGuid().ToString("N"));
        writer.WriteString("productid", "practice_" + context.Request.Query["gear_type"]);
    }));

    static readonly JsonWriterOptions Readable = new() { Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping };

    /// <summary>
    /// Opens and closes the outer object itself, so the callback writes just the fields and must
    /// close whatever it opens.
    /// </summary>
    static string Json(Action<Utf8JsonWriter> fields)
    {
        using var stream = new MemoryStream();
        // The writer holds back what it has until it is flushed or disposed; reading the stream
        // inside this block could miss the end.
        using (var writer = new Utf8JsonWriter(stream, Readable))
        {
            writer.WriteStartObject();
            fields(writer);
            writer.WriteEndObject();
        }
        return Encoding.UTF8.GetString(stream.ToArray());
    }
}
