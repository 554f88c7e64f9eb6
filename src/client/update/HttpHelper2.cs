using System.Buffers;
using System.Diagnostics;
using System.Net;
using System.Security.Cryptography;
using System.Text;
using Lanternway.Engine;

namespace Lanternway.Client.Update;

/// <summary>Fetches one address into a stream, in as many attempts as it takes: each asks only for what is still missing.
/// The digest is reckoned on the way. One attempt at a time, from any thread.</summary>
/// <param name="body">Takes the bytes; null for memory.</param>
/// <param name="most">How long the whole may be.</param>
public sealed class HttpHelper2(Stream? body = null, long most = Engine.WebRequest.Longest) : IDisposable
{
    const int Piece = 512 << 10, Ahead = 3;

    /// <summary>A slow server's bytes are stored at least this often.</summary>
    static readonly TimeSpan Patience = TimeSpan.FromSeconds(0.1);

    readonly Stream _body = body ?? new MemoryStream();
    readonly IncrementalHash _digest = IncrementalHash.CreateHash(HashAlgorithmName.MD5);
    Task _digesting = Task.CompletedTask;
    long _held;
    bool _isStoring;

    /// <summary>A server that says nothing for this long has failed the attempt.</summary>
    public static TimeSpan SERVER_FILE_TIMEOUT { get; set; } = TimeSpan.FromSeconds(11);

    /// <summary>Bytes held so far, for whoever shows the progress.</summary>
    public long loadedSize => Volatile.Read(ref _held);

    /// <summary>One attempt. After a failure, which is logged, the same call goes on where this one stopped. A stream that
    /// can't take the bytes throws.</summary>
    /// <returns>True when all of the body is there.</returns>
    public async Task<bool> AsyDownLoad(string url, CancellationToken stop = default)
    {
        using var silence = CancellationTokenSource.CreateLinkedTokenSource(stop);
        _isStoring = false;
        try
        {
            silence.CancelAfter(SERVER_FILE_TIMEOUT);
            using var request = new HttpRequestMessage(HttpMethod.Get, url);
            request.Headers.Range = new(_held, null);
            using var response = await Neighbourhood.Client.SendAsync(request, HttpCompletionOption.ResponseHeadersRead, silence.Token);
            Accept(response);
            await Receive(response.Content, silence);
            return true;
        }
        catch (Exception e) when (!_isStoring && e is HttpRequestException or IOException or OperationCanceledException or UriFormatException or InvalidOperationException)
        {
            if (!stop.IsCancellationRequested) Log.Warn($"{url}: {(e is OperationCanceledException ? "the server is silent" : e.Message)}");
            return false;
        }
    }

    void Accept(HttpResponseMessage response)
    {
        // What is held doesn't belong to the file that the server has now.
        if (response.StatusCode == HttpStatusCode.RequestedRangeNotSatisfiable) Drop();
        if (response.StatusCode is not (HttpStatusCode.OK or HttpStatusCode.PartialContent))
            throw new HttpRequestException($"HttpStatusCode Error {(int)response.StatusCode}");
        // Some servers send the whole file whatever was asked for.
        if (response.StatusCode == HttpStatusCode.OK) Drop();
        if (response.Content.Headers.ContentRange is { From: { } from } && from != _held) throw new HttpRequestException("another part than asked for");
        if (response.Content.Headers.ContentLength is not { } length) throw new HttpRequestException("interrupt load");
        if (length > most - _held) throw new HttpRequestException($"{_held + length} bytes, where {most} are the most");
    }

    /// <summary>The socket fills one piece after the other, some ahead of the digest, which takes longest.</summary>
    async Task Receive(HttpContent content, CancellationTokenSource silence)
    {
        var left = content.Headers.ContentLength!.Value;
        var pieces = new (byte[]? Bytes, Task Digested)[Ahead];
        Array.Fill(pieces, (null, Task.CompletedTask));
        try
        {
            await using var source = await content.ReadAsStreamAsync(silence.Token);
            _body.SetLength(_held);
            _body.Position = _held;
            for (var i = 0; left > 0; i = (i + 1) % Ahead)
            {
                await pieces[i].Digested;
                var piece = pieces[i].Bytes ??= ArrayPool<byte>.Shared.Rent((int)Math.Clamp(left, 1, Piece));
                var held = _held;
                // What came before a break counts, too.
                try { await Fill(source, piece, left, silence); }
                finally { pieces[i].Digested = _digesting; }
                left -= _held - held;
            }
        }
        finally
        {
            await _digesting;
            foreach (var (bytes, _) in pieces)
                if (bytes != null) ArrayPool<byte>.Shared.Return(bytes);
        }
    }

    async Task Fill(Stream source, byte[] piece, long left, CancellationTokenSource silence)
    {
        var filled = 0;
        var began = Stopwatch.GetTimestamp();
        try
        {
            do
            {
                silence.CancelAfter(SERVER_FILE_TIMEOUT);
                var read = await source.ReadAsync(piece.AsMemory(filled), silence.Token);
                if (read == 0) throw new HttpRequestException("interrupt load");
                filled += read;
            }
            while (filled < piece.Length && filled < left && Stopwatch.GetElapsedTime(began) < Patience);
        }
        finally { Keep(piece, filled); }
    }

    void Keep(byte[] piece, int length)
    {
        _isStoring = true;
        _body.Write(piece, 0, length);
        _isStoring = false;
        // Handing over a small piece takes longer than doing it.
        if (length < 64 << 10 && _digesting.IsCompleted) _digest.AppendData(piece, 0, length);
        else _digesting = _digesting.ContinueWith(_ => _digest.AppendData(piece, 0, length), CancellationToken.None, TaskContinuationOptions.None,
            TaskScheduler.Default);
        Volatile.Write(ref _held, _held + length);
    }

    /// <summary>Counts what an earlier run has left in the stream as held.</summary>
    public async Task TakeOver()
    {
        if (_body.Length == 0) return;
        var piece = new byte[Piece];
        _body.Position = 0;
        int read;
        while ((read = await _body.ReadAsync(piece)) > 0)
        {
            _digest.AppendData(piece, 0, read);
            Volatile.Write(ref _held, _held + read);
        }
    }

    /// <summary>Forgets the bytes held: the next attempt begins anew.</summary>
    public void Drop()
    {
        _body.SetLength(0);
        Volatile.Write(ref _held, 0);
        _digest.GetHashAndReset();
    }

    /// <summary>The digest of the bytes held, as the lists write it.</summary>
    public string Md5 => Convert.ToHexStringLower(_digest.GetCurrentHash());

    /// <summary>A copy of the bytes held, from a worker that keeps them in memory.</summary>
    public byte[] getByte() => ((MemoryStream)_body).ToArray();
    public string getText() => Encoding.UTF8.GetString(getByte());

    public void Dispose()
    {
        _body.Dispose();
        _digest.Dispose();
    }
}
