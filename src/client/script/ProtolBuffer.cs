namespace Lanternway.Client.Script;

/// <summary>The message that a script is about to send with <see cref="LuaUtil.sendSocket"/>.</summary>
public static class ProtolBuffer
{
    sealed class State
    {
        public int Id;
        public byte[]? Body;
    }

    public static int msgid { get => Lifetime.Stay.Own<State>().Id; set => Lifetime.Stay.Own<State>().Id = value; }

    /// <summary>The encoded body; null for a message without one.</summary>
    public static byte[]? data { get => Lifetime.Stay.Own<State>().Body; set => Lifetime.Stay.Own<State>().Body = value; }
}
