using System.Globalization;
using Lanternway.Engine;

namespace Lanternway.Client.Platform;

/// <summary>What the platform told of the device, and the two reports that the centre server gets of it.</summary>
public static class SDKInfo
{
    public const string NO_NET = "null", NET_WIFT = SceneData.Wifi, NET_2G = "2g", NET_3G = "3g", NET_4G = "4g";

    public static string NetState { get => SceneData.netState; set => SceneData.netState = value; }
    public static string? PhoneModel { get => SceneData.phoneModel; set => SceneData.phoneModel = value; }
    public static string? SystemVersion { get => SceneData.systemVersion; set => SceneData.systemVersion = value; }
    public static string? MACAddress { get => SceneData.macAddress; set => SceneData.macAddress = value; }
    public static int AvailMemory { get => SceneData.availMem; set => SceneData.availMem = value; }
    public static int TotalMemory { get => SceneData.totalMem; set => SceneData.totalMem = value; }

    public static bool isWifi() => NetState == NET_WIFT;

    /// <summary>Takes "model~system~mac~free megabytes", with the device's number and its advertising id behind where it has them.</summary>
    public static void SetPhoneInfo(string phoneInfo)
    {
        var fields = phoneInfo.Split('~');
        if (fields.Length < 4)
        {
            Log.Warn($"the platform told {fields.Length} things of the device instead of four");
            return;
        }
        (PhoneModel, SystemVersion, MACAddress) = (fields[0], fields[1], fields[2]);
        AvailMemory = int.TryParse(fields[3], CultureInfo.InvariantCulture, out var free) ? free : 0;
        TotalMemory = (int)Math.Min(App.MemoryMegabytes, int.MaxValue);
        if (fields.Length > 4) ServerConfig.IMEI = fields[4];
        if (fields.Length > 5) ServerConfig.idfa = fields[5];
        CentreServer.ReportDevice($"/single/device/add?mac={MACAddress}&type=0&channel={ServerConfig.channel}&package={ServerConfig.market}");
    }

    /// <summary>Reports how far the player has come: 1 the roles, 2 a role being made.</summary>
    public static void SetLocation(int location) => CentreServer.Report(
        $"/single/role_select/add?account={ServerConfig.userID}&channel={ServerConfig.channel}&package={ServerConfig.market}&location={location}");
}
