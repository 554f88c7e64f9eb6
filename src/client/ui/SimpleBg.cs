using System.Numerics;
using Lanternway.Engine;

namespace Lanternway.Client.UI;

/// <summary>Shows a whole picture file, usually behind everything else of a screen.</summary>
public class SimpleBg : Component
{
    const string Loading = "loading/loading", Packaged = "wqResources/images/loading/";

    readonly HeldResource _picture;
    TextureView? _view;
    bool _isChange, _isGray;
    int _width = 1, _height = 1, _depth;
    string _url = "";

    public SimpleBg() => _picture = new("SimpleBg", Arrive);

    /// <summary>Gets the picture's address each time one has been loaded.</summary>
    public Action<string>? loadOverFun;

    /// <summary>Of the next load: higher ones come first, and so many seconds the picture stays when nobody shows it.</summary>
    public int priority = 2, keepTime = 5;

    /// <summary>How the picture is drawn: only names of grey differ from the usual way.</summary>
    public string shaderName = "";

    /// <summary>The picture is a frame, with two pixels a unit: so much of each of its sides keeps its size.</summary>
    public int border;

    /// <summary>Null until the widget is built, in the frame after it was made.</summary>
    public TextureView? texture => _view;
    public int width => _width;
    public int height => _height;

    public string Url
    {
        get => _url;
        set
        {
            if (value == null || value == _url) return;
            _picture.Release();
            _url = value;
            LoadUrl(value);
        }
    }

    public int depth
    {
        get => _depth;
        set
        {
            _depth = value;
            if (_view.Exists()) _view.Depth = value;
        }
    }

    /// <summary>0 for the picture's own size.</summary>
    public void setSize(int w, int h)
    {
        (_width, _height) = (w, h);
        _isChange = true;
    }

    public void setLocation(float x, float y, float z = 0) => Node.LocalPosition = new(x, y, z);

    public void setGray(bool value)
    {
        _isGray = value;
        if (_view.Exists()) _view.Color = value || shaderName.Contains("Gray", StringComparison.Ordinal) ? FontConfig.Gray : Vector4.One;
    }

    /// <summary>Gives the picture back; it stays in sight until the next one comes.</summary>
    public void Unload() => _picture.Release();

    protected override void OnStart() => createChildren();

    protected virtual void createChildren()
    {
        _view = new Node("pic", Node).Add<TextureView>();
        _view.Depth = _depth;
        (_view.Border, _view.Density) = (new(border), border > 0 ? 2 : 1);
        Node.LocalScale = Vector3.One;
        LoadUrl(Url);
    }

    protected virtual void LoadUrl(string url)
    {
        if (_view.Exists() && url.Length > 0) _picture.Load(LoadFileType.IMG, url, null, priority, keepTime, Fail);
    }

    void Arrive(LoadParam result, object? _)
    {
        if (!_view.Exists() || result.texture2d is not { } texture) return;
        _view.Texture = texture;
        if (_width == 0 || _height == 0) (_width, _height) = (texture.Width, texture.Height);
        changeSize();
        setGray(_isGray);
        loadOverFun?.Invoke(result.url);
    }

    /// <summary>The loading pictures came with the program, too.</summary>
    void Fail(LoadRequest request)
    {
        var address = request.requestURl;
        if (address.Contains(Loading, StringComparison.Ordinal))
            Url = UrlManager.GetInlayFilePath(Packaged + address[(address.LastIndexOf('/') + 1)..]);
    }

    protected override void OnFrame()
    {
        if (_isChange) changeSize();
    }

    protected virtual void changeSize()
    {
        _isChange = false;
        _view!.SetSize(_width, _height);
    }

    protected override void OnDestroyed() => _picture.Release();
}
