/*
 * Sends files below one root folder, whole or from a given place, and can spoil an answer on
 * purpose. Answer checks the method, takes at most one fault for the path, finds the file and
 * passes both to Send. Send settles range, status and headers before the first byte goes out, then
 * copies block by block. Faults is shared by all requests; a silence lasts until the client leaves
 * or Faults is disposed, and ends in an exception that the caller has to catch.
 */
using System.Globalization;
using Microsoft.AspNetCore.Http;

namespace Lanternway.Realm;

/// <summary>
/// Serves the download tree as the client's update expects it: the query doesn't matter, the length is always
/// announced, nothing is ever packed on the way (".data" files are packed already), and a range goes on where it stopped.
/// </summary>
sealed class FileServer(string root)
{
    const int Block = 64 * 1024;
    const string Shared = "/wqResources/";

    readonly string _root = Path.GetFullPath(root);

    public FileFaults Faults { get; } = new();

    public async Task Answer(HttpContext context)
    {
        var (request, response) = (context.Request, context.Response);
        var path = request.Path.Value ?? "";
        // Holds for the answers without a body, 405, 404, 416 and a Status fault; Send replaces it
        // once there is something to send.
        response.ContentLength = 0;
        if (request.Method != "GET" && request.Method != "HEAD")
        {
            response.StatusCode = StatusCodes.Status405MethodNotAllowed;
            return;
        }
        // Taking a fault uses up one of its times, so this stands after the check of the method: a
        // POST costs none, a HEAD does.
        Faults.Take(path, out var fault);
        if (fault?.Kind == FileFaultKind.Status)
        {
            response.StatusCode = (int)fault.At;
            return;
        }
        // Comes before the search, so a path without a file falls silent too. Silence ends by
        // throwing, so nothing below runs after it.
        if (fault is { Kind: FileFaultKind.Silence, At: 0 }) await Silence(context);
        if (Find(path) is not { } file)
        {
            response.StatusCode = StatusCodes.Status404NotFound;
            return;
        }
        await Send(context, file, fault);
    }

    async Task Send(HttpContext context, string file, FileFault? fault)
    {
        using var handle = File.OpenHandle(file, options: FileOptions.SequentialScan);
        var response = context.Response;
        long size = RandomAccess.GetLength(handle);
        var (from, to) = Range(context.Request.Headers.Range, size);
        // A start of 0 is let through, so an empty file asked for as a whole is answered with
        // length 0 and not refused.
        if (from > 0 && from >= size)
        {
            response.StatusCode = StatusCodes.Status416RangeNotSatisfiable;
            response.Headers.ContentRange = string.Create(CultureInfo.InvariantCulture, $"bytes */{size}");
            return;
        }
        if (context.Request.Headers.Range.Count > 0)
        {
            response.StatusCode = StatusCodes.Status206PartialContent;
            // The end is exclusive in the code and inclusive in the header: from 100 to 300 in a
            // file of 300 bytes reads "bytes 100-299/300".
            response.Headers.ContentRange = string.Create(CultureInfo.InvariantCulture, $"bytes {from}-{to - 1}/{size}");
        }
        response.ContentType = "application/octet-stream";
        response.Headers.AcceptRanges = "bytes";
        response.ContentLength = to - from;
        // With 100 bytes left, a place of 40 announces and sends 40; a place of 500 announces 500
        // and sends the 100. It stands before the return for HEAD, so HEAD shows the false length
        // as well.
        if (fault?.Kind == FileFaultKind.Length) to = Math.Min(to, from + (response.ContentLength = fault.At).Value);
        if (context.Request.Method == "HEAD") return;
        // Counted from the start of this body, not of the file, and the announced length stays
        // whole. From 1000 with a place of 200, bytes 1000 to 1199 go out.
        if (fault?.Kind is FileFaultKind.Cut or FileFaultKind.Silence) to = Math.Min(to, from + fault.At);
        if (fault != null) response.Headers.Connection = "close"; // after the last byte, whatever length was announced

        var body = response.BodyWriter;
        while (from < to)
        {
            var memory = body.GetMemory(Block);
            int read = RandomAccess.Read(handle, memory.Span[..(int)Math.Min(memory.Length, to - from)], from);
            if (read == 0) break; // the file is shorter than a moment ago
            // Counted from the start of the file, so a range that leaves this byte out arrives
            // unspoilt.
            if (fault?.Kind == FileFaultKind.Corrupt && fault.At >= from && fault.At < from + read) memory.Span[(int)(fault.At - from)] ^= 0xFF;
            body.Advance(read);
            from += read;
            // Waits while the client is slow, so a large file doesn't pile up in memory, and stops
            // when nobody reads any more.
            if ((await body.FlushAsync(context.RequestAborted)).IsCompleted) return;
        }
        if (fault?.Kind == FileFaultKind.Silence) await Silence(context);
        await response.Body.FlushAsync();
    }

    /// <summary>The file for a path, also when the client knows no folder of its channel; null when there is none.</summary>
    string? Find(string path)
    {
        // The path is joined to the root as plain text, so ".." could lead out of it. A file name
        // with two dots in a row isn't served either.
        if (path.Contains("..", StringComparison.Ordinal) || path.Contains('\0')) return null;
        if (Below(path) is { } file) return file;
        if (!path.StartsWith(Shared, StringComparison.Ordinal) || !Directory.Exists(_root)) return null;
        // Tries each folder directly below the root, as in "/NAME/wqResources/a.data", and stops
        // at the first that has the file.
        return Directory.EnumerateDirectories(_root).Select(folder => Below("/" + Path.GetFileName(folder) + path)).FirstOrDefault(found => found != null);
    }

    string? Below(string path) => File.Exists(_root + path) ? _root + path : null;

    /// <summary>"bytes=N-" or "bytes=N-M"; anything else stands for the whole file.</summary>
    static (long From, long To) Range(string? header, long size)
    {
        if (header == null || !header.StartsWith("bytes=", StringComparison.Ordinal)) return (0, size);
        var ends = header["bytes=".Length..].Split('-');
        if (ends.Length != 2 || !long.TryParse(ends[0], NumberStyles.None, CultureInfo.InvariantCulture, out long from)) return (0, size);
        // For 300 bytes, "bytes=100-199" gives (100, 200) and "bytes=100-999" gives (100, 300). An
        // end before the start is ignored, and "bytes=-50" has no start and means the whole file.
        // The start may lie beyond the size; Send answers that.
        bool hasEnd = long.TryParse(ends[1], NumberStyles.None, CultureInfo.InvariantCulture, out long last) && last >= from;
        return (from, hasEnd ? Math.Min(size - 1, last) + 1 : size);
    }

    /// <summary>
    /// Never returns normally: the endless delay ends with an OperationCanceledException.
    /// </summary>
    async Task Silence(HttpContext context)
    {
        using var end = CancellationTokenSource.CreateLinkedTokenSource(context.RequestAborted, Faults.End);
        await Task.Delay(Timeout.Infinite, end.Token);
    }
}
