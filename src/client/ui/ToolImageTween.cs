using System.Numerics;
using Lanternway.Client.Sound;
using Lanternway.Engine;

namespace Lanternway.Client.UI;

/// <summary>Lets the icons of what the player gained fly to the corner that tells what the player owns, one after another.</summary>
public static class ToolImageTween
{
    const int Pause = 3, Depth = 5000, Scatter = 100, Rise = 100;

    // Seconds; right after a map has loaded, the server tells of all that the player owns.
    const float AfterMap = 5, RiseTime = 0.2f, FlightTime = 0.5f;

    sealed class State
    {
        public readonly Queue<ToolVO> Waiting = [];
        public Node? Layer;
    }

    static State Now => Lifetime.Stay.Own<State>();

    /// <summary>Seconds since the map was shown.</summary>
    public static Func<double> SinceMap { get; set; } = static () => Clock.Game;

    public static void add(ToolVO item)
    {
        if (LoadingScreen.getInstance().isShow || SinceMap() < AfterMap || ModuleConfig.instance.isShowing("Warehouse")) return;
        Now.Waiting.Enqueue(item);
        FrameTimerManager.getInstance().add("fly", Pause, 0, StartNext);
    }

    /// <summary>Nothing flies any more once play has ended.</summary>
    internal static void Stop() => Now.Waiting.Clear();

    static void StartNext()
    {
        if (Now.Waiting.TryDequeue(out var item)) Fly(item);
        if (Now.Waiting.Count == 0) FrameTimerManager.getInstance().remove(StartNext);
    }

    static void Fly(ToolVO item)
    {
        if (Now.Layer is not { } layer || !layer.Exists())
        {
            layer = Now.Layer = UICreate.createNode(ContainerUtil.getConainer("Anchor"), 0, 0, -300);
            layer.Add<Panel>().Depth = Depth;
        }
        var (x, y) = (Random.Shared.Next(-Scatter, Scatter), Random.Shared.Next(-Scatter, Scatter));
        var icon = UICreate.createUIAtlasSimpleBg(layer, item.url, x, y);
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
