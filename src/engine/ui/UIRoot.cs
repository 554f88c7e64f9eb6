using System.Numerics;

namespace Lanternway.Engine;

/// <summary>The top of an interface. Its scale makes the screen two world units high, whatever its height in interface
/// units; a flat camera below it that shows one unit up and down fits exactly.</summary>
public sealed class UIRoot : Component
{
    const int DesignWidth = 1280, DesignHeight = 720;
    const float WideScreen = 1.77f;

    /// <summary>The screen's height in interface units. Wide screens always have 720; narrower ones keep the width.</summary>
    public static int ScreenHeight =>
        (float)Display.Width / Display.Height >= WideScreen ? DesignHeight : (int)((float)Display.Height * DesignWidth / Display.Width);

    /// <summary>The screen's size in interface units.</summary>
    public int Height { get; private set; }
    public int Width => (int)MathF.Round((float)Height * Display.Width / Display.Height);

    /// <summary>Pixels of the screen for one interface unit.</summary>
    public float PixelsPerUnit => (float)Display.Height / Height;

    protected internal override void OnCreated()
    {
        Fit();
        Display.Resized += Fit;
    }

    protected internal override void OnDestroyed() => Display.Resized -= Fit;

    public void Fit()
    {
        Height = ScreenHeight;
        Node.LocalScale = new(2f / Height);
    }

    /// <summary>A root with its camera, on the interface's layer. Give it to a scene that draws widgets.</summary>
    public static UIRoot Make(string name = "UI Root (2D)", float depth = 1)
    {
        var node = new Node(name) { Layer = Layers.Interface };
        var root = node.Add<UIRoot>();
        var camera = new Node("Camera", node).Add<Camera>();
        (camera.IsFlat, camera.HalfHeight, camera.Clear, camera.Depth) = (true, 1, CameraClear.Depth, depth);
        (camera.Near, camera.Far, camera.Layers) = (-100, 100, 1 << Layers.Interface);
        camera.Node.Add<UICamera>();
        return root;
    }
}
