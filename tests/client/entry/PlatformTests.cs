/*
 * Checks the traffic between the game and a platform's SDK in both directions: configuration,
 * login addresses, messages, role reports and payment. RecordingPlatform stands behind
 * SDKInterface.Bridge and notes each call as text, while a local FileServer acts as the centre and
 * notes each address asked for. Tests call Start with a configuration line first, then act, then
 * compare the two lists. Bridge, notices and configuration are static, so Dispose gives the
 * notices back to the log and ends the sandbox.
 */
using System.Text;
using Lanternway.Engine;
using Lanternway.Proto;
using Lanternway.Tests.Resources;
using Xunit;

namespace Lanternway.Tests.Entry;

/// <summary>The game and a platform that tells it things.</summary>
public sealed class PlatformTests : IDisposable
{
    readonly Sandbox _box = new();
    readonly RecordingPlatform _platform = new();
    readonly FileServer _centre = new();
    readonly List<string> _notices = [];

    public PlatformTests()
    {
        SDKInterface.Bridge = _platform;
        Tell.Notice = _notices.Add;
    }

    public void Dispose()
    {
        Tell.Notice = Log.Info;
        _centre.Dispose();
        _box.Dispose();
    }

    void Start(string config)
    {
        SDKInterface.SdkConfig = config;
        SDKPlatform.Init();
        ServerConfig.center_server = _centre.Host;
        // Init itself is not of interest, so the recorded calls begin with what follows it.
        _platform.Calls.Remove("Init");
    }

    string Asked()
    {
        // Requests go out in the background, so the first one has to be waited for.
        Sandbox.Until(() => _centre.Asked.Count > 0);
        return _centre.Asked[0];
    }

    [Theory]
    [InlineData("false nosdk", 0, "wq", 20001, "20001")]
    [InlineData("True MARVEK somewhere 77", 2, "somewhere", 77, "77")]
    [InlineData("false 3 elsewhere", 3, "wq", 20001, "20001")]
    [InlineData("false yijie", 1, "wq", 20001, null)]
    [InlineData("false nobody somewhere 77", 0, "wq", 20001, "20001")]
    public void The_configuration_chooses_the_platform(string config, int platform, string channel, int market, string? id)
    {
        // The line reads: all files packed or not, platform by name or number in any case of
        // letters, channel, market. A channel without a market is ignored, and an unknown platform
        // falls back to 0 and loses both, leaving "wq" and 20001.
        Start(config);
        Assert.Equal((platform, channel, market, id), ((int)SDKPlatform.CUR_PLATFORM, ServerConfig.channel, ServerConfig.market, SDKPlatform.ChannelID));
        // The platform is asked for its channel only where the configuration leaves the id open,
        // as with "yijie"; the null is its answer.
        Assert.Equal(id == null ? ["GetChannelID"] : [], _platform.Calls);
        Assert.Equal(config.StartsWith('T'), SDKPlatform.IsPackageAll);
    }

    [Theory]
    [InlineData("false nosdk", "/api/login/channel/wq/sid/a%2Fb%3F")]
    [InlineData("false yijie", "/api/login/channel/wq?token=1&x=/v/2.0.7.0")]
    [InlineData("false marvek ch 5", "/api/login/channel/ch?token=1&x=&imei=9%269&package=5&v=2.0.7.0")]
    public void A_login_leads_to_the_server_list(string config, string address)
    {
        Start(config);
        (ServerConfig.userID, ServerConfig.IMEI) = ("a/b?", "9&9");
        // What the platform sends is put into the address as it stands, so its "x=" runs straight
        // into "/v/". The game's own values are escaped: "a/b?" becomes a%2Fb%3F, and the "9&9"
        // does not break into two parameters.
        SDKPlatform.analytical("token=1&x=");
        Assert.Equal($"http://{_centre.Host}{address}", ServerConfig.serverURL);
    }

    [Theory]
    [InlineData("9;x", false)]
    [InlineData("-1;x", false)]
    [InlineData("2", false)]
    [InlineData("2;a;b", false)]
    [InlineData("x;a", false)]
    [InlineData("0;", true)]
    [InlineData("2;secret", true)]
    public void Only_whole_messages_are_taken_and_no_login_is_logged(string message, bool isTaken)
    {
        // A message is a known number, one semicolon and a body. The body may be empty, as in
        // "0;", but neither missing nor divided by a second semicolon.
        Start("false marvek ch 5");
        var log = new StringBuilder();
        void Listen(string text, string stack, LogKind kind) => log.Append(text);
        Log.Written += Listen;
        Assert.Equal(isTaken, SDKMessageHandle.HandleMessage(message));
        // Log.Written is static, so the listener has to be taken off again or it would hear later
        // tests.
        Log.Written -= Listen;
        Assert.DoesNotContain("secret", log.ToString());
    }

