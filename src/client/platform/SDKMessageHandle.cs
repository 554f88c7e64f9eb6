using System.Globalization;
using Lanternway.Client.Network;
using Lanternway.Engine;

namespace Lanternway.Client.Platform;

/// <summary>Carries out what the platform tells: a number, ";" and what belongs to it.</summary>
public static class SDKMessageHandle
{
    const string NetStateChanged = "ON_CHANGE_NET_STATE";

    /// <summary>The account is known.</summary>
    public static Action LoggedIn { get; set; } = static () => { };

    /// <summary>The account has gone; false outside the login scene, where the play has to end first.</summary>
    public static Func<bool> LoggedOut { get; set; } = static () => false;

    /// <returns>False for a message that makes no sense.</returns>
    public static bool HandleMessage(string msg)
    {
        // Logins come this way, so the log learns only the kind and the length.
        if (msg.Split(';') is not [var number, var payload] || !int.TryParse(number, CultureInfo.InvariantCulture, out var code)
            || !Enum.IsDefined((SDKMessageType)code))
        {
            Log.Warn($"a platform message of {msg.Length} characters makes no sense");
            return false;
        }
        DebugManager.Log($"HandleMessage {(SDKMessageType)code}, {msg.Length} characters");
        Handle((SDKMessageType)code, payload);
        return true;
    }

    static void Handle(SDKMessageType type, string payload)
    {
        switch (type)
        {
            case SDKMessageType.ON_CHANGE_NET_STATE:
                SDKInfo.NetState = payload;
                MsgUtil.callFunc(NetStateChanged);
                break;
            case SDKMessageType.ON_LOGIN: Login(payload); break;
            case SDKMessageType.ON_GET_PHONE_INFO: SDKInfo.SetPhoneInfo(payload); break;
            case SDKMessageType.ON_LOGOUT: Logout(); break;
            case SDKMessageType.ON_CHANGE_USER: ChangeUser(payload); break;
            case SDKMessageType.ON_NET_LVLCHANGE or SDKMessageType.ON_BATTERY_LVLCHANGE:
                DebugManager.Log($"{type}:{payload}");
                MsgUtil.callFunc(NetStateChanged);
                break;
        }
    }

    static void Login(string payload)
    {
        if (ServerConfig.userID.Length > 0) return;
        SDKPlatform.analytical(payload);
        LoggedIn();
        SDKInterface.getCountryState();
    }

    static void Logout()
    {
        if (!LoggedOut()) ConnectionManager.loginOut();
    }

    /// <summary>In the world, the new login waits until the login scene is back.</summary>
    static void ChangeUser(string payload)
    {
        ServerConfig.userID = "";
        ServerConfig.switchingUserInfo = $"{(int)SDKMessageType.ON_LOGIN};{payload}";
        if (SDKInterface.IsInPlay) ConnectionManager.loginOut();
        else TakeSwitch();
    }

    /// <summary>Carries out a login that was put off. False when there was none.</summary>
    internal static bool TakeSwitch()
    {
        if (ServerConfig.switchingUserInfo is not { } login) return false;
        ServerConfig.switchingUserInfo = null;
        HandleMessage(login);
        return true;
    }
}
