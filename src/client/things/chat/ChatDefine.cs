namespace Lanternway.Client.Things;

/// <summary>The channels and kinds of messages.</summary>
public static class ChatDefine
{
    public const int CHANEL_WORLD = 1, CHANEL_FACTION = 2, CHANEL_FRIEND = 3, CHANEL_SYSTEM = 4, CHANEL_KUAFU = 5, CHANEL_TEAM = 6,
        CHANEL_FROM_TEAM = 7, CHANEL_ALL = 8;

    public const int CHAT_TYPE_TEXT = 1, CHAT_TYPE_VOICE = 2;

    /// <summary>Seconds that a voice message may last.</summary>
    public const int Max_RecordTimes = 15;
    public static float MIN_VOICE_TIME => CommonConfig.getMinChatVoice() * 0.001f;
}
