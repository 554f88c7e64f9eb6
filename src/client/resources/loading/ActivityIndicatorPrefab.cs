using Lanternway.Engine;

namespace Lanternway.Client.Resources;

/// <summary>Covers a window while it waits for a server: nothing below can be pressed, and after a label is given an emblem
/// turns beside it. There is one at a time.</summary>
public static class ActivityIndicatorPrefab
{
    const int Queue = 4010;
    const float TurnTime = 3.5f, EmblemWidth = 50;
    const string AtlasUrl = "/uiatlas/loginAntlas";

    static readonly HeldResource Pictures = new("ActivityIndicator", static (result, _) => Dress(result.uiatlas));

    sealed class Emblem : Component
    {
        protected override void OnFrame() => Node.LocalEuler -= new System.Numerics.Vector3(0, 0, 360 / TurnTime * Clock.Delta);
    }

    /// <summary>What covers the window now; null when nothing does.</summary>
    public static Node? obj { get; private set; }

    /// <param name="timeOut">Goes by itself after so many fixed steps.</param>
    /// <param name="isCover">False leaves the window below open, for those who need not wait.</param>
    public static void Show(Node? parent, string? label, int timeOut, bool isCover = true)
    {
        if (obj.Exists()) return;
        obj = new Node("ActivityIndicator", parent);
        var panel = obj.Add<Panel>();
        (panel.Depth, panel.QueueMode, panel.StartQueue) = (20, PanelQueue.StartAt, Queue);
        if (isCover) new Node("blocker", obj).Add<BoxCollider>().Size = new(5000, 5000, 1);
        if (label != null) showWait(label);
        FrameTimerManager.getInstance().add("Activity", timeOut, 1, Hide);
    }

    /// <summary>Adds the emblem and a text.</summary>
    public static void showWait(string label)
    {
        if (!obj.Exists()) return;
        var strip = Sprite("bagua_di", obj, 55);
        strip.Node.LocalPosition = new(0, 50, 0);
        var text = new Node("label", strip.Node).Add<Label>();
        (text.Font, text.FontSize, text.Depth, text.Text) = (MyUISettings.HeitiFont ?? Font.Default, 24, 57, label);
        var emblem = Sprite("bagua", strip.Node, 56);
        emblem.Node.Add<Emblem>();
        // Both together stand in the middle.
        text.Node.LocalPosition = new(EmblemWidth / 2, 0, 0);
        emblem.Node.LocalPosition = new(-text.Width / 2f, 0, 0);
        Pictures.Load(LoadFileType.ATLAS, UrlManager.getTypeByPlatForm(AtlasUrl), priority: 10);
    }

    static void Dress(Atlas? atlas)
    {
        if (!obj.Exists()) return;
        foreach (var sprite in obj.GetBelow<Sprite>())
        {
            sprite.Atlas = atlas;
            sprite.MakePixelPerfect();
        }
    }

    static Sprite Sprite(string name, Node parent, int depth)
    {
        var sprite = new Node(name, parent).Add<Sprite>();
        (sprite.SpriteName, sprite.Depth) = (name, depth);
        return sprite;
    }

    public static void Hide()
    {
        FrameTimerManager.getInstance().remove(Hide);
        Pictures.Release();
        obj.OrNone()?.Destroy();
        obj = null;
    }
}
