using System.Numerics;
using Lanternway.Client.Script;
using Lanternway.Client.Sound;
using Lanternway.Engine;

namespace Lanternway.Client.UI;

/// <summary>Shows one sprite of an atlas that is loaded when it is wanted, and can be pressed.</summary>
public sealed class UIAtlasSimpleBg : Sprite, INewBieButton
{
    const float Held = 1.1f;
    const int KeepTime = 10;

    readonly HeldResource _atlas;
    readonly List<Action<Node>> _clicked = [];
    EventListener? _listener;
    LuaTable? _table;
    LuaFunction? _function;
    string _url = "";
    int _width, _height;
    bool _isStarted;

    public UIAtlasSimpleBg() => _atlas = new("UIAtlasSimpleBg", Arrive);

    /// <summary>For the caller.</summary>
    public object? data;
    public bool isClickSound = true, clickScale = true;

    /// <summary>It takes the sprite's own size.</summary>
    public bool isMakePixelPerfect;

    /// <summary>It has a scale of its own.</summary>
    public bool isScale;
    public Vector3 scale = Vector3.One;

    /// <summary>Called after each load, one when the atlas has the sprite and the other when it lacks it.</summary>
    public Action<UIAtlasSimpleBg>? callback, noSpriteCallBack;

    public Node owner => Node;
    public int width { get => Width; set => Width = value; }
    public int height { get => Height; set => Height = value; }

    /// <summary>The atlas bundle's address, "?" and the sprite's name.</summary>
    public string Url
    {
        get => _url;
        set
        {
            if (value == null || value == _url) return;
            _url = value;
            if (_isStarted) LoadUrl(value);
        }
    }

    public void beginLoad() => LoadUrl(Url);

    public void LoadUrl(string url)
    {
        if (HeldResource.Split(url) is not { } parts) return;
        Node.Active = true;
        _atlas.Load(LoadFileType.ATLAS, parts.Bundle, parts.Sprite, keepTime: KeepTime);
    }

    /// <summary>Shows a sprite of an atlas that the caller holds.</summary>
    public void setUIAtlas(Atlas? atlas, string spriteName)
    {
        (Atlas, SpriteName) = (atlas, spriteName);
        setSize(_width, _height);
    }

    void Arrive(LoadParam result, object? param)
    {
        if (!Node.Exists() || _url.Length == 0) return;
        var name = (string)param!;
        (Atlas, SpriteName) = (result.uiatlas, name);
        if (Node.Name == "bg") Node.Name = name;
        if (Shown is not { } sprite)
        {
            Log.Warn($"cann't find sprite: {result.uiatlas!.Name}/{name}");
            (Atlas, SpriteName, Alpha) = (MyUISettings.atlas1, "black_bg", 0.2f);
            noSpriteCallBack?.Invoke(this);
            return;
        }
        if (sprite.HasBorder) Kind = SpriteKind.Sliced;
        if (isMakePixelPerfect) MakePixelPerfect();
        if (isScale) Node.LocalScale = scale;
        Alpha = 1;
        callback?.Invoke(this);
    }

    // ---- place and look

    /// <summary>1 by 1 stands for the sprite's own size.</summary>
    public void setSize(int w, int h)
    {
        (_width, _height) = (w, h);
        if ((w, h) == (1, 1)) MakePixelPerfect();
        else
        {
            isMakePixelPerfect = false;
            SetSize(w, h);
        }
    }

    public override void MakePixelPerfect()
    {
        base.MakePixelPerfect();
        isMakePixelPerfect = true;
    }

    public void setPivot(Pivot pivot) => Pivot = pivot;
    public void setDepth(int d) => Depth = d;
    public void setLocation(float x, float y, float z = 0) => Node.LocalPosition = new(x, y, z);

    public void SetLocScale(float x, float y, float z)
    {
        isScale = true;
        Node.LocalScale = scale = new(x, y, z);
    }

    public void setGray(bool value) => Color = value ? FontConfig.Gray : Vector4.One;

    // ---- clicks

    /// <param name="type">1 acts when the finger goes down, any other when it comes up. The first one given decides.</param>
    public void addClickFuntion(Action<Node> handler, int type = 0)
    {
        Listen(type);
        _clicked.Add(handler);
    }

    public void addLuaClickFunction(LuaTable? table, LuaFunction function, int type = 0)
    {
        Listen(type);
        (_table, _function) = (table, function);
    }

    public void clearClickFunction()
    {
        if (_listener.Exists()) _listener.Enabled = false;
        _clicked.Clear();
        (_table, _function) = (null, null);
    }

    void Listen(int type)
    {
        if (_listener.Exists())
        {
            _listener.Enabled = true;
            return;
        }
        _listener = EventListener.Get(Node);
        if (type == 1) _listener.Pressed = Press;
        else _listener.Clicked = Click;
        Hits.Add(this);
    }

    void Press(Node node, bool isPressed)
    {
        if (isPressed) Click(node);
        if (clickScale) Node.LocalScale = new(isPressed ? Held : 1);
    }

    void Click(Node node)
    {
        foreach (var handler in _clicked.ToArray()) handler(node);
        if (_table != null) _function?.Call(_table, node);
        if (isClickSound) AudioUtil.playClickBtnSound();
    }

    // ---- life

    protected override void OnStart()
    {
        base.OnStart();
        if (!isScale) Node.LocalScale = Vector3.One;
        beginLoad();
        _isStarted = true;
    }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        Node.LocalScale = scale;
    }

    /// <summary>Gives the atlas back and hides the widget until the next address.</summary>
    public void Unload()
    {
        _atlas.Release();
        Node.Active = false;
        _url = "";
    }

    public void Clean()
    {
        Unload();
        (Atlas, SpriteName) = (null, "");
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        clearClickFunction();
        Clean();
    }
}
