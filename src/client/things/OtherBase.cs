using System.Numerics;
using Lanternway.Client.Fight;
using Lanternway.Client.Script;
using Lanternway.Engine;

namespace Lanternway.Client.Things;

/// <summary>A model of its own that hangs on a body: a weapon, wings, a mount, an effect. Whoever made it calls <see cref="init"/>, and
/// <see cref="dispose"/> when the body goes.</summary>
/// <param name="owner">The node that the model hangs on.</param>
public class OtherBase(Node? owner)
{
    const float KeepTime = 5;

    /// <summary>The setting that hides effects on others' dress.</summary>
    const int HideEffects = 13;

    readonly Body _body = new("OtherBase");
    LuaTable? _callBackTable;
    LuaFunction? _callBack;

    /// <summary>Called once when weapon or wings are in place.</summary>
    public Action? initCallback;

    /// <summary>Called whenever a model is in place.</summary>
    internal Action? Placed { get; set; }

    /// <summary>Whether the model is to be seen, now or when it comes.</summary>
    public bool isShow = true;

    /// <summary>Not 1 for the picture of a role, in which parts have their own size whatever the tables say.</summary>
    public int effectType = 1;

    /// <summary>For the scripts.</summary>
    public int playerType;

    /// <summary>The model; null while there is none.</summary>
    public Node? gameObject => _body.Model.OrNone();
    public Node? effectParent => owner.OrNone();
    public bool isLoaded { get; private set; }
    public bool isDispose { get; private set; }

    public virtual string? getModelName() => "";

    /// <summary>The bundle's address.</summary>
    public virtual string getFilePath() => "";

    /// <summary>Further effects that the scripts hang on it; they go with it.</summary>
    public List<PlayerEffect> effect { get; } = [];

    /// <summary>The ids of effects that all models of its kind have. None has any.</summary>
    public static List<object>? getEffects() => null;

    /// <summary>How much wider than usual its trails are.</summary>
    public Vector3 now_scale { get; private set; } = Vector3.One;

    /// <summary>A script's function that gets <paramref name="table"/> once the model is in place.</summary>
    public void addClickCallBack(LuaTable table, LuaFunction function) => (_callBackTable, _callBack) = (table, function);

    /// <summary>Whoever throws the piece away calls it: a function that knows the piece, and is known by it, would keep both for good.</summary>
    public void clearCallBack() => (_callBackTable, _callBack) = (null, null);

    /// <summary>Asks for the model, anew if there is one.</summary>
    public virtual void init()
    {
        dispose();
        isDispose = false;
        if (getModelName() is { Length: > 0 }) _body.Load(getFilePath(), KeepTime, loadModelComplete, loadModelError);
    }

    /// <summary>The bundle that is shown or on its way.</summary>
    private protected string? Shown => _body.Path ?? (isLoaded ? _body.Source : null);

    public virtual void loadModelComplete(LoadRequest request, object? param)
    {
        if (isDispose || effectParent is not { } parent) return;
        var model = _body.Take(request, getModelName()!, parent, isPooled: false);
        _body.Arrived();
        isLoaded = true;
        if (model == null) return;
        model.Active = isShow;
        Arrive();
        Placed?.Invoke();
        try { _callBack?.Call(_callBackTable); }
        catch (LuaException e) { Log.Exception(e, request.url); }
    }

    /// <summary>The model is in place.</summary>
    private protected virtual void Arrive() => shieldEffect();

    public virtual void loadModelError(LoadRequest request) => _body.Arrived();

    /// <summary>Widens or narrows the trails on the model; the model itself grows with the body.</summary>
    public virtual void SetScale(Vector3 scale)
    {
        if (scale == now_scale || gameObject == null) return;
        EffectUitl.SetEffectScale(gameObject, scale.X / now_scale.X);
        now_scale = scale;
    }

    public void SetScale(float x, float y, float z) => SetScale(new Vector3(x, y, z));

    public void ResetScale()
    {
        if (now_scale == Vector3.One) return;
        SetScale(Vector3.One);
        if (gameObject is { } model) model.LocalScale = Vector3.One;
    }

    /// <summary>Whether the player's own role wears it: that one keeps its effects.</summary>
    private protected virtual bool IsOwn => false;

    /// <summary>Shows or hides the effects on it, as the player wants it.</summary>
    public virtual void shieldEffect()
    {
        if (IsOwn || gameObject is not { } model) return;
        var isHidden = PlayerData.getInstance().getSettingState(HideEffects);
        var names = JsonUtil.getMiniObject(ConfigManager.getInstance().getMiniJson("effectPath"), getModelName() ?? "");
        foreach (var key in JsonUtil.getKeys(names))
            if (JsonUtil.getString(names, key) is { } name && model.Find(name) is { } effect) effect.Active = !isHidden;
    }

    public virtual void clearRes()
    {
        ResetScale();
        _body.Release(isPooled: false);
    }

    public virtual void dispose()
    {
        clearRes();
        foreach (var one in effect) one.dispose();
        effect.Clear();
        (isLoaded, isDispose) = (false, true);
    }
}
