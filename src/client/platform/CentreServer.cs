using System.Globalization;
using Lanternway.Engine;

namespace Lanternway.Client.Platform;

/// <summary>Builds the centre server's addresses. Every value put into one is percent-encoded, whatever the player typed.</summary>
static class CentreServer
{
    /// <param name="path">Begins with "/"; its holes take the values.</param>
    public static string Address(FormattableString path) => UrlManager.FIX_HTTP + ServerConfig.center_server + Encode(path);

    /// <summary>Part of an address, with its values encoded.</summary>
    public static string Encode(FormattableString part) =>
        string.Format(CultureInfo.InvariantCulture, part.Format, [.. part.GetArguments().Select(static value => Encode(value))]);

    static string Encode(object? value) => Uri.EscapeDataString(Convert.ToString(value, CultureInfo.InvariantCulture) ?? "");

    /// <summary>Tells the centre server something. Nobody waits for its answer.</summary>
    public static void Report(FormattableString path) => Send(Address(path));

    /// <summary>The same, with the device's number where it is known.</summary>
    public static void ReportDevice(FormattableString path)
    {
        var imei = string.IsNullOrEmpty(ServerConfig.IMEI) ? "" : Encode($"&imei={ServerConfig.IMEI}");
        Send(Address(path) + imei);
    }

    static void Send(string address) => WebRequest.Get(address, LoadRequest.LongestAnswer);
}
