using System.Numerics;
using Lanternway.Client.Fight;
using Lanternway.Client.Things;
using Lanternway.Client.UI;
using Lanternway.Client.World;
using Lanternway.Engine;

namespace Lanternway.Client.Role;

// Leaps and dashes of the own role, which the server hears of, and what happens to it besides.
public sealed partial class RolePlayer
{
    // Kinds of reports.
    internal const int JumpReport = 1;
    const int RushReport = 7;

    // The leap of a skill: how far ahead floor is looked for, and what counts as hardly a leap.
    const float Probe = 25, ShortLeap = 5;

    /// <summary>The buff of a finished first chapter, the level up to which it is told, and the buff that isn't told at all.</summary>
    const int ChapterBuff = 120801, ChapterLevel = 5, SilentBuff = 150106, ChapterText = 107510;

    /// <summary>Called once when the next leap ends.</summary>
    public Action? jumpcallback { get; set; }

    /// <summary>Leaps to a point; the steps' lists tell how. What comes next runs after landing.</summary>
    public void roleJumpTo(float endX, float endY, IReadOnlyList<int> action, IReadOnlyList<int> jumpspeed, IReadOnlyList<Vector2> angle, ArriveActionVo? next,
        bool sendServer)
    {
        ActionVo = next;
        if (sendServer) PlayerConnect.sPlayerJump((int)endX, (int)endY, JumpReport);
        jumpTo(endX, endY, usData is { style.ares: not 0 } ? [AnConst.JUMP] : action, jumpspeed, angle);
    }

    public void roleJumpTo(float endX, float endY, int action, int jumpspeed, int angle, ArriveActionVo? next, bool sendServer)
    {
        ActionVo = next;
        if (sendServer) PlayerConnect.sPlayerJump((int)endX, (int)endY, JumpReport);
        jumpTo(endX, endY, MapDivider.format_jump(action), MapDivider.format_jump(jumpspeed), MapDivider.format_jump1(angle));
    }

    public override void jumpTo(float x, float y, IReadOnlyList<int> actions, IReadOnlyList<int> speed, IReadOnlyList<Vector2> angle)
    {
        rideMount(false, false);
        walkingPath.Clear(); // it doesn't lead on from where the role comes down
        base.jumpTo(x, y, actions, speed, angle);
    }

    public override void OnCompleteJumping()
    {
        TellLanding();
        base.OnCompleteJumping();
        Arrive();
    }

    void TellLanding()
    {
        var landed = jumpcallback;
        jumpcallback = null;
        landed?.Invoke();
        fightControl.clearJumpCount();
    }

    public void rushTo(Vector2 target, ArriveActionVo? next)
    {
        ActionVo = next;
        rideMount(false, false);
        Rush(target, AnConst.RUSH);
    }

    public override void Rush(Vector2 target, int action)
    {
        base.Rush(target, action);
        PlayerConnect.sPlayerJump((int)target.X, (int)target.Y, RushReport);
    }

    public override void OnCompleteRushing()
    {
        base.OnCompleteRushing();
        Remount();
        Arrive();
    }

    /// <summary>The stick goes on from here.</summary>
    void Arrive()
    {
        if (_lastPush != 0) _lastPush = Clock.Real;
        arriveTarget();
    }

    /// <summary>Ends what the role was flying to, and what was to come after it: it comes down here.</summary>
    public void cancelJumpAndRushActions()
    {
        if (ShiftBe == null) return;
        DropShift();
        Remount();
        TellLanding();
        clearAction();
    }

    /// <summary>Where a leap of a length leads, in the direction in which the role looks.</summary>
    public Vector2 getJumpTargetPoint(float range)
    {
        var ahead = new Vector2(MathF.Cos(direction * MathF.PI / 180), MathF.Sin(direction * MathF.PI / 180));
        var landing = MapUtil.getJumpPoint(currentPoint, currentPoint + range * ahead, false);
        if (MapUtil.getCellByPos(currentPoint + Probe * ahead) == null && Vector2.Distance(landing, currentPoint) < ShortLeap)
            landing = MapUtil.getJumpPoint(currentPoint, currentPoint + 2 * range * ahead, true);
        return MapUtil.FindFloor(landing) ?? landing;
    }

    // ---- from map to map

    /// <summary>The map has changed under the role: goes on with what was to come on the other side.</summary>
    public void OnChangeMap()
    {
        ShiftBe?.CallFinish(); // it has begun here
        ac.disableActionState(AnConst.STATE_COLLECT);
        fightControl.cancelFight(true);
        var isHidden = MapView.Now.HidesStyles;
        SetHideStyle(isHidden, true);
        foreach (var follower in new[] { pet, jingLing, jingLing2 })
        {
            follower?.SetHideStyle(isHidden, true);
            follower?.InitStylePos();
        }
        arriveTarget();
    }

    // ---- what it feels

    public override void addOneBuff(Proto.PropertyInfo info)
    {
        base.addOneBuff(info);
        FeelBonds();
        if (anData?.findBuffVo((int)info.type) is not { } buff) return;
        if (buff.pick_tips is { } tips) Tell((int)info.type, tips);
        MsgUtil.callFunc("updatBuffData", anData.roleId);
    }

    void Tell(int buff, string tips)
    {
        if (buff == ChapterBuff)
        {
            if (anData!.lvl <= ChapterLevel) OperateAlert.show(Lang.getValue(ChapterText));
        }
        else if (buff != SilentBuff && tips.Length > 0)
            OperateAlert.show(tips, "shijiandi", buff is >= 150101 and <= 150105 ? OperateAlert.TOP_POS : OperateAlert.RIGHT_POS);
    }

    /// <summary>The kinds of lights that have a place of their own, and for how many steps one is seen.</summary>
    const int LevelLight = 7, HighLight = 61, LightSteps = 90;

    UIEffect? _levelLight;

    /// <summary>Celebrates something over the role or the screen, unless a window is in the way.</summary>
    public void AddPlayerEffect(int type, string res, string effectPath)
    {
        if (ModuleConfig.instance.theTotelOpenNumber(ModuleParam.NPC_TALK) >= 1) return;
        var url = UrlManager.ModelPath(res, effectPath);
        if (type == LevelLight)
        {
            if (!_levelLight.Exists()) _levelLight = UICreate.createEffect(gRoot, url);
            _levelLight.Node.Active = true;
            FrameTimerManager.getInstance().remove(HideLevelLight);
            FrameTimerManager.getInstance().add("levelLight", LightSteps, 1, HideLevelLight);
            return;
        }
        var light = UICreate.createEffect(ContainerUtil.getConainer("mainUI"), url, 0, type == HighLight ? 180 : 150);
        FrameTimerManager.getInstance().add("light", LightSteps, 1, light.Node.Destroy);
    }

    void HideLevelLight()
    {
        if (_levelLight.Exists()) _levelLight.Node.Active = false;
    }

    /// <summary>The light out of which a role steps into the world.</summary>
    internal static string EnterEffect(RoleData role) => role.gender == 1 ? "2017" : "2117";

    internal void playEnterEffect() => EffectManager.getInstance().playActionEffect(this, EnterEffect(Data), 0, 0, this);

    public void playLevelUpEffect() => EffectManager.getInstance().playActionEffect(this, "levelUP", 0, 0, this);
}
