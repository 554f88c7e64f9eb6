using System.Text.RegularExpressions;
using Lanternway.Client.Things;
using Lanternway.Client.UI;
using Lanternway.Engine;
using Lanternway.Proto;

namespace Lanternway.Client.Hud;

/// <summary>Turns what was said into what is shown: senders, faces, and links that can be tapped.</summary>
public static partial class ChatUtil
{
    /// <summary>How wide a text may be; Chinese characters count 2.</summary>
    public const int maxChatLength = 48;

    /// <summary>The room of a face in its text.</summary>
    public const string FACE_SPACE = "     ";

    const int FaceSize = 35, FaceDepth = 2;
    const int World = 105100, Nearby = 105130, System = 105132;

    static readonly string[] Faces = [.. Enumerable.Range(0, 31).Select(static number => $"/{number:00}")];

    /// <summary>What scripts set for as long as the role plays.</summary>
    sealed class Choices
    {
        public int Faces = 6;
        public bool IsTeam;
        public List<long> Friends = [];
    }

    static Choices Own => Lifetime.Stay.Own<Choices>();

    /// <summary>How many codes of a text become faces; the others stay as they are.</summary>
    public static int maxChatFace { get => Own.Faces; set => Own.Faces = value; }
    public static bool IsTeam { get => Own.IsTeam; set => Own.IsTeam = value; }
    public static List<long> FriendIdList { get => Own.Friends; set => Own.Friends = value; }

    /// <summary>The codes of the faces, "/00" to "/30".</summary>
    public static IReadOnlyList<string> chatSpriteArray => Faces;

    [GeneratedRegex("/(?:[0-2][0-9]|30)")]
    private static partial Regex Face { get; }

    /// <summary>A pattern that finds the codes.</summary>
    public static string reg => getRegExp();
    public static string getRegExp() => $"({string.Join('|', Faces)})";

    // ---- what is written

    /// <summary>The next character of a text, or none when it would become too wide.</summary>
    public static char CheckInput(int max, string NowText, char nextChar) => NowText.Sum(WidthOf) + WidthOf(nextChar) <= max ? nextChar : '\0';

    static int WidthOf(char letter) => letter > 254 ? 2 : 1;

    /// <summary>The text without the blanks before it, and no longer than that.</summary>
    public static string getFilterStr(string str, int maxLen)
    {
        var text = str.TrimStart(' ');
        return text[..Math.Clamp(maxLen, 0, text.Length)];
    }

    public static bool checkStringisChineseReg(string str) => str.Length > 0 && str[^1] is >= '\u4e00' and <= '\u9fbb';

    // ---- who says it

    public static string getChanelStr(ChatInfoVO chatvo) => chatvo.channel switch
    {
        ChatDefine.CHANEL_WORLD => $" {HtmlUtil.Color(LanUtil.getValue(World), "EEEE00")} ",
        ChatDefine.CHANEL_FACTION => $" {HtmlUtil.Color(LanUtil.getValue(Nearby), "00d900")} ",
        ChatDefine.CHANEL_SYSTEM => $" {HtmlUtil.Color(LanUtil.getValue(System), "ff4d4d")} ",
        _ => "  ",
    };

    public static string getGenderStr(int gender) => gender == 1 ? "[00ff00]♂[-]" : "[ff0000]♀[-]";

    /// <summary>The sender and the words of a message.</summary>
    /// <param name="nameAfter">What stands between them.</param>
    public static ChatMsgData getMiniStr(ChatInfoVO chatvo, string nameAfter)
    {
        var line = new ChatMsgData { content = chatvo.type == ChatDefine.CHAT_TYPE_VOICE ? FACE_SPACE + chatvo.content : chatvo.content };
        if (string.IsNullOrEmpty(chatvo.name)) return line;
        var sign = chatvo.career switch { 0 => "", 1 => "[07a8ff]♂[-]", _ => "[f55989]♀[-]" };
        var vip = chatvo.career != 0 && chatvo.vip != 0 ? $"[efe605]V{chatvo.vip}[-]" : "";
        line.nameStr = $"{sign}{vip}[00ffff]{chatvo.name}{nameAfter}[-]";
        return line;
    }

