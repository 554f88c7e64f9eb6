using Lanternway.Engine;

namespace Lanternway.Client.UI;

/// <summary>Opens the web links in its node's label. Others may have written them, so nothing but a whole web address is
/// ever opened.</summary>
public sealed class HreflLabel : Component
{
    static readonly HashSet<string> Schemes = [Uri.UriSchemeHttp, Uri.UriSchemeHttps, Uri.UriSchemeFtp];

    Label _label = null!;

    protected override void OnStart()
    {
        _label = Node.Get<Label>()!;
        if (Node.Get<BoxCollider>() == null) Hits.Add(_label);
    }

    void OnClick()
    {
        if (_label.LinkAt(UICamera.LastHit) is not { } link || !IsWebAddress(link)) return;
        AppFacade.getInstance().SendNotification(NotiConst.GUIDE_CLICK, Node);
        App.OpenUrl(link);
    }

    internal static bool IsWebAddress(string link) =>
        Uri.TryCreate(link, UriKind.Absolute, out var uri) && Schemes.Contains(uri.Scheme) && uri.Host.Contains('.');
}
