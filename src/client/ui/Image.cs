using System.Numerics;
using Lanternway.Engine;

namespace Lanternway.Client.UI;

/// <summary>A whole picture that is loaded, or that the owner supplies: a role's head, what a camera sees.</summary>
public sealed class Image : NewBieButton
{
    const string Fallback = "image/icon/loaded_icon";
    const int Priority = 2;

    static readonly Vector4 HeldTint = new(186 / 255f, 186 / 255f, 186 / 255f, 1);

    // One for all.
    static Texture? _fallback;

    readonly HeldResource _picture, _address;
    TextureView? _view;
    BoxCollider? _collider;
    string _url = "", _shader = "";
    int _width = 1, _height = 1, _depth;
    bool _isChange, _isGray, _isEnable = true, _hasListener, _isHead;
    Pivot _pivot = Pivot.Center;

    public Image() => (_picture, _address) = (new("image", Arrive), new("IconPath", TakeAddress));

    // Heard only by an image that can be pressed.
    public Action<Node>? onClick;
    public Action<Node, bool>? onPress;

    /// <summary>Also after a load that failed.</summary>
    public Action<Node>? onLoadComplete;

    /// <summary>The owner's own picture, which stays the owner's.</summary>
    public Texture? mainTexture;

    // To be set before the image starts: it can be pressed, and darkens then; it is cut to a circle.
    public bool pressDark, isCircle;

    /// <summary>The URL is a full address.</summary>
    public bool isReal;

    public override int width { get => _width; set => _width = value; }
    public override int height { get => _height; set => _height = value; }

    /// <summary>Shows another picture of the owner's.</summary>
    internal void SetTexture(Texture? texture)
    {
        mainTexture = texture;
        if (_view.Exists()) _view.Texture = texture;
    }

    /// <summary>Null until the image is built, in the frame after it was made.</summary>
    public TextureView? texture => _view;
    public Texture? MainTexture => _view.Exists() ? _view.Texture : null;

    // ---- place and look

    /// <summary>1 by 1 stands for the picture's own size.</summary>
    public void setSize(int w, int h) => (_width, _height, _isChange) = (w, h, true);
    public void setLocation(float x, float y, float z = 0) => Node.LocalPosition = new(x, y, z);

    public void setPivot(Pivot pivot)
    {
        _pivot = pivot;
        if (!_view.Exists()) return;
        _view.Pivot = pivot;
        _view.Node.LocalPosition = default;
    }

    public void setDepth(int d)
    {
        _depth = d;
        if (_view.Exists()) _view.Depth = d;
    }

    /// <summary>Only those that show a picture in grey differ from the usual way to draw.</summary>
    public void setShader(string name)
    {
        _shader = name;
        Tint();
    }

    public void setGray(bool value)
    {
        _isGray = value;
        Tint();
    }

    void Tint()
    {
        if (_view.Exists()) _view.Color = _isGray || _shader.Contains("Gray", StringComparison.Ordinal) ? FontConfig.Gray : Vector4.One;
    }

    public void setEnable(bool value)
    {
        (_isEnable, _isGray) = (value, !value);
        if (!_collider.Exists()) return;
        _collider.Enabled = value;
        Tint();
    }

    /// <summary>Whether a press darkens it.</summary>
    public bool enable { get; set; } = true;

    public bool addRemoveListener
    {
        get => _hasListener;
        set
        {
            _hasListener = value;
            if (!value && Node.Get<EventListener>() is { } listener) listener.Clicked = null;
        }
    }

    // ---- loading

    public string Url
    {
        get => _url;
        set
        {
            if (value == null || value == _url) return;
            (_url, _isHead) = (value, false);
            LoadUrl(value);
        }
    }

    void LoadUrl(string url)
    {
        if (!_view.Exists() || url.Length == 0) return;
        Clean();
        _view.Node.Active = true;
        _view.Texture = null;
        var isAddress = isReal || _isHead;
        _picture.Load(LoadFileType.IMG, url, null, Priority, isAddress ? 5 : 20, Fail, isAddress);
        _view.SetSize(_width, _height);
        setPivot(_pivot);
    }

    void Arrive(LoadParam result, object? _)
    {
        if (!_view.Exists() || _url.Length == 0) return;
        _view.Texture = result.texture2d;
        Fit();
        onLoadComplete?.Invoke(Node);
    }

    void Fail(LoadRequest request) => ShowFallback();

    void ShowFallback()
    {
        if (!_view.Exists()) return;
        _fallback = _fallback.OrNone() ?? Packaged.Texture(Fallback);
        _view.Texture = _fallback;
        onLoadComplete?.Invoke(Node);
    }

    /// <summary>Shows a role's head. Its server is asked for the picture's address first; only the last role asked for counts.</summary>
    public void setHeadIconId(string id)
    {
        Clean();
        _address.Load(LoadFileType.JSON, UrlManager.getHeadPath(id), null, Priority, 0, Fail, isReal: true);
    }

    void TakeAddress(LoadParam result, object? _)
    {
        if (!IsAlive) return;
        var address = result.text!.Trim();
        if (!Uri.TryCreate(address, UriKind.Absolute, out var uri) || uri.Scheme is not ("http" or "https"))
        {
            Log.Warn("no address of a picture: " + result.url);
            ShowFallback();
            return;
        }
        (_url, _isHead) = (address, true);
        LoadUrl(address);
    }

    /// <summary>Gives back what is loaded, and withdraws what is on its way.</summary>
    public void Clean()
    {
        _picture.Release();
        _address.Release();
    }

    /// <summary>Hides the picture until the next one.</summary>
    public void Unload()
    {
        if (_view.Exists()) _view.Node.Active = false;
        _url = "";
    }

    // ---- life

    protected override void OnStart()
    {
        Node.Name = "image";
        _view = new() { Texture = mainTexture, Depth = _depth, IsCircle = isCircle };
        new Node("texture", Node).Add(_view);
        setPivot(_pivot);
        Tint();
        Fit();
        LoadUrl(_url);
        if (pressDark) Listen();
    }

    void Listen()
    {
        _collider = Hits.Set(Node, 0, 0, _width, _height);
        _collider.Enabled = _isEnable;
        var listener = EventListener.Get(Node);
        listener.Clicked = Click;
        listener.Pressed = Darken + onPress;
    }

    void Click(Node node)
    {
        if (onClick == null) return;
        AppFacade.getInstance().SendNotification(NotiConst.GUIDE_CLICK, Node);
        onClick(node);
    }

    void Darken(Node node, bool isPressed)
    {
        if (enable && !_isGray) _view!.Color = isPressed ? HeldTint : Vector4.One;
    }

    protected override void OnFrame()
    {
        if (_isChange) Fit();
    }

    void Fit()
    {
        _isChange = false;
        if ((_width, _height) == (1, 1) && _view!.Texture is { } texture) (_width, _height) = (texture.Width, texture.Height);
        _view!.SetSize(_width, _height);
        if (_collider.Exists()) _collider.Size = new(_width, _height, 0);
    }

    /// <summary>Takes the image's node with it.</summary>
    public override void dispose()
    {
        Clean();
        _url = "";
        Node.Destroy();
    }
}
