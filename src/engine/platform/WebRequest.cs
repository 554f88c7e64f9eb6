using System.Net;
using System.Text;

namespace Lanternway.Engine;

/// <summary>Fetches a web address or one of the program's own files. It works off the main thread; look at it from there until it
/// <see cref="IsDone"/>. What can't be had, and every status from 400 up, is an error.</summary>
public sealed class WebRequest : IPending, IDisposable
{
    const string FileScheme = "file://";

    /// <summary>A server that says nothing for this long has failed, however long the whole may take.</summary>
    public static TimeSpan Patience { get; set; } = TimeSpan.FromSeconds(11);

    /// <summary>Bytes that an answer may have at most, whatever it is for: it comes into memory.</summary>
    public const int Longest = 256 << 20;

    readonly CancellationTokenSource _stop = new();
    volatile bool _isDone;
    byte[] _bytes = [];
    float _progress;

    readonly long _most;

    WebRequest(string address, long most) => (Address, _most) = (address, Math.Min(most, Longest));

    public string Address { get; }
    public bool IsDone => _isDone;

    /// <summary>Null when all went well.</summary>
    public string? Error { get; private set; }

    /// <summary>The other side has answered that there is no such thing.</summary>
    public bool IsMissing { get; private set; }

    /// <summary>The other side can't be reached, or has fallen silent: the line may be down.</summary>
    public bool IsUnanswered { get; private set; }

    /// <summary>0 to 1. It grows with each byte; where the server doesn't tell the length, it stays small until the end.</summary>
    public float Progress => IsDone ? 1 : Volatile.Read(ref _progress);

    public byte[] Bytes => IsDone ? _bytes : [];
    public string Text => Encoding.UTF8.GetString(Bytes);

    /// <summary>Starts fetching "http://…", "https://…" or "file://" followed by a path taken as it is.</summary>
    /// <param name="most">Bytes; a server that sends more has failed.</param>
    public static WebRequest Get(string address, long most = Longest) => Start(address, null, most);

    /// <summary>Sends something. Who takes it answers with a word or two.</summary>
    public static WebRequest Post(string address, HttpContent content) => Start(address, content, 1 << 20);

    static WebRequest Start(string address, HttpContent? content, long most)
    {
        var request = new WebRequest(address, most);
        _ = Task.Run(() => request.Fetch(content));
        return request;
    }

    async Task Fetch(HttpContent? content)
    {
        try
        {
            _bytes = Address.StartsWith(FileScheme, StringComparison.Ordinal)
                ? await File.ReadAllBytesAsync(Own(Address[FileScheme.Length..]), _stop.Token)
                : await Download(content);
        }
        catch (Exception e)
        {
            IsMissing = e is FileNotFoundException or DirectoryNotFoundException or HttpRequestException { StatusCode: HttpStatusCode.NotFound or HttpStatusCode.Gone };
            IsUnanswered = e is OperationCanceledException
                or HttpRequestException { HttpRequestError: HttpRequestError.ConnectionError or HttpRequestError.NameResolutionError };
            Error = string.IsNullOrEmpty(e.Message) ? e.GetType().Name : e.Message;
        }
        _isDone = true;
    }

    /// <summary>Addresses may come from servers and scripts, which have no business with the player's other files.</summary>
    static string Own(string path)
    {
        var full = Path.GetFullPath(path);
        foreach (var folder in new[] { App.DataPath, App.PersistentPath })
            if (full.StartsWith(Path.TrimEndingDirectorySeparator(Path.GetFullPath(folder)) + Path.DirectorySeparatorChar, StringComparison.Ordinal))
                return full;
        throw new UnauthorizedAccessException("the file is none of the program's");
    }

    async Task<byte[]> Download(HttpContent? content)
    {
        using var message = new HttpRequestMessage(content == null ? HttpMethod.Get : HttpMethod.Post, Address) { Content = content };
        using var silence = CancellationTokenSource.CreateLinkedTokenSource(_stop.Token);
        silence.CancelAfter(Patience);
        using var answer = await Neighbourhood.Client.SendAsync(message, HttpCompletionOption.ResponseHeadersRead, silence.Token);
        if ((int)answer.StatusCode >= 400) throw new HttpRequestException($"{(int)answer.StatusCode} {answer.ReasonPhrase}", null, answer.StatusCode);
        var length = answer.Content.Headers.ContentLength;
        if (length > _most) throw TooLong();
        await using var body = await answer.Content.ReadAsStreamAsync(silence.Token);
        using var all = new MemoryStream((int)Math.Min(length ?? 0, 64 << 20));
        var piece = new byte[64 << 10];
        int read;
        while ((read = await body.ReadAsync(piece, silence.Token)) > 0)
        {
            silence.CancelAfter(Patience);
            if (all.Length + read > _most) throw TooLong();
            all.Write(piece, 0, read);
            Volatile.Write(ref _progress, (float)((double)all.Length / (length ?? _most)));
        }
        return all.ToArray();
    }

    HttpRequestException TooLong() => new($"the answer is longer than {_most} bytes");

    /// <summary>Stops a transfer that is still running.</summary>
    public void Dispose() => _stop.Cancel();
}
