namespace Lanternway.Client.Things;

/// <summary>A line of the chat: its channel, who speaks, and the words.</summary>
public sealed class ChatMsgData
{
    public string? preStr, nameStr, content;

    public string allStr => preStr + nameStr + content;
}
