using System.Numerics;
using Lanternway.Engine;

namespace Lanternway.Client.Things;

/// <summary>A piece of dress whose model is named by the tables of looks.</summary>
public abstract class Dress(int type, int id, Node? owner) : OtherBase(owner)
{
    public override string? getModelName() => RoleConfigUtil.getModel(type, id);
    public override string getFilePath() => UrlManager.ModelPath(getModelName() ?? "", "mounts");

    private protected override void Arrive()
    {
        // Whoever is called may ask for another piece at once.
        var callback = initCallback;
        initCallback = null;
        if (effectType != 1 && JsonUtil.getFloat(RoleConfigUtil.getModeObj(type, id), "scale") is var scale and > 0) SetScale(new Vector3(1 / scale));
        base.Arrive();
        callback?.Invoke();
    }
}
