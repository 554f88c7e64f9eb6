using System.Numerics;
using Lanternway.Engine;

namespace Lanternway.Client.Update;

/// <summary>Shows the logo that came with the program for three seconds, then the update scene.</summary>
public sealed class SDKLogo : Component
{
    const float ShowTime = 3, FadeTime = 0.4f;
    static readonly Vector2 PictureSize = new(1136, 640);

    protected override void OnStart()
    {
        if (Show(Node)) CallLater(ToAutoUpdate, ShowTime);
        else ToAutoUpdate();
    }

    /// <returns>False when the program came without a logo.</returns>
    internal static bool Show(Node node)
    {
        if (Packaged.Texture("loading/sdk_logo") is not { } picture) return false;
        var view = node.Add<TextureView>();
        view.Texture = picture;
        Fit(view);
        view.Alpha = 0;
        TweenAlpha.Start(node, FadeTime, 1).Finished = () => TweenAlpha.Start(node, FadeTime, 0).Delay = ShowTime - 2 * FadeTime;
        return true;
    }

    /// <summary>As large as the screen allows, whole.</summary>
    static void Fit(TextureView view)
    {
        var screen = new Vector2((float)UIRoot.ScreenHeight * Display.Width / Display.Height, UIRoot.ScreenHeight);
        var size = PictureSize * Math.Min(screen.X / PictureSize.X, screen.Y / PictureSize.Y);
        view.SetSize(size.X, size.Y);
    }

    static void ToAutoUpdate() => Scenes.Load(SceneData.Update);
}
