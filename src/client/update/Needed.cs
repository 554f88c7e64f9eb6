using System.Collections;
using Lanternway.Engine;

namespace Lanternway.Client.Update;

/// <summary>Gets what the start can't do without: tries again after a pause, and asks the player when it won't come. The
/// methods are routines for <see cref="Component.Run"/>.</summary>
static class Needed
{
    /// <summary>What the player reads unless told otherwise: the connection is lost, press to try again.</summary>
    public const string Disconnected = "105024";

    /// <summary>Bytes: versions, addresses and signatures are short, and no list of files is longer than this.</summary>
    public const int ShortText = 1 << 20, LongestList = 64 << 20;

    const string TryAgain = "105011";
    const double LongestWait = 3;

    /// <summary>Seconds without a byte after which a file isn't waited for any more. The player soon knows of a silent server; whoever tries
    /// again waits longer, since it may only be slow.</summary>
    public static double Patience { get; set; } = 4;

    /// <summary>Seconds of trying after which the player is asked, however many tries are left: a silent server takes long for each.</summary>
    const double LongestTrial = 12;

    /// <summary>Repeats an attempt until it has succeeded.</summary>
    /// <param name="tries">Failures until the player is asked.</param>
    /// <param name="triesAgain">The same after each press of the button.</param>
    public static IEnumerator Insist(Func<IEnumerator> attempt, Func<bool> hasSucceeded, int tries = 6, int triesAgain = 6, string text = Disconnected)
    {
        for (var left = tries; ; left = triesAgain)
        {
            var end = Clock.Real + LongestTrial;
            while (left-- > 0 && Clock.Real < end)
            {
                yield return attempt();
                if (hasSucceeded()) yield break;
                yield return FileFetcher.RetryPause;
            }
            yield return Ask(Lang.getValue(text), Lang.getValue(TryAgain));
            Patience *= 2;
        }
    }

    /// <summary>Shows a message with one button, as soon as no other is in the way, and goes on when it is pressed.</summary>
    public static IEnumerator Ask(string text, string button)
    {
        yield return WaitForDialog();
        var isPressed = false;
        Tell.Dialog.Show(text, button, () => isPressed = true);
        while (!isPressed) yield return null;
    }

    /// <summary>Waits until no dialog is open, and a little for the pictures that dialogs are drawn with.</summary>
    public static IEnumerator WaitForDialog()
    {
        var end = Clock.Real + LongestWait;
        while (Tell.Dialog.IsOpen || MyUISettings.atlasAutoUpdate == null && Clock.Real < end) yield return null;
    }

    /// <summary>Fetches a file or an address once. Nothing is taken when it fails, or when the server falls silent.</summary>
    /// <param name="most">The bytes that a server may send. What came with the program may have any length.</param>
    public static IEnumerator Fetch(string address, Action<byte[]> take, int most = ShortText)
    {
        using var request = WebRequest.Get(address, most);
        var (progress, heard) = (0f, Clock.Real);
        while (!request.IsDone)
        {
            if (request.Progress > progress) (progress, heard) = (request.Progress, Clock.Real);
            if (Clock.Real - heard > Patience) request.Dispose();
            yield return null;
        }
        if (request.Error is { } error) Log.Warn($"{address}: {error}");
        else Take(request.Bytes, take, address);
    }

    /// <summary>Hands on a list, or the versions, if they are the server's own. A file and its signature of two versions don't
    /// fit, either; the next attempt gets both anew.</summary>
    /// <param name="least">The version that it must belong to, or a newer one.</param>
    public static IEnumerator TakeSigned(string list, long least, byte[] packed, Action<byte[]> take)
    {
        if (UrlManager.ListKey.Length > 0)
        {
            byte[] signature = [];
            yield return Fetch($"{UrlManager.GetServerFilePath(list)}{Signature.Ending}?r={DateTime.Now.Ticks}", bytes => signature = bytes);
            if (!Signature.Fits(list, least, new MemoryStream(packed), signature))
            {
                Log.Error($"{list} has no valid signature, so it isn't used");
                yield break;
            }
        }
        Take(packed, take, list);
    }

    /// <summary>Damaged content counts as not fetched.</summary>
    static void Take(byte[] bytes, Action<byte[]> take, string address)
    {
        try { take(bytes); }
        catch (Exception e) when (e is IOException or InvalidDataException or FormatException) { Log.Warn($"{address}: {e.Message}"); }
    }

    /// <summary>Waits for work on another thread.</summary>
    public static IEnumerator Wait(Task work)
    {
        while (!work.IsCompleted) yield return null;
    }
}
