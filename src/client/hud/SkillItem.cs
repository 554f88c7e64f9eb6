/*
 * Builds a skill's button out of an icon, a dark mask and a label, and drives them by the record
 * found under skillID. SetSkillID may come before OnStart: it then only stores its values, and
 * OnStart applies them once the icon exists. SetCDTime starts a cooldown against Clock.Real,
 * CDTimer redraws it until the deadline has passed, and StopCounting clears it. updateState uses
 * the same mask and label to show a locked skill. The icon's tint follows from canUse, isGray and
 * isAttacking together.
 */
using System.Globalization;
using System.Numerics;
using Lanternway.Client.Fight;
using Lanternway.Client.UI;
using Lanternway.Engine;

namespace Lanternway.Client.Hud;

/// <summary>The button of a skill. It acts when the finger goes down, and shows how long the skill still cools down, or which level opens
/// it. Whoever places it says which skill it shows, and when a cooldown begins.</summary>
public sealed class SkillItem : NewBieButton
{
    const int OpensAt = 201157, Level = 201025;
    const int LargeFont = 40, SmallFont = 20;

    /// <summary>These can be pressed while they are locked.</summary>
    static readonly int[] AlwaysPressed = [3108, 3118];

    public int index, skillID = -1;
    public string? skillSp;

    /// <summary>The icon's side; 0 for its own.</summary>
    public int skillSize;
    public Action<Node>? onClick;

    UIAtlasSimpleBg? skill;
    Sprite? grayMask;
    Label? lblTimer;
    /// <summary>
    /// _shown is the number last written to the label, -1 for none; it spares setting the same text
    /// at each tick.
    /// </summary>
    int _depth = 1, _shown = -1;
    bool isGray, isAttacking;
    /// <summary>
    /// What was left of the cooldown when it was started, which is the whole circle of the mask.
    /// </summary>
    float cdTime;
    /// <summary>
    /// When the cooldown ends, by Clock.Real; 0 while none runs, which updateState relies on.
    /// </summary>
    double deadline;

    public override int width => skill?.width ?? 0;
    public override int height => skill?.height ?? 0;

    /// <summary>A finger is on it.</summary>
    public bool isHeld { get; private set; }

    /// <summary>No cooldown runs.</summary>
    public bool canUse { get; set; }

    internal SkillVO? Record => SkillDataCenter.instance.getSkillData(skillID);

    protected override void OnStart()
    {
        UICreate.createUISprite(Node, "base_bg_small").Depth = depth;
        skill = UICreate.createUIAtlasSimpleBg(Node);
        if (skillSize != 0) skill.setSize(skillSize, skillSize);
        skill.isClickSound = false;
        skill.addClickFuntion(_ => onClick?.Invoke(Node), 1);
        EventListener.Get(skill.Node).Pressed += (_, isPressed) => isHeld = isPressed;
        // The guide presses the button itself, not its icon.
        EventListener.Get(Node).Pressed = (_, isPressed) =>
        {
            // Such a press goes past the icon's collider, which updateState disables for a locked
            // skill, so the lock is checked here. Only the finger going down counts, not its
            // release.
            if (isPressed && Record is { isOpen: true }) onClick?.Invoke(Node);
        };
        // Runs the setter again, because a depth given before the icon existed has not reached it.
        depth = depth;
        if (skillID > 0) SetSkillID(skillID, skillSp);
        grayMask = UICreate.createUISprite(Node, "black_circle");
        (grayMask.Kind, grayMask.FillDirection, grayMask.Depth) = (SpriteKind.Filled, FillDirection.Radial, depth + 3);
        grayMask.SetSize(width, height);
        grayMask.Node.Active = false;
        lblTimer = UICreate.createLabel(grayMask.Node, "", fontSize: LargeFont);
        (lblTimer.Pivot, lblTimer.Depth) = (Pivot.Center, depth + 4);
        lblTimer.Node.LocalPosition = Vector3.Zero;
        UICreate.addlabelOutline(lblTimer, FontConfig.getColor("#091929"));
        // Comes last, as it returns at once unless icon, mask and label are all there.
        updateState();
    }

    /// <summary>Shows a skill; none below 1.</summary>
    public void SetSkillID(int skillID, string? spName)
    {
        (this.skillID, skillSp) = (skillID, spName);
        // Before OnStart it is enough to have stored the values.
        if (skill == null) return;
        if (skillID < 1)
        {
            if (!canUse) StopCounting();
            isGray = false;
            skill.Color = Vector4.One;
            skill.Unload();
            return;
        }
        canUse = true;
        skill.Node.Active = true;
        skill.setUIAtlas(skill.Atlas ?? MyUISettings.atlas3, spName ?? "");
        if (skillSize != 0) skill.setSize(skillSize, skillSize);
        skill.Node.Name = spName ?? "";
    }

