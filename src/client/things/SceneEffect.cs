using System.Numerics;
using Lanternway.Client.Fight;
using Lanternway.Client.UI;
using Lanternway.Engine;

namespace Lanternway.Client.Things;

/// <summary>An effect that the tables place on a map, or over the whole screen. It only has to be there.</summary>
public sealed class SceneEffect : ThingPlayer
{
    /// <summary>Falls over the screen, wherever the table has it.</summary>
    const string OverScreen = "GY_xuehuadian02";

    UIEffect? _overScreen;

    public SceneEffect() => stop();

    ScData Row => (ScData)data!;

    public override bool canBeSelected => false;

    /// <summary>It belongs to the map, whatever the settings hide.</summary>
    public override bool checkIsShield() => false;

    public override void loadBody()
    {
        if (!Row.isUI) base.loadBody();
        else if (!_overScreen.Exists())
            _overScreen = UICreate.createEffect(ContainerUtil.getConainer("mainUI"), UrlManager.ModelPath(OverScreen, Row.category!));
    }

    protected override void initAvatarPos()
    {
        base.initAvatarPos();
        if (avatar is not { } model) return;
        EffectUitl.SetParticleRenderOrder(model);
        model.LocalPosition = new(0, Row.pz, 0);
        if (Row.rotation != Vector3.Zero) model.LocalEuler = Row.rotation;
    }

    public override void dispose()
    {
        if (_overScreen.Exists()) _overScreen.Node.Destroy();
        base.dispose();
    }
}
