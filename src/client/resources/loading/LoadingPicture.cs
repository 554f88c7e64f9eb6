using Lanternway.Engine;

namespace Lanternway.Client.Resources;

/// <summary>A picture of the loading view, which holds what it shows and gives it back.</summary>
sealed class LoadingPicture(Node parent, string name)
{
    const string Holder = "LoadingScreen";

    LoadParam? _held;
    string _url = "";

    public TextureView View { get; } = new Node(name, parent).Add<TextureView>();
    public bool IsThere => View.Texture.Exists();

    public void Show(string url)
    {
        if (url == _url) return;
        Clear();
        _url = url;
        LoadManager.getInstance().LoadImg(url, Arrived, priority: 2, keepTime: 5);
    }

    void Arrived(LoadRequest request, object? _)
    {
        if (!View.Exists()) return;
        _held = LoadManager.getInstance().getResource(request, Holder);
        View.Texture = _held?.texture2d;
    }

    public void Clear()
    {
        if (_url.Length > 0) LoadManager.getInstance().removeLoad(_url, Arrived);
        LoadManager.getInstance().returnResource(_held, Holder);
        (_held, _url, View.Texture) = (null, "", null);
    }
}
