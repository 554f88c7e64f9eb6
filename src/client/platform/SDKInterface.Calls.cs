/*
 * Passes the game's wishes to the platform bridge, each as a method name and at most one argument.
 * The wrappers all go through CallSDKInterface, which turns an exception into a log line and
 * false, so a platform that fails doesn't stop the caller. Nothing comes back here but that
 * success flag; the platform's real answers arrive later, as calls by name on the main thread. The
 * quoted names are the contract with the bridge and keep their exact spelling, even where the C#
 * method is spelled differently.
 */
using Lanternway.Engine;

namespace Lanternway.Client.Platform;

// What the game tells the platform, one call each.
public sealed partial class SDKInterface
{
    /// <returns>False, and a log line, when the platform failed.</returns>
    public static bool CallSDKInterface(string methodName, object? param = null)
    {
        try
        {
            // True means only that nothing was thrown: NoPlatform ignores a name it doesn't know,
            // and that counts as success, too.
            Bridge.Call(methodName, param);
            return true;
        }
        catch (Exception e)
        {
            Log.Exception(e, "platform call " + methodName);
            return false;
        }
    }

    public static void Init() => CallSDKInterface("Init");

    /// <param name="button">Which of two buttons was pressed, where there are two.</param>
    public static void Login(string? button = null) => CallSDKInterface("Login", button);
    public static void LoginOut() => CallSDKInterface("LoginOut");
    public static void Pay(string info) => CallSDKInterface("Pay", info);
    public static void GetChannelID() => CallSDKInterface("GetChannelID");
    public static void getCountryState() => CallSDKInterface("getCountryState");
    /// <summary>
    /// The one call that NoPlatform acts on; the chosen path comes back through OnOpenAlbum.
    /// </summary>
    public static void OpenAlbum() => CallSDKInterface("OpenAlbum");
    /// <summary>
    /// Sent as text, since the bridge takes a text, a whole number or null, but no bool.
    /// </summary>
    public static void ShieldPush(bool isOn) => CallSDKInterface("ShieldPush", isOn ? "True" : "False");
    public static void putUid() => CallSDKInterface("putUid", ServerConfig.userID);

    public static void onBeginSpeaking(int voice)
    {
        // Set before the call, so that an answer given during it already finds this voice. The
        // platform itself isn't told the number.
        index = voice;
        CallSDKInterface("onBeginSpeaking");
    }

    public static void onStopSpeaking() => CallSDKInterface("onStopSpeaking");
    public static void showCenter() => CallSDKInterface("ShowCenter");
    public static void newBieOver() => CallSDKInterface("newBieOver");
    public static void achieve(int id) => CallSDKInterface("achieve", id);
    public static void buyCard() => CallSDKInterface("buyCard");
    public static void firstCharge() => CallSDKInterface("firstCharge");
    public static void getAward() => CallSDKInterface("getAward");
    public static void onOrder(string text) => CallSDKInterface("onOrder", text);

    public static void onComment()
    {
        // The scripts hear of it once the platform has taken the call, not once the player has
        // commented; after a failure they hear nothing.
        if (CallSDKInterface("onComment")) MsgUtil.callFunc("onCallComment");
    }

    public static void bind() => CallSDKInterface("bind");
    public static void invite() => CallSDKInterface("invite");
    public static void share() => CallSDKInterface("share");
    public static void PopupDialog(string title, string content) => CallSDKInterface("PopupDialog", $"{title} {content}");
    public static void copyToClipboard(string text) => CallSDKInterface("setClipboard", text);
    public static void AcceptTaskMission(string task) => CallSDKInterface("AcceptTaskMission", task);
    public static void SubmitTaskMission(string task) => CallSDKInterface("SubmitTaskMission", task);
    /// <summary>
    /// A call carries one argument, so both values share a text: amounts "5" and item 12 go out as
    /// "5 12".
    /// </summary>
    public static void UseItem(string amounts, int item) => CallSDKInterface("UseItem", $"{amounts} {item}");
    public static void BuyItem(string amounts, int item) => CallSDKInterface("BuyItem", $"{amounts} {item}");
    public static void GetGold(string amounts) => CallSDKInterface("GetGold", amounts);
}
