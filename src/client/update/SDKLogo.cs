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
        if (Packaged.Texture("loading/sdk_logo") is not { } picture)
        {
            ToAutoUpdate();
            return;
        }
        var view = Node.Add<TextureView>();
        view.Texture = picture;
        Fit(view);
        view.Alpha = 0;
        TweenAlpha.Start(Node, FadeTime, 1).Finished = () =>
        {
            var end = TweenAlpha.Start(Node, FadeTime, 0);
            end.Delay = ShowTime - 2 * FadeTime;
        };
        CallLater(ToAutoUpdate, ShowTime);
    }

    /// <summary>As large as the screen allows, whole.</summary>
    static void Fit(TextureView view)
    {
        var screen = new Vector2((float)UIRoot.ScreenHeight * Display.Width / Display.Height, UIRoot.ScreenHeight);
        var size = PictureSize * Math.Min(screen.X / PictureSize.X, screen.Y / PictureSize.Y);
        view.SetSize(size.X, size.Y);
    }

    static void ToAutoUpdate() => Scenes.Load(BootScenes.Update);
}