    [Fact]
    public void A_change_of_user_during_play_waits_for_the_login_scene()
    {
        Start("false marvek ch 5");
        GlobalVar.mapEnter = 1;
        ServerConfig.userID = "before";
        // During play the new user's token is only put aside, rewritten as a login message of kind
        // 2, and the old user is forgotten. TakeSwitch handles it once mapEnter is 0, and clears
        // it so that it is not used twice.
        SDKInterface.Instance!.Node.Send("OnMessage", "6;token");
        Assert.Equal(("", "2;token"), (ServerConfig.userID, ServerConfig.switchingUserInfo));
        GlobalVar.mapEnter = 0;
        Assert.True(SDKMessageHandle.TakeSwitch());
        Assert.Null(ServerConfig.switchingUserInfo);
        Assert.Contains("?token", ServerConfig.serverURL);
        Assert.Equal(["getCountryState"], _platform.Calls);
    }

    [Fact]
    public void The_device_is_reported_with_what_is_known_of_it()
    {
        Start("false nosdk");
        // The body is divided by "~" into model, system, hardware address and memory. The address
        // is escaped in the report, and the IMEI, which the message lacks, stays null.
        SDKMessageHandle.HandleMessage("3;phone & co~os 9~aa:bb~512");
        Assert.Equal("/single/device/add?mac=aa%3Abb&type=0&channel=wq&package=20001", Asked());
        Assert.Equal(("phone & co", 512, null), (SDKInfo.PhoneModel, SDKInfo.AvailMemory, ServerConfig.IMEI));
    }

    [Fact]
    public void A_new_role_is_reported_first()
    {
        Start("false marvek ch 5");
        LanUtil.setData("19=nameless\n105310=none");
        PlayerData.getInstance().parsePlayerData(new Proto80400101 { role_id = 7, name = "lamp", level = 3, career = 101 }.Serialize());
        (ServerConfig.serverName, SDKInterface.CreateRoleTime, SDKInterface.IsCreateRole) = ("River One late", "99", true);
        SDKInterface.UpdatePlayerInfo();
        // The second report shows that the mark for a new role is used up: CreateRole is sent
        // once, UpdatePlayerInfo both times.
        SDKInterface.UpdatePlayerInfo();
        var text = $"7 lamp 3 1 River-One 0 0 none 99 {_centre.Host}";
        Assert.Equal(["ShieldPush True", $"CreateRole {text}", $"UpdatePlayerInfo {text}", $"UpdatePlayerInfo {text}"], _platform.Calls);
    }

    // ---- payment

    [Theory]
    [InlineData("marvek", """{"error":"","orderId":"N1"}""", "Pay 6 3 N1")]
    [InlineData("vadarava", """{"orderId":"N1","productid":"P"}""", "Pay 6 60元寶 3 P N1")]
    [InlineData("marvek", """{"error":"no","orderId":"N1"}""", null)]
    [InlineData("marvek", """{"error":""}""", null)]
    [InlineData("marvek", "<html>", null)]
    public void Money_is_only_taken_with_an_order(string platform, string answer, string? pay)
    {
        Start($"false {platform} ch 5");
        (ServerConfig.sign, ServerConfig.userID) = ("3", "some one");
        // The answer has to lie ready before the payment starts, since that asks for the order at
        // once.
        _centre.Files["/api/callback/channel/ch"] = Encoding.UTF8.GetBytes(answer);
        SDKInterface.Instance!.fukuan(6, 12, 60);
        // Either outcome ends the wait: a payment handed to the platform or a notice to the
        // player.
        Sandbox.Until(() => _platform.Calls.Count + _notices.Count > 0);
        // The "ext" holds sign, market, user and role divided by "|", all escaped. The role is 0,
        // as none has been read in.
        Assert.Equal("/api/callback/channel/ch?getOrderId=1&mac=&imei=&ext=3%7C5%7Csome%20one%7C0&money=6&gear_type=12", Asked());
        Assert.Equal(pay == null ? [] : [pay], _platform.Calls);
        // A reported error, a missing order number and an answer that is no JSON all end alike:
        // one notice and no payment.
        Assert.Equal(pay == null ? 1 : 0, _notices.Count);
    }

    [Theory]
    [InlineData("false nosdk", null)]
    [InlineData("false yijie", "Pay 0.99 綁元禮包 test http://HOST/api/callback/channel/wq?getOrderId=1&1sdk")]
    public void Some_platforms_need_no_order(string config, string? pay)
    {
        Start(config);
        // Drops the question for the channel that "yijie" causes at the start, so that only the
        // payment is compared.
        _platform.Calls.Clear();
        SDKInterface.Instance!.fukuan(0.99f, 1, 100);
        Assert.Equal(pay == null ? [] : [pay.Replace("HOST", _centre.Host)], _platform.Calls);
        // Neither platform asks the centre for an order; "yijie" gets the address for it handed
        // along in the payment instead.
        Assert.Empty(_centre.Asked);
    }
}
