using System.Collections;
using System.Globalization;
using Lanternway.Client.Network;
using Lanternway.Client.Script;
using Lanternway.Client.Sound;
using Lanternway.Client.Things;
using Lanternway.Client.UI;
using Lanternway.Proto;

namespace Lanternway.Client.Hud;

/// <summary>Sends and fetches spoken messages, and learns which words the server wants hidden. All else about the chat is the scripts'.</summary>
public sealed class ChatProxy : IProxy
{
    public const string NAME = "ChatProxy";

    const int Kept = 5;

    // The server's answers don't tell whose they are, but come in the order of the questions.
    readonly Queue<string> _asked = [];

    /// <summary>The fetched ones that are kept, the oldest first.</summary>
    readonly List<string> _fetched = [];

    public string ProxyName => NAME;

    static ChatData Chat => PlayerData.getInstance().chatData;
    static IConnection Connection => ConnectionManager.getConnection();

    public void OnRegister()
    {
        Messages.Hear<proto80400003>(onAddShieldWord);
        Messages.Hear<proto50200003>(onRequireChat);
        MsgUtil.addEventListener("on_save_voice", savevoice);
        MsgUtil.addEventListener("on_play_voice", playvoice);
        // Questions that were lost with the connection get no answer.
        MsgUtil.addEventListener("mapLoaded", _ => _asked.Clear());
    }

    static void onAddShieldWord(proto80400003 news)
    {
        foreach (var word in news.shield_word.Split(',')) FilterText.GetInstance().addWord(word);
    }

    /// <summary>Two of a script's texts, in a list of the game's or its own; the second has to be a number.</summary>
    static (string First, int Second)? Read(object? list)
    {
        var texts = list is LuaTable table ? new LuaArray(table).toListObject() : (list as LuaList)?.getList() ?? list as IList;
        return texts is [string first, string second, ..] && Whole(second) is { } number ? (first, number) : null;
    }

    static int? Whole(string text) => int.TryParse(text, NumberStyles.AllowLeadingSign, CultureInfo.InvariantCulture, out var number) ? number : null;

    /// <summary>The player has said something: its seconds, and 2 for the channel across servers.</summary>
    static void savevoice(object? list)
    {
        if (Read(list) is not ({ } length, var kind) || Whole(length) is not { } seconds) return;
        Connection.sendMsg(new proto10200002 { bb_info = Chat.voice ?? [], duartion = seconds, is_kf = kind });
    }

    static void playvoice(object? list)
    {
        if (Read(list) is ({ } id, var seconds)) playVoice(new(id, Chat.voiceDic.GetValueOrDefault(id), seconds));
    }

    /// <summary>Fetches a message, and plays it once it's there.</summary>
    public void Ask(proto10200003 request)
    {
        _asked.Enqueue(request.tab);
        Connection.sendMsg(request);
    }

    void onRequireChat(proto50200003 answer)
    {
        // Scripts may have asked by themselves.
        var id = _asked.TryDequeue(out var asked) ? asked : Chat.curVoiceId;
        _fetched.Remove(id);
        _fetched.Add(id);
        Chat.voiceDic[id] = answer.bb_info ?? [];
        playVoice(new(id, answer.bb_info, answer.duartion));
        if (_fetched.Count <= Kept) return;
        Chat.voiceDic.Remove(_fetched[0]);
        _fetched.RemoveAt(0);
    }

    public static void playVoice(VoiceMsgVO message)
    {
        if (AudioClipCompressor.DecompressAudioClip(message.vcontent, 0, Chat.MicrophoneChannel, BandMode.Narrow, 1) is not { } clip) return;
        AudioManager.play(clip, message.voiceLength);
        AppFacade.getInstance().SendNotification(NotiConst.CHAT_PLAY_SOUND, message);
        MsgUtil.callFunc("CHAT_PLAY_SOUND", message.voiceId);
    }
}
