namespace Lanternway.Client.Script;

/// <summary>The message that a script is about to send with <see cref="LuaUtil.sendSocket"/>.</summary>
public static class ProtolBuffer
{
    public static int msgid;

    /// <summary>The encoded body; null for a message without one.</summary>
    public static byte[]? data;
}
