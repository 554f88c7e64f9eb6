using System.Numerics;
using Lanternway.Client.UI;
using Lanternway.Engine;

namespace Lanternway.Client.Things;

/// <summary>A player in a window, in all that it wears. It belongs to no map; whoever looks may turn it.</summary>
public sealed class ModelPlayer
{
    /// <summary>Called once, when the player is complete.</summary>
    public delegate void LoadCallback();

    /// <summary>The picture, in interface units.</summary>
    static readonly Vector2 Size = new(1000, 500);
    const int Depth = 5;

    readonly UIModelTexture _view = new();
    UserPlayer? _player;
    Vector3 _position, _angle;
    float _scale;
    int _action, _queue = -1;

    public LoadCallback? _loadCallback;
    public UsData? modelData;

    /// <summary>What turns; the player stands below it.</summary>
    public Node? root => _view.root;

    /// <summary>The player's own node.</summary>
    public Node? Avatar => _player?.gRoot.OrNone();

    /// <summary>All that it wears is there.</summary>
    public bool FinishLoad { get; private set; }

    /// <param name="position">Where the picture is below its parent.</param>
    /// <param name="data">A record of its own: a player in the world has one that tells where it stands.</param>
    /// <param name="effectType">See <see cref="UserPlayer.effectType"/>.</param>
    public void init(Node parent, Vector3 position, Vector3 angle, UsData data, LoadCallback? callback, float scale, int effectType)
    {
        (_angle, _scale, _loadCallback, modelData) = (angle, scale, callback, data);
        data.showShadow = false;
        if (PlayerData.getInstance().data is { } role) data.space_id = role.space_id;
        FinishLoad = false;
        _player?.dispose();
        initCamera(parent, position.AsVector2(), Size, Depth);
        _position = Vector3.Zero;
        _player = new Sitter { parent = root, stateCanChange = false, effectType = effectType, loadBodyCompleteCallBack = Arrive, data = data };
        _player.loadBody();
    }

    /// <summary>A new place to stand, and its picture. Whoever stood before the old one goes with it.</summary>
    public void initCamera(Node parent, Vector2 imgPos, Vector2 imgSize, int imgDepth)
    {
        _view.dispose();
        _view.init(parent, imgPos, imgSize, imgDepth);
        _view.AddRoot("avatarRoot", Vector2.Zero).Add<Seat>().Left = dispose;
    }

    void Arrive()
    {
        if (Avatar is not { } avatar) return;
        FinishLoad = true;
        avatar.SetLocal(_position, Angles.FromEuler(_angle), new(_scale));
        setAction(_action);
        var callback = _loadCallback;
        _loadCallback = null;
        callback?.Invoke();
        setRenderQueue(_queue);
    }

    /// <summary>Dresses it anew. One that is still being dressed stays as it is.</summary>
    public void updateBody(UsData data)
    {
        if (!FinishLoad || _player == null) return;
        _player.data = data;
        _player.loadBody();
    }

    // ---- what it does

    public void setAction(int act)
    {
        _action = act;
        if (Avatar == null) return;
        _player!.forceUpdate(act);
        if (AnimatorControl.GetAnimator(_player.mount?.gameObject) is { } mount) mount.Action = act;
    }

    public void setActive(bool isActive)
    {
        if (Avatar is { } avatar) avatar.Active = isActive;
    }

    // ---- where it stands

    public void setPosition(float x, float y, float z)
    {
        _position = new(x, y, z);
        if (Avatar is { } avatar) avatar.LocalPosition = _position;
    }

    public Vector3 getPosition() => _position;

    /// <summary>Whole degrees, as things face on a map.</summary>
    public void setDir(int dir)
    {
        _angle = new(0, 90 - dir, 0);
        if (Avatar is { } avatar) avatar.LocalEuler = _angle;
    }

    /// <summary>Lets the player turn it by dragging around a place of the window.</summary>
    public void setRotEnable(bool on, float x, float y) => _view.setRotEnable(on, x, y);

    // ---- how it is drawn

    public void setCamPos(float x, float y, float z) => _view.setCamPos(x, y, z);
    public void setCamView(float degrees) => _view.setCamView(degrees);

    /// <summary>Puts all of it in one place of the order of drawing; -1 leaves it as it is.</summary>
    public void setRenderQueue(int queue)
    {
        _queue = queue;
        if (queue == -1 || !FinishLoad || !root.Exists()) return;
        foreach (var visual in root.GetBelow<Visual>(inactiveToo: true))
            foreach (var material in visual.OwnMaterials) material.RenderQueue = queue;
    }

    public void dispose()
    {
        _player?.dispose();
        _player = null;
        FinishLoad = false;
        _view.dispose();
    }

    /// <summary>A window that closes takes the player along.</summary>
    sealed class Seat : Component
    {
        public Action? Left;

        protected override void OnDestroyed() => Left?.Invoke();
    }

    /// <summary>Neither its record nor the ground moves somebody who sits for a picture.</summary>
    sealed class Sitter : UserPlayer
    {
        public override void setPosPoint(float px, float py, float height) { }
        protected override void faceDir(float value) { }
    }
}
