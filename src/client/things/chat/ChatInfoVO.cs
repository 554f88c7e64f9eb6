namespace Lanternway.Client.Things;

/// <summary>A message that somebody has said. Its text may hold colours and links.</summary>
public sealed class ChatInfoVO
{
    public int server_id, channel, level, vip, chat_id;

    /// <summary>Who said it, and to whom; without a name the game itself speaks.</summary>
    public long role_id, to_id, picture;
    public string name = "";
    public int career;

    public string content = "";
    public int type = ChatDefine.CHAT_TYPE_TEXT;

    // Of voice messages.
    public int voice_len;
    public string? voice_id;
    public byte[]? vcontent;
}
