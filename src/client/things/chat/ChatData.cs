using Lanternway.Client.UI;
using Lanternway.Engine;

namespace Lanternway.Client.Things;

/// <summary>What the chat keeps for the player. The messages themselves are the scripts'.</summary>
public sealed class ChatData
{
    // Seconds between two messages; on the world's channel it takes longer, and longest for who isn't a VIP.
    const float Pause = 2, VipPause = 3, WorldPause = 10;

    const int TooSoon = 100935;

    /// <summary>When the role last said something, in game time; -1 for never. The scripts set it.</summary>
    public float lastSendTime = -1, lastControlTime = -1;

    /// <summary>Compressed voice messages by id, and the one that was asked for last.</summary>
    public Dictionary<string, byte[]> voiceDic { get; } = [];
    public string curVoiceId = "";

    /// <summary>What the player has just recorded.</summary>
    public byte[]? voice;
    public int MicrophoneChannel = 1;

    public long curChatTarget, lastPrivate;
    public int curChannel;

    public bool getVoiceById(string id) => voiceDic.ContainsKey(id);

    /// <summary>A new list, in which a script may keep what is said on a channel.</summary>
    public List<ChatInfoVO> getChanelMsgList(long channel) => [];

    /// <summary>Whether the role may speak again.</summary>
    /// <param name="tip">Tell the player when it may not.</param>
    public bool canSendChat(int channel, bool tip)
    {
        var isVip = PlayerData.getInstance().data?.viplv > 0;
        var pause = channel != ChatDefine.CHANEL_WORLD ? Pause : isVip ? VipPause : WorldPause;
        if (lastSendTime == -1 || Clock.Game - lastSendTime >= pause) return true;
        if (tip) OperateAlert.show(LanUtil.getValue(TooSoon));
        return false;
    }
}
