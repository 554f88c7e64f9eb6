using Lanternway.Engine;

namespace Lanternway.Client.Resources;

/// <summary>A picture of the loading view, which holds what it shows and gives it back.</summary>
sealed class LoadingPicture
{
    readonly HeldResource _picture;
    string _url = "";

    public LoadingPicture(Node parent, string name)
    {
        View = new Node(name, parent).Add<TextureView>();
        _picture = new("LoadingScreen", (result, _) => View.Texture = result.texture2d);
    }

    public TextureView View { get; }
    public bool IsThere => View.Texture.Exists();

    public void Show(string url)
    {
        if (url == _url) return;
        Clear();
        _picture.Load(LoadFileType.IMG, _url = url);
    }

    public void Clear()
    {
        _picture.Release();
        (_url, View.Texture) = ("", null);
    }
}
