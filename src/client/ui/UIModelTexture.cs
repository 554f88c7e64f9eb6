using System.Numerics;
using Lanternway.Client.Script;
using Lanternway.Engine;

namespace Lanternway.Client.UI;

/// <summary>Shows a model in a window: a camera of its own looks at it, far away from everything else, and the window shows
/// what the camera sees. The player may turn the model.</summary>
public sealed class UIModelTexture
{
    // Interface units.
    const int FirstPlace = -10000, BetweenPlaces = -3000, Height = 3000, Distance = 3000, FarDistance = 5000, TurnArea = 300;

    /// <summary>How many have been made.</summary>
    public static int count { get; private set; }

    Node? _parent, _camera;
    Camera? _view;
    RenderTexture? _texture;
    UISpriteWithClick? _turnArea;
    Vector2 _imgPos;
    Vector3 _modelAngle;
    Vector4 _camColor;
    string _shader = "Unlit/Premultiplied Colored";
    int _imgDepth;
    float _turnFrom, _turnStart;
    LuaTable? _table;
    LuaFunction? _function;

    /// <summary>What turns; the model hangs below it.</summary>
    public Node? root { get; private set; }
    public UIEffect? uiEffect { get; private set; }
    public Image? effectImage { get; private set; }

    // ---- building

    public void init(Node parent, Vector2 imgPos, Vector2 imgSize, int imgDepth, Vector3 modelAngle, Vector2 modelOffset, float modelScale)
    {
        Take(parent, imgPos, imgSize, imgDepth);
        _modelAngle = modelAngle;
        effectImage?.dispose();
        AddImage(imgSize);
        uiEffect = UICreate.createEffect(AddRoot("uiEffectRoot", modelOffset));
        uiEffect.isCulling = false;
        (uiEffect.Node.LocalScale, uiEffect.Node.LocalEuler) = (new(modelScale), modelAngle);
    }

    /// <summary>A new place before the camera, without a model.</summary>
    internal Node AddRoot(string name, Vector2 offset)
    {
        root?.Destroy();
        return root = new(name, _camera) { LocalPosition = new(offset, Distance) };
    }

    /// <summary>Only the camera and the picture.</summary>
    public void init(Node parent, Vector2 imgPos, Vector2 imgSize, int imgDepth)
    {
        Take(parent, imgPos, imgSize, imgDepth);
        if (effectImage == null) AddImage(imgSize);
    }

    void Take(Node parent, Vector2 imgPos, Vector2 imgSize, int imgDepth)
    {
        (_parent, _imgPos, _imgDepth) = (parent, imgPos, imgDepth);
        if (_texture == null) AddCamera(imgSize);
    }

    void AddCamera(Vector2 size)
    {
        _texture?.Destroy();
        // As many pixels as the picture covers on the screen; twice as many each way smooth the edges.
        size *= Math.Max(1, _parent!.GetAbove<UIRoot>()?.PixelsPerUnit ?? 1) * (Quality.IsSmooth ? 2 : 1);
        _texture = new("uiEffect", Math.Max(1, (int)size.X), Math.Max(1, (int)size.Y));
        _camera?.Destroy();
        _camera = UICreate.createNode(_parent, BetweenPlaces * count++ + FirstPlace, Height);
        _camera.Name = "uiEffectCam";
        _view = _camera.Add<Camera>();
        (_view.Clear, _view.Background, _view.Depth, _view.FieldOfView, _view.Far) = (CameraClear.Color, _camColor, 2, 15, 40);
        (_view.Layers, _view.Target) = (1 << _camera.Layer, _texture);
    }

    void AddImage(Vector2 size)
    {
        effectImage = UICreate.createImage(_parent, "", _imgPos.X, _imgPos.Y, (int)size.X, (int)size.Y);
        effectImage.mainTexture = _texture;
        effectImage.setShader(_shader);
        effectImage.setDepth(_imgDepth);
    }

    /// <summary>A new camera; root and model go with the old one, until the next <c>init</c>.</summary>
    public void resetRenderTextureSize(Vector2 size)
    {
        if (_parent == null) return;
        AddCamera(size);
        (root, uiEffect) = (null, null);
        if (effectImage == null) return;
        effectImage.setSize((int)size.X, (int)size.Y);
        effectImage.SetTexture(_texture);
    }

    // ---- the model

