namespace Lanternway.Client.Things;

/// <summary>A message that scripts are about to send.</summary>
public sealed class ChatSendVO
{
    public int channel, chatType, voiceLen, index;
    public long roleid;
    public string? wcontent;
    public string vcontent = "";
    public byte[]? msg;
}
