namespace Lanternway.Client.Platform;

/// <summary>What the platform has to tell, by the number in front of each message.</summary>
public enum SDKMessageType
{
    ON_NOTIFICATION,
    ON_CHANGE_NET_STATE,
    ON_LOGIN,
    ON_GET_PHONE_INFO,
    ON_LOGOUT,
    ON_CLICK_RETRY,
    ON_CHANGE_USER,
    ON_NET_LVLCHANGE,
    ON_BATTERY_LVLCHANGE,
}
