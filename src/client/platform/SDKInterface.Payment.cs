using System.Globalization;
using Lanternway.Engine;

namespace Lanternway.Client.Platform;

// Buying for real money. The platform takes the payment; some want an order number of the centre server first.
public sealed partial class SDKInterface
{
    const string Holder = "pay", PackLabel = "綁元禮包", CurrencyLabel = "元寶";

    /// <summary>What the one pack costs that is no plain currency.</summary>
    const float PackAmount = 100;

    /// <summary>The price of what is being bought.</summary>
    public float money { get; private set; }

    static string Text(float number) => number.ToString("G7", CultureInfo.InvariantCulture);

    /// <summary>Buys something.</summary>
    /// <param name="goldNum">The price.</param>
    /// <param name="waresid">What it is.</param>
    /// <param name="goldNum2">How much currency it gives.</param>
    public void fukuan(float goldNum, int waresid, float goldNum2)
    {
        money = goldNum;
        var (amount, label) = (Text(money), goldNum2 == PackAmount ? PackLabel : Text(goldNum2) + CurrencyLabel);
        var orders = CentreServer.Address($"/api/callback/channel/{ServerConfig.channel}") + "?getOrderId=1&";
        switch (SDKPlatform.CUR_PLATFORM)
        {
            case SDKPlatformType.yijie: Pay($"{amount} {label} {ServerConfig.sign} {orders}1sdk"); break;
            case SDKPlatformType.marvek: GetOrderId($"{amount} {ServerConfig.sign}", orders + Order(amount, waresid)); break;
            case SDKPlatformType.vadarava: GetOrderId($"{amount} {label} {ServerConfig.sign}", orders + Order(amount, waresid)); break;
        }
    }

    static string Order(string amount, int waresid)
    {
        var buyer = string.Create(CultureInfo.InvariantCulture,
            $"{ServerConfig.sign}|{ServerConfig.market}|{ServerConfig.userID}|{Player()?.Id ?? 0}");
        return CentreServer.Encode($"mac={SDKInfo.MACAddress}&imei={ServerConfig.IMEI}&ext={buyer}&money={amount}&gear_type={waresid}");
    }

    /// <summary>Asks for an order number, and pays with it.</summary>
    /// <param name="payInfo">What the platform is told in front of the number.</param>
    public void GetOrderId(string payInfo, string url) =>
        LoadManager.getInstance().LoadJson(url, loadServerComplete, payInfo, loadServerError, priority: 2);

    public void loadServerComplete(LoadRequest request, object? payInfo)
    {
        var loader = LoadManager.getInstance();
        var result = loader.getResource(request, Holder);
        loader.returnResource(result, Holder);
        var answer = MiniJson.Parse(result?.text ?? "");
        var order = JsonUtil.getString(answer, "orderId");
        if (JsonUtil.getString(answer, "error") is { Length: > 0 } error) Refuse("请求订单号失败：" + error);
        // Without a number nobody could tell what the money was for.
        else if (string.IsNullOrEmpty(order)) Refuse("the order's answer has no number");
        else if (SDKPlatform.CUR_PLATFORM == SDKPlatformType.vadarava) Pay($"{payInfo} {JsonUtil.getString(answer, "productid")} {order}");
        else Pay($"{payInfo} {order}");
    }

    public void loadServerError(LoadRequest request) => Refuse("请求订单错误");

    static void Refuse(string reason)
    {
        Log.Warn(reason);
        Tell.Notice(EntryTexts.NoOrder);
    }

    /// <summary>An order of a phone maker's shop, begun by the platform; its third word is the price.</summary>
    public void GetOrderFromPhp(string text)
    {
        if (text.Split(' ') is not [_, _, var price, ..])
        {
            Refuse("the platform's order names no price");
            return;
        }
        // Accounts of platforms carry the platform's name in front.
        var account = ServerConfig.userID[(ServerConfig.userID.IndexOf('_') + 1)..];
        var buyer = string.Create(CultureInfo.InvariantCulture, $"{ServerConfig.sign}|{ServerConfig.market}|{account}");
        GetOrderId(text, CentreServer.Address($"/bdro/api/pay_callback.php?r=vivo&type=PUSH&money={price}&ext={buyer}"));
    }
}
