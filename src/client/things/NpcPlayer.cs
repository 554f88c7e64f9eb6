using System.Numerics;
using Lanternway.Client.Script;
using Lanternway.Client.UI;
using Lanternway.Client.World;
using Lanternway.Engine;

namespace Lanternway.Client.Things;

/// <summary>Somebody of the map who stays there: bears a mark for its tasks, and turns to whoever talks to it. Once its body is there it takes
/// no more steps.</summary>
public sealed class NpcPlayer : AnimalPlayer
{
    const int SignHeight = 38;

    /// <summary>These two have a sign of their own over their heads.</summary>
    const long Ferryman = 84401, Envoy = 84601;

    public override void loadBodyComplete(LoadRequest request, object? param)
    {
        base.loadBodyComplete(request, param);
        if (data is not { } record) return;
        if (record.roleId is Ferryman or Envoy) addTitle(thingId);
        updateTaskState();
        stop();
    }

    /// <summary>People of the town are there whatever the settings hide.</summary>
    public override bool checkIsShield() => false;

    /// <summary>Hangs a sign over its name.</summary>
    public void addTitle(string name)
    {
        if (!headContainer.Exists()) return;
        var sign = UICreate.createUIAtlasSimpleBg(headContainer, UrlManager.ModuleAtlasPath("title", name, "uiatlas"), 0, SignHeight);
        sign.SetLocScale(Title.Size, Title.Size, 1);
    }

    /// <summary>Asks the scripts what mark it bears.</summary>
    public void updateTaskState()
    {
        if (avatar == null || data is not { } record) return;
        var state = JsonUtil.ToInt(GameScripts.Ask("getNpcTaskState", record.roleId));
        addHangerEffect(PlayerEffect.NPC_EFFECT, state switch { 1 => "tanhao", 2 => "wenhao2", 3 => "wenhao1", _ => null });
    }

    /// <summary>Nobody counts how often it has done what it does all day.</summary>
    public override void OnExitAnimation() { }

    /// <summary>Looks at a place of the map; where it looks by itself is kept.</summary>
    public void facePlayer(Vector2 place)
    {
        if (!gRoot.Exists()) return;
        faceDir(MapConfig.getDirectionByPoint(currentPoint, place));
    }

    public void resetDir() => direction = data!.dir;
}
