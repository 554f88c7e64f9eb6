using System.Numerics;
using Lanternway.Engine;

namespace Lanternway.Client.Gallery;

/// <summary>A scene as the game's screens find it: its containers, the common atlases, and the timer's steps.</summary>
static class WidgetStage
{
    /// <summary>Stands in for the game's own step, and for the download server: the files come straight from the packer's
    /// folder.</summary>
    sealed class Driver : Component
    {
        (string Scheme, string Host, string Root, bool IsServer) _before;

        protected override void OnCreated()
        {
            _before = (UrlManager.FIX_HTTP, ServerConfig.cdn_server, UrlManager.serverRootPath, UrlManager.serverRes);
            Use(("file://", Path.Combine(App.DataPath, "cdn"), "/practice", true));
            ConfigManager.getInstance().init(); // tells what a click sounds like
            AudioManager.init();
        }

        static void Use((string Scheme, string Host, string Root, bool IsServer) server) =>
            (UrlManager.FIX_HTTP, ServerConfig.cdn_server, UrlManager.serverRootPath, UrlManager.serverRes) = server;

        protected override void OnFixedStep()
        {
            FrameTimerManager.frameHandle();
            if (!ConfigManager.getInstance().inited) ConfigManager.getInstance().OnFrame();
        }

        protected override void OnDisabled()
        {
            Use(_before);
            FrameTimerManager.clear();
            Lifetime.Stay.End();
            ContainerUtil.clearAll();
        }
    }

    /// <summary>Opens the stage over one of the game's pictures.</summary>
    /// <returns>The container "Anchor", in whose middle the screen's middle lies.</returns>
    public static Node Open(string picture = "loading/loading5.jpg")
    {
        var root = UIRoot.Make();
        var camera = root.Node.Find("Camera")!;
        var anchor = new Node("Anchor", camera);
        _ = new Node("window", anchor);
        new Node("driver", root.Node).Add<Driver>();
        MyUISettings.atlas1 = Art.Atlas("iconantlas1");
        MyUISettings.atlas2 = Art.Atlas("iconantlas2");
        MyUISettings.atlas3 = Art.Atlas("iconantlas3");
        MyUISettings.number = Art.Atlas("number");
        MyUISettings.atlasAutoUpdate = Art.Atlas("autoUpdate");
        if (Art.File("/configs/lang.data") is { } texts) LanUtil.setData(ConfigManager.unGZip(texts));

        var back = new TextureView { Texture = Art.Picture(picture), Color = new(0.62f, 0.6f, 0.66f, 1) };
        var cover = Math.Max(root.Width / 1280f, root.Height / 720f);
        back.SetSize(1280 * cover, 720 * cover);
        var ground = new Node("back", anchor);
        ground.Add<Panel>().Depth = -10;
        ground.Add(back);
        return anchor;
    }

    /// <summary>A board of paper for widgets that stand on one in the game.</summary>
    public static Node Board(Node anchor, string title, int width = 1000, int height = 560)
    {
        var board = new Node("board", anchor) { LocalPosition = new(0, -14, 0) };
        board.Add<Panel>().Depth = 1;
        var frame = UICreate.createUISprite(board, "defaultBaseboard2");
        frame.SetSize(width, height);
        frame.Depth = -5;
        var heading = UICreate.createColorLabel(board, title, 0, 0, 100, 30, 26);
        heading.Pivot = Pivot.Center;
        heading.Node.LocalPosition = new Vector3(0, height / 2 - 30, 0);
        return board;
    }

    /// <summary>A quiet line that names what stands above it.</summary>
    public static void Caption(Node parent, string text, float x, float y)
    {
        var label = UICreate.createLabel(parent, text, x, y, fontSize: 16);
        (label.Color, label.Pivot) = (new(0.75f, 0.68f, 0.56f, 1), Pivot.Center);
        label.Node.LocalPosition = new(x, y, 0);
    }
}
