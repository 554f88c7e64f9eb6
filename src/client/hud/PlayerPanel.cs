using System.Globalization;
using Lanternway.Client.Platform;
using Lanternway.Client.Things;
using Lanternway.Client.UI;
using Lanternway.Client.Update;
using Lanternway.Engine;

namespace Lanternway.Client.Hud;

/// <summary>What the HUD shows of the player hangs on it. It passes on to the platform, and to the download in the background,
/// what becomes of the player.</summary>
public sealed class PlayerPanel : DisplayObject, IDisposable
{
    /// <summary>Those who only try the game shall not pay for a large download.</summary>
    const int FirstDownload = 2;

    readonly List<(string Event, MsgUtil.funcDelegate Listener)> _relays = [];

    /// <summary>The role's own picture, once it has chosen one.</summary>
    public Image? headImage;

    /// <summary>A new one takes over from the last: a purchase must not reach the platform twice.</summary>
    public PlayerPanel(Node? parent) : base(parent)
    {
        instance?.Dispose();
        Lifetime.Stay.Keep(this);
        builShowItem();
    }

    public static PlayerPanel? instance => Lifetime.Stay.Find<PlayerPanel>();

    public override void builShowItem()
    {
        refreshData(null);
        Relay("lvlUp", refreshData);
        Relay("onSDKFukuan", sdkFukuan);
        if (!ServerConfig.isFanTi) return;
        Relay("onNewBieOver", static _ => SDKInterface.newBieOver());
        Relay("onAchieve", static id => SDKInterface.achieve(JsonUtil.ToInt(id)));
        Relay("onBuyCard", static _ => SDKInterface.buyCard());
        Relay("onFirstCharge", static _ => SDKInterface.firstCharge());
        Relay("onGetAward", static _ => SDKInterface.getAward());
        Relay("onShowCenter", static _ => SDKInterface.showCenter());
        Relay("onOrder", static order => SDKInterface.onOrder(order?.ToString() ?? ""));
        Relay("onComment", static _ => SDKInterface.onComment());
    }

    void Relay(string name, MsgUtil.funcDelegate listener)
    {
        MsgUtil.addEventListener(name, listener);
        _relays.Add((name, listener));
    }

    /// <summary>It relays nothing any more.</summary>
    public void Dispose()
    {
        foreach (var (name, listener) in _relays) MsgUtil.removeEventListener(name, listener);
        _relays.Clear();
    }

    public void refreshData(object? _)
    {
        if (AutoUpdateUtil.isUpdatingBgOver || PlayerData.getInstance().data is not { lvl: >= FirstDownload }) return;
        AutoUpdateUtil.isClickLoad = true;
        UpdateResourceBackground.onConfirmContinue2();
    }

    /// <param name="purchase">The price, the ware and how much currency it gives, between commas.</param>
    static void sdkFukuan(object? purchase)
    {
        var parts = (purchase?.ToString() ?? "").Split(',');
        if (parts.Length >= 3 && Number(parts[0], out var price) && int.TryParse(parts[1], CultureInfo.InvariantCulture, out var ware)
            && Number(parts[2], out var gain)) SDKInterface.Instance?.fukuan(price, ware, gain);
        else Log.Error("a purchase that can't be read: " + purchase);
    }

    static bool Number(string text, out float number) => float.TryParse(text, CultureInfo.InvariantCulture, out number);

    public Node getContent() => content;

    public override void dispose()
    {
        Dispose();
        base.dispose();
    }
}
