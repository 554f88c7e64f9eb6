namespace Lanternway.Client.Resources;

/// <summary>Lets a debug panel see what is sent to the server.</summary>
public static class DebugConfig
{
    public static bool isDebug;

    /// <summary>Gets each sent message, the word "send", and the framed bytes in hexadecimal.</summary>
    public static Action<object, string, string>? msgFun;
}