    // ---- faces

    /// <summary>Puts the faces of a text where the label will show them, and gives the text with room for them.</summary>
    /// <param name="go">The label's node.</param>
    public static string ParseStr(Node go, string? str, Label lbl)
    {
        if (string.IsNullOrEmpty(str)) return "";
        lbl.IsSteady = Face.IsMatch(str);
        var shown = "";
        var end = 0;
        foreach (var face in Face.Matches(str).Take(maxChatFace))
        {
            shown += str[end..face.Index];
            shown += CreatFace(go, shown, face.Value, lbl) + FACE_SPACE;
            end = face.Index + face.Length;
        }
        return shown + str[end..];
    }

    /// <summary>Puts a face behind a text, and gives what brings it to the next line if it needs one.</summary>
    public static string CreatFace(Node parent, string str, string spriteName, Label modelLabel)
    {
        // As large as its room, which is narrow where letters are small.
        var size = Math.Min(FaceSize, (int)modelLabel.WidthOf(FACE_SPACE));
        var pad = "";
        modelLabel.Text = str;
        var place = modelLabel.CaretPlace(str.Length);
        var room = modelLabel.Rectangle.Max.X - place.X - (modelLabel.EndsInDots ? modelLabel.FontSize : 0);
        if (modelLabel.Overflow != LabelOverflow.ResizeFreely && size > room)
        {
            if (modelLabel.MaxLines > 0 && modelLabel.LineCount >= modelLabel.MaxLines) return ""; // cut off, as the words there are
            pad = "\n";
            modelLabel.Text = str + pad + FACE_SPACE;
            place = modelLabel.CaretPlace(str.Length + pad.Length);
        }
        var face = UICreate.createUISprite(parent, "chatEmoticon" + spriteName[1..], atlas: MyUISettings.atlas2);
        (face.Pivot, face.Depth) = (Pivot.TopLeft, modelLabel.Depth + FaceDepth);
        face.SetSize(size, size);
        face.Node.LocalPosition = new(place.X, place.Y + (size - modelLabel.FontSize) / 2f, 0);
        return pad;
    }

    public static float CalcTextSize(Label lbl) => lbl.PrintedSize.X;

    /// <summary>The channel in which a text goes out that was written in another: the same.</summary>
    public static int getSendChanel(int value) => value;

    // ---- taps

    /// <summary>The link of a label that was tapped; empty beside one.</summary>
    public static string getChatUrlByLabel(Label lbl) => lbl.LinkAt(UICamera.LastHit) ?? "";

    /// <summary>Plays a spoken message, or follows the first link of a written one.</summary>
    public static void chatItemClick(Node? parent, ChatInfoVO chatvo)
    {
        if (chatvo.type == ChatDefine.CHAT_TYPE_VOICE) Listen(chatvo);
        else if (Link.Match(chatvo.content) is { Success: true } link) ChatLinks.Follow(link.Groups[1].Value);
    }

    [GeneratedRegex(@"\[url=([^\]]*)\]")]
    private static partial Regex Link { get; }

    static void Listen(ChatInfoVO message)
    {
        if (message.voice_id is not { } id) return;
        var chat = PlayerData.getInstance().chatData;
        chat.curVoiceId = id;
        if (chat.voiceDic.TryGetValue(id, out var sound))
            AppFacade.getInstance().SendNotification(NotiConst.R_VOICR_MSG, new VoiceMsgVO(id, sound, message.voice_len));
        else
            AppFacade.getInstance().SendNotification(NotiConst.S_VOICR_MSG, new proto10200003 { tab = id, is_kf = message.channel == ChatDefine.CHANEL_KUAFU
                ? 2 : 1 });
    }
}
