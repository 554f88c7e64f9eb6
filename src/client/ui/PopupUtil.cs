using System.Numerics;
using Lanternway.Engine;

namespace Lanternway.Client.UI;

/// <summary>Puts windows into the scene and takes them out again, and hands out places in depth.</summary>
public static class PopupUtil
{
    const int FirstZ = 5, ZStep = 5, FirstGap = 70;

    sealed class State
    {
        public int Open, Next = FirstZ, Gap = FirstGap, OpenStep = 2, GapStep = 1, First = -5;
        public List<object> Names = [];
        public readonly List<Panel> Panels = [];
        public Panel? Panel;
    }

    static State Now => Lifetime.Stay.Own<State>();

    /// <summary>Windows open when the last one was shown or closed, with what <see cref="getNewZ"/> added.</summary>
    public static int zNum { get => Now.Open; set => Now.Open = value; }

    /// <summary>The next free depth.</summary>
    public static int z { get => Now.Next; set => Now.Next = value; }
    public static int ZGap { get => Now.Gap; set => Now.Gap = value; }
    public static int zNumAdd { get => Now.OpenStep; set => Now.OpenStep = value; }
    public static int ZGapAdd { get => Now.GapStep; set => Now.GapStep = value; }
    public static int beginZ { get => Now.First; set => Now.First = value; }

    public static List<object> openWinNameList { get => Now.Names; set => Now.Names = value; }

    /// <summary>The panel handed out last.</summary>
    public static Panel? panel => Now.Panel;

    static Node? Container => ContainerUtil.getConainer("window") ?? ContainerUtil.getConainer("Anchor");

    public static void show(Node window)
    {
        zNum = ModuleConfig.instance.theTotelOpenNumber();
        if (ModuleConfig.instance.otherOpenModule.Contains(window.Name)) getNewZ();
        window.Active = true;
        if (Container is { } container)
        {
            window.SetParent(container);
            window.SetLayerBelow(container.Layer);
            container.LocalPosition = Vector3.Zero;
        }
        (window.LocalPosition, window.LocalScale) = (Vector3.Zero, Vector3.One);
        z += ZStep;
    }

    /// <param name="dispose">Destroys the window and lets its name stand for its class again; otherwise it is only hidden.</param>
    public static void close(Node window, bool dispose)
    {
        if (dispose)
        {
            ModuleConfig.instance.removeModule(window.Name);
            window.Destroy();
        }
        else window.Active = false;
        if (ModuleConfig.instance.otherOpenModule.Contains(window.Name)) subZ();
        zNum = ModuleConfig.instance.theTotelOpenNumber();
        if (zNum == 0) ZGap = FirstGap;
    }

    public static float getNewZ()
    {
        ZGap += ZGapAdd;
        zNum += zNumAdd;
        return beginZ - zNum * ZGap;
    }

    public static void subZ()
    {
        ZGap -= ZGapAdd;
        zNum -= zNumAdd;
    }

    public static int getNewDepth()
    {
        var depth = z;
        z += ZStep;
        return depth;
    }

    /// <summary>A panel that nobody uses now, which is one whose node was switched off.</summary>
    public static Panel getPanel()
    {
        var panels = Now.Panels;
        panels.RemoveAll(static known => !known.Exists());
        if (panels.Find(static known => !known.Node.Active) is { } free) free.Node.Active = true;
        else panels.Add(free = new Node("panel", ContainerUtil.getConainer("window")).Add<Panel>());
        return Now.Panel = free;
    }
}