    /// <summary>Shows whether the role may use it yet.</summary>
    public void updateState()
    {
        if (skill == null || grayMask == null || lblTimer == null) return;
        if (Record is not { } record)
        {
            grayMask.Node.Active = false;
            return;
        }
        var isAlways = AlwaysPressed.Contains(skillID);
        // The skills in AlwaysPressed keep their collider as it is; for the others it follows the
        // lock.
        if (!isAlways && skill.Node.Get<BoxCollider>() is { } box) box.Enabled = record.isOpen;
        // The mask serves two purposes, so an open skill keeps it as long as a cooldown runs.
        grayMask.Node.Active = !record.isOpen || deadline > Clock.Real;
        lblTimer.FontSize = record.isOpen ? LargeFont : SmallFont;
        // The label and the fill of an open skill belong to the cooldown and must not be
        // overwritten.
        if (record.isOpen) return;
        grayMask.FillAmount = 1;
        lblTimer.Text = LanUtil.getValue(isAlways ? OpensAt : Level).Replace("{0}", record.need_lvl.ToString(CultureInfo.InvariantCulture));
    }

    // ---- cooling down

    /// <summary>The skill has been used.</summary>
    public void SetCDTime()
    {
        if (skill == null || Record is not { } record) return;
        IsAttacking = canUse = false;
        // Time already gone since the use is taken off: with a cooldown of 8 seconds, a call half
        // a second after the use leaves 7.5.
        cdTime = record.cool - (float)(Clock.Real - record.lastUseTime);
        if (cdTime <= 0) return;
        deadline = Clock.Real + cdTime;
        FrameTimerManager.getInstance().add(nameof(CDTimer), 1, 0, CDTimer);
        Show((int)cdTime);
        grayMask!.Node.Active = true;
        grayMask.FillAmount = 1;
    }

    void CDTimer()
    {
        var left = (float)(deadline - Clock.Real);
        if (left >= 0)
        {
            Show((int)MathF.Ceiling(left));
            // With 3 seconds left of 7.5 the mask covers 0.4 of the circle. The number is rounded
            // up, so the last fraction of a second still reads 1.
            grayMask!.FillAmount = left / cdTime;
            return;
        }
        canUse = true;
        StopCounting();
        // The setters of Gray and IsAttacking put no grey on the icon while canUse is false; what
        // they held back is made up for here.
        if (isGray || isAttacking) skill!.Color = FontConfig.Gray;
    }

    void Show(int seconds)
    {
        if (seconds == _shown) return;
        _shown = seconds;
        lblTimer!.Text = StringCache.getInstance().getNumStr(seconds);
    }

    void StopCounting()
    {
        FrameTimerManager.getInstance().remove(CDTimer);
        (_shown, deadline) = (-1, 0);
        if (grayMask.Exists()) grayMask.Node.Active = false;
    }

    // ---- looks

    public bool Gray
    {
        get => isGray;
        set
        {
            if (value == isGray) return;
            isGray = value;
            // During a cooldown only the flag changes, and CDTimer applies the tint at the end.
            if (canUse && skill != null) skill.Color = value ? FontConfig.Gray : Vector4.One;
        }
    }

    /// <summary>The skill is being used.</summary>
    public bool IsAttacking
    {
        get => isAttacking;
        set
        {
            // A grey button ignores the change, so that the end of an attack can't take its grey
            // away.
            if (value == isAttacking || isGray) return;
            isAttacking = value;
            if (skill == null) return;
            if (!value) skill.Color = Vector4.One;
            else if (canUse) skill.Color = FontConfig.Gray;
        }
    }

    public int depth
    {
        get => _depth;
        set
        {
            _depth = value;
            // The icon lies one above the background, which OnStart puts at the depth itself; mask
            // and label follow at 3 and 4 above.
            if (skill != null) skill.Depth = value + 1;
        }
    }

    /// <summary>Nobody knows yet what it will be.</summary>
    public void showLock()
    {
        if (skill == null) return;
        skill.setUIAtlas(MyUISettings.atlas3, "jn_suo");
        skill.clearClickFunction();
    }

    public override void dispose()
    {
        // The timer would otherwise go on calling a button that is gone. With skill set to null,
        // later calls of SetSkillID, updateState and SetCDTime return early.
        FrameTimerManager.getInstance().remove(CDTimer);
        if (skill.Exists()) skill.Clean();
        skill = null;
    }
}
