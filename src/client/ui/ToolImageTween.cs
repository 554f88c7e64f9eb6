using System.Numerics;
using Lanternway.Engine;

namespace Lanternway.Client.UI;

/// <summary>Lets the icons of what the player gained fly to the corner that tells what the player owns, one after another.</summary>
public static class ToolImageTween
{
    const int Pause = 3, Depth = 5000, Scatter = 100, Rise = 100;

    // Seconds; right after a map has loaded, the server tells of all that the player owns.
    const float AfterMap = 5, RiseTime = 0.2f, FlightTime = 0.5f;

    static readonly Queue<ToolVO> Waiting = [];
    static Node? _layer;

    public static void add(ToolVO item)
    {
        var sinceMap = Clock.Game - (GlobalVar.gameWorld?.sceneTime ?? 0);
        if (LoadingScreen.getInstance().isShow || sinceMap < AfterMap || ModuleConfig.instance.isShowing("Warehouse")) return;
        Waiting.Enqueue(item);
        FrameTimerManager.getInstance().add("fly", Pause, 0, StartNext);
    }

    /// <summary>Nothing flies any more once play has ended.</summary>
    internal static void Stop() => Waiting.Clear();

    static void StartNext()
    {
        if (Waiting.TryDequeue(out var item)) Fly(item);
        if (Waiting.Count == 0) FrameTimerManager.getInstance().remove(StartNext);
    }

    static void Fly(ToolVO item)
    {
        if (!_layer.Exists())
        {
            _layer = UICreate.createNode(ContainerUtil.getConainer("Anchor"), 0, 0, -300);
            _layer.Add<Panel>().Depth = Depth;
        }
        var (x, y) = (Random.Shared.Next(-Scatter, Scatter), Random.Shared.Next(-Scatter, Scatter));
        var icon = UICreate.createUIAtlasSimpleBg(_layer, item.url, x, y);
        icon.SetLocScale(0.75f, 0.75f, 0.75f);
        AudioManager.play("pick_goods");

        var rise = TweenPosition.Start(icon.Node, RiseTime, new(x, y + Rise, 0));
        rise.Easing = Easing.EaseOut;
        rise.Finished = () =>
        {
            var corner = ContainerUtil.getConainer("topLeft")?.LocalPosition ?? default;
            var flight = TweenPosition.Start(icon.Node, FlightTime, corner + new Vector3(80, y >= 0 ? -60 : -100, 0));
            (flight.Easing, flight.Finished) = (Easing.EaseInOut, icon.Node.Destroy);
        };
    }
}
