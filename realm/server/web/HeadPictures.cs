/*
 * Takes, announces and sends one picture per role, kept in a folder under the role's number. Take
 * and ShowAddress demand a signature; Send, which serves the announced address, asks for none.
 * Role numbers pass through Number before they become file names, so a name consists of digits
 * alone. Missing pictures and bad signatures are answered with 404, but an upload with "-1".
 */
using System.Globalization;
using System.Net;
using System.Security.Cryptography;
using System.Text;
using Microsoft.AspNetCore.Http;

namespace Lanternway.Realm;

/// <summary>Head pictures that players send and see. Both ways a request is signed over role, time and a shared salt.</summary>
/// <param name="isPlayed">Whether somebody at an address plays a role: the salt is in every client, so a signature tells little.</param>
sealed class HeadPictures(string folder, string salt, Func<long, IPAddress, Task<bool>> isPlayed)
{
    public const string Folder = "/head/";

    /// <summary>Answers "1", or "-1" for a refusal.</summary>
    public async Task Take(HttpContext context)
    {
        var form = context.Request.HasFormContentType ? await context.Request.ReadFormAsync() : FormCollection.Empty;
        var picture = form.Files["file"];
        // The order matters: each check runs only if the ones before it held, and Keep, which
        // writes the file, comes last. A request without a form has no role and fails at Signed.
        bool taken = Signed(form["role_id"], form["time"], form["sign"], out long role) && picture != null
            && await isPlayed(role, context.Connection.RemoteIpAddress!) && await Keep(role, picture);
        var answer = Encoding.ASCII.GetBytes(taken ? "1" : "-1");
        context.Response.ContentLength = answer.Length;
        await context.Response.Body.WriteAsync(answer);
    }

    /// <summary>Answers with the picture's address as plain text.</summary>
    public async Task ShowAddress(HttpContext context)
    {
        var query = context.Request.Query;
        context.Response.ContentLength = 0;
        if (!Signed(query["role_id"], query["time"], query["sign"], out long role) || !File.Exists(FileOf(role)))
        {
            context.Response.StatusCode = StatusCodes.Status404NotFound;
            return;
        }
        // Clients keep pictures by their addresses, so a new one needs another.
        long version = File.GetLastWriteTimeUtc(FileOf(role)).Ticks;
        // Uses the host that the client itself asked for, so the address works from where it
        // stands. Send ignores what follows the number: "42.jpg?7" is role 42.
        var address = Encoding.ASCII.GetBytes(string.Create(CultureInfo.InvariantCulture, $"http://{context.Request.Host}{Folder}{role}.jpg?{version}"));
        context.Response.ContentLength = address.Length;
        await context.Response.Body.WriteAsync(address);
    }

    public async Task Send(HttpContext context, string rest)
    {
        context.Response.ContentLength = 0;
        if (!Number(rest.Split('.', '?')[0], out long role) || !File.Exists(FileOf(role)))
        {
            context.Response.StatusCode = StatusCodes.Status404NotFound;
            return;
        }
        var bytes = await File.ReadAllBytesAsync(FileOf(role));
        // The address says ".jpg" for both kinds and the file has no ending, so the type is read
        // from the bytes.
        context.Response.ContentType = IsPng(bytes) ? "image/png" : "image/jpeg";
        context.Response.ContentLength = bytes.Length;
        await context.Response.Body.WriteAsync(bytes);
    }

    async Task<bool> Keep(long role, IFormFile picture)
    {
        using var stream = new MemoryStream();
        await picture.CopyToAsync(stream);
        var bytes = stream.ToArray();
        // Tells a picture by its opening bytes, PNG or JPEG. Anything else, an empty upload
        // included, is refused before an older picture is touched.
        if (!IsPng(bytes) && !bytes.AsSpan().StartsWith((ReadOnlySpan<byte>)[0xFF, 0xD8, 0xFF])) return false;
        WholeFile.Write(FileOf(role), bytes);
        return true;
    }

    /// <summary>
    /// Hashes role and time as the text that was sent: "007" is signed as "007", though its id is
    /// 7. The sign must be in lower-case hexadecimal. The id is set even when the result is false,
    /// so callers must look at the result first.
    /// </summary>
    bool Signed(string? role, string? time, string? sign, out long id)
    {
        var ours = Convert.ToHexStringLower(MD5.HashData(Encoding.UTF8.GetBytes(role + time + salt)));
        return Number(role, out id) && sign == ours;
    }

    string FileOf(long role) => Path.Combine(folder, role.ToString(CultureInfo.InvariantCulture));

    /// <summary>
    /// Digits only: no sign, no spaces, no separators. Null, empty text and numbers too large for a
    /// long give false.
    /// </summary>
    static bool Number(string? text, out long number) => long.TryParse(text, NumberStyles.None, CultureInfo.InvariantCulture, out number);

    static bool IsPng(ReadOnlySpan<byte> bytes) => bytes.StartsWith((ReadOnlySpan<byte>)[0x89, (byte)'P', (byte)'N', (byte)'G']);
}
