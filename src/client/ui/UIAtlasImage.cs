using System.Numerics;
using Lanternway.Engine;

namespace Lanternway.Client.UI;

/// <summary>A sprite of an atlas that is loaded when it is asked for, such as an item's icon. Callbacks and measures that are
/// set before the node starts are taken over then.</summary>
public sealed class UIAtlasImage : NewBieButton
{
    const string Missing = "loaded_icon";

    public Action<Node>? onClick;
    public Action<Node, bool>? onPress;

    /// <summary>Once the atlas is there, whether it holds the sprite or not.</summary>
    public Action<Node>? onLoadComplete;
    public BoxCollider? boxCollider;

    /// <summary>The picture's own size.</summary>
    public float originalWidth, originalHeight;

    /// <summary>For the owner.</summary>
    public object? data;

    /// <summary>A change of the pivot puts the picture back on its node.</summary>
    public bool isSpriteZero;
    public float scale = 1;

    readonly HeldResource _atlas;
    string _url = "";
    int _width = 1, _height = 1, _depth;
    bool _isChanged, _isGray, _isEnabled = true, _hasListener;
    Pivot _pivot = Pivot.Center;
    Vector4 _color = Vector4.One;
    Vector3 _boxCenter, _boxSize = Vector3.One;

    public UIAtlasImage() => _atlas = new(nameof(UIAtlasImage), Show);

    /// <summary>None until the node has started.</summary>
    public Sprite? sprite { get; private set; }
    public Texture? MainTexture => sprite?.Atlas?.Texture;

    /// <summary>The atlas's path, "?" and the sprite's name.</summary>
    public string? Url
    {
        get => _url;
        set
        {
            if (value == null)
            {
                DebugManager.LogWarning(Node.Name + "Image URL is Null");
                return;
            }
            if (value == _url) return;
            _url = value;
            LoadUrl(value);
        }
    }

    protected override void OnStart()
    {
        sprite = new Node(nameof(UIAtlasImage), Node).Add<Sprite>();
        sprite.Kind = SpriteKind.Sliced;
        sprite.Pivot = _pivot;
        LoadUrl(_url);
        Node.LocalScale = new(scale);
        boxCollider = WidgetBounds.FitCollider(Node);
        var listener = EventListener.Get(Node);
        (listener.Clicked, listener.Pressed) = (onClick, onPress);
    }

    // ---- loading

    public void LoadUrl(string url)
    {
        if (!sprite.Exists() || HeldResource.Split(url) is not { } parts) return;
        Unload();
        sprite.Node.Active = true;
        _atlas.Load(LoadFileType.ATLAS, parts.Bundle, parts.Sprite);
    }

    void Show(LoadParam result, object? name)
    {
        if (!sprite.Exists()) return;
        sprite.Atlas = result.uiatlas;
        if (sprite.Atlas?.Get((string)name!) is { } found)
        {
            sprite.SpriteName = sprite.Node.Name = found.Name;
            (originalWidth, originalHeight) = (found.Width, found.Height);
        }
        else sprite.SpriteName = sprite.Node.Name = Missing;
        _isChanged = true;
        Tint();
        setDepth(_depth);
        setPivot(_pivot);
        onLoadComplete?.Invoke(Node);
    }

    /// <summary>Scripts that fill slots call it on all kinds of pictures; this kind shows its URL, whatever the item.</summary>
    public void SetValue(IToolVO? item) { }

    public void Unload()
    {
        _atlas.Release();
        if (sprite.Exists()) sprite.Node.Active = false;
    }

    public void Clean()
    {
        Unload();
        sprite = null;
    }

    public override void dispose() => Clean();

    // ---- measures

    public override int width { get => _width; set => _width = value; }
    public override int height { get => _height; set => _height = value; }

    public void setSize(int w, int h) => (_width, _height, _isChanged) = (w, h, true);

    /// <summary>Whether it can be pressed.</summary>
    public bool enable
    {
        get => _isEnabled;
        set => (_isChanged, _isEnabled) = (_isChanged || _isEnabled != value, value);
    }

    protected override void OnFrame()
    {
        if (!_isChanged) return;
        _isChanged = false;
        if (sprite.Exists()) sprite.SetSize(_width, _height);
        if (_boxSize == Vector3.One) _boxSize = new(_width, _height, 0);
        if (boxCollider.Exists()) boxCollider.Enabled = _isEnabled;
        setBoxColliderPro(_boxCenter, _boxSize);
    }

    /// <summary>The place and the size of what can be pressed; the picture's own unless set.</summary>
    public void setBoxColliderPro(Vector3 centre, Vector3 size)
    {
        (_boxCenter, _boxSize) = (centre, size);
        if (boxCollider.Exists()) (boxCollider.Center, boxCollider.Size) = (centre, size);
    }

    public void setLocation(float x, float y, float z = 0) => Node.LocalPosition = new(x, y, z);

    public void setPivot(Pivot pivot)
    {
        _pivot = pivot;
        if (!sprite.Exists()) return;
        sprite.Pivot = pivot;
        if (isSpriteZero) sprite.Node.LocalPosition = Vector3.Zero;
    }

    public void setDepth(int depth)
    {
        _depth = depth;
        if (sprite.Exists()) sprite.Depth = depth;
    }

    // ---- looks

    public Vector4 color
    {
        set
        {
            _color = value;
            if (sprite.Exists()) sprite.Color = value;
        }
    }

    public void setGray(bool isGray)
    {
        _isGray = isGray;
        Tint();
    }

    void Tint()
    {
        if (sprite.Exists()) sprite.Color = _isGray ? FontConfig.Gray : _color;
    }

    /// <summary>False takes the callbacks off the node; true changes nothing.</summary>
    public bool addRemoveListener
    {
        get => _hasListener;
        set
        {
            _hasListener = value;
            if (!value && Node.Get<EventListener>() is { } listener) (listener.Clicked, listener.Pressed) = (null, null);
        }
    }
}
