using System.Text;
using Lanternway.Engine;

namespace Lanternway.Client.Platform;

// The server that was played on last, as a file that other programs of the platform read, too.
public sealed partial class SDKInterface
{
    static string serverLogPath => App.PersistentPath + "/server.data";

    public static void writeServerSignToLog() => SafeFiles.Write(serverLogPath, Encoding.UTF8.GetBytes(ServerConfig.sign + "\n"));

    /// <summary>The server of the file, or else the chosen one.</summary>
    public static string serverSign
    {
        get
        {
            try
            {
                if (File.Exists(serverLogPath) && File.ReadLines(serverLogPath).FirstOrDefault() is { Length: > 0 } sign) return sign;
            }
            catch (Exception e) when (e is IOException or UnauthorizedAccessException)
            {
                Log.Warn($"{serverLogPath} can't be read: {e.Message}");
            }
            return ServerConfig.sign;
        }
    }

    /// <summary>Reports that server to an address that the platform gives. The file goes once that has worked.</summary>
    public void SendMsgToPhp(string msg) => LoadManager.getInstance().LoadJson(
        msg + CentreServer.Encode($"&serverFlag={serverSign}&market={ServerConfig.market}"), static (_, _) => RemoveServerLog(), priority: 2);

    public static void RemoveServerLog() => SafeFiles.Delete(serverLogPath);
}