    public void setUrl(string url, string? modelName)
    {
        if (!uiEffect.Exists()) return;
        (uiEffect.callBack, uiEffect.modelName) = (Arrive, modelName);
        uiEffect.url = url;
    }

    /// <summary>Called once, with the table and the model, when the next model has been loaded.</summary>
    public void addLuaLoadedCallBack(LuaTable? table, LuaFunction? function) => (_table, _function) = (table, function);

    void Arrive(UIEffect effect)
    {
        var (table, function) = (_table, _function);
        (_table, _function) = (null, null);
        if (table != null) function?.Call(table, effect);
    }

    public void setModelAngle(float x, float y, float z)
    {
        _modelAngle = new(x, y, z);
        if (uiEffect.Exists()) uiEffect.Node.LocalEuler = _modelAngle;
    }

    public void setModelOffset(float x, float y, float z = FarDistance)
    {
        if (root.Exists()) root.LocalPosition = new(x, y, z);
    }

    public void setEffectPos(float x, float y, float z)
    {
        if (uiEffect.Exists()) uiEffect.Node.LocalPosition = new(x, y, z);
    }

    // ---- camera and picture

    public void setShader(string name)
    {
        _shader = name;
        effectImage?.setShader(name);
    }

    /// <summary>What the glow of clear things mixes with; the picture's ground stays clear.</summary>
    public void setCamColor(string color)
    {
        _camColor = FontConfig.getColor(color) with { W = 0 };
        if (_view.Exists()) _view.Background = _camColor;
    }

    public void setCamView(float degrees)
    {
        if (_view.Exists()) _view.FieldOfView = degrees;
    }

    public void setCamPos(float x, float y, float z)
    {
        if (_camera.Exists()) _camera.LocalPosition = new(x, y, z);
    }

    public Vector3 getCamPos() => _camera.OrNone()?.LocalPosition ?? default;

    public void setImgDepth(int d)
    {
        _imgDepth = d;
        effectImage?.setDepth(d);
    }

    public void setImgSize(int w, int h) => effectImage?.setSize(w, h);

    public void setImgPos(float x, float y)
    {
        _imgPos = new(x, y);
        if (effectImage.Exists()) effectImage.setLocation(x, y);
    }

    public void setImageActive(bool isActive)
    {
        if (effectImage.Exists()) effectImage.Node.Active = isActive;
    }

    public void setCameraEnabled(bool isEnabled)
    {
        if (_view.Exists()) _view.Enabled = isEnabled;
    }

    public void setEffectActive(bool isActive)
    {
        setImageActive(isActive);
        if (_camera.Exists()) _camera.Active = isActive;
    }

    // ---- turning

    /// <summary>Lets the player turn the model by dragging around a place of the window.</summary>
    public void setRotEnable(bool on, float x = 0, float y = 0)
    {
        if (on && !_turnArea.Exists()) AddTurnArea();
        if (!_turnArea.Exists()) return;
        if (on) _turnArea.Node.LocalPosition = new(x, y, 0);
        _turnArea.Node.Get<BoxCollider>()!.Enabled = on;
    }

    void AddTurnArea()
    {
        _turnArea = UICreate.createUISprite(_parent, "70%heidi");
        (_turnArea.Depth, _turnArea.Alpha) = (_imgDepth, 0.01f);
        _turnArea.SetSize(TurnArea, TurnArea);
        Hits.Set(_turnArea.Node, 0, 0, TurnArea, TurnArea);
        var listener = EventListener.Get(_turnArea.Node);
        listener.Pressed = (_, isPressed) =>
        {
            if (isPressed && root.Exists()) (_turnFrom, _turnStart) = (root.LocalEuler.Y, Input.Pointer.X);
        };
        listener.Dragged = (_, _, _) => Turn();
    }

    /// <summary>A degree for each pixel.</summary>
    void Turn()
    {
        if (root.Exists()) root.LocalEuler = new(0, _turnFrom - (Input.Pointer.X - _turnStart), 0);
    }

    // ---- the end

    public void dispose()
    {
        if (uiEffect.Exists()) uiEffect.dispose();
        _camera?.Destroy();
        if (effectImage.Exists()) effectImage.dispose();
        _turnArea?.Node.Destroy();
        _texture?.Destroy();
        (uiEffect, root, _camera, _view, effectImage, _turnArea, _texture) = (null, null, null, null, null, null, null);
        addLuaLoadedCallBack(null, null);
    }
}
