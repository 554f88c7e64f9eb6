/*
 * Keeps names, sizes and texts until there is a node; OnStart then places the button and loads its
 * picture, from an atlas at hand or through _bundle, and createImage builds the sprite, the press
 * area and the listener. Presses take two ways: OnPress changes the picture, while the listener
 * leads to onClickCallBack, onPress and Hold. Hold lets JudgeTime count frames, which hands over
 * to ContinueClick for the repeated clicks. The fields isEnable, currentBtnState and isClick
 * decide which presses count and what is shown. Both countdowns share the time and the caption.
 */
using System.Numerics;
using Lanternway.Client.Sound;
using Lanternway.Engine;

namespace Lanternway.Client.UI;

/// <summary>A button that is a picture, with one more for the time it is pressed and one for when it can't be. It may carry a
/// caption, a number, a mark and a countdown, flip with each click, or go on clicking while it is held.</summary>
public sealed class CustomInlayButton : ActivityIcon
{
    public const string CLICK_MASK = "click_Mask", NORMAL = "normal", CLICK = "click", DISABLE = "disable";

    /// <summary>The sprites come from the common atlases.</summary>
    internal const string Common = "MyUISettings";

    /// <summary>Steps that the finger must be down before clicks repeat, and from one of them to the next.</summary>
    const int HoldSteps = 14, RepeatSteps = 10;

    const int KeepTime = 5;

    static readonly Vector4 CaptionColor = FontConfig.getColor("#ff9b00");

    readonly HeldResource _bundle;
    int _width = 1, _height = 1;

    /// <summary>
    /// The sprite name that LoadPicture gives to Load comes back here beside the atlas.
    /// </summary>
    public CustomInlayButton() => _bundle = new("cib", (result, sprite) => createImage((string)sprite!, result.uiatlas));

    public float px, py, pz;
    public int fontSize = 20, depth;
    public string normalUrl = "", clickUrl = "", disableUrl = "", initText = "", labelStr = "";

    /// <summary>The state that a new picture is shown in; any name but <see cref="NORMAL"/> and <see cref="CLICK"/> stands for disabled.</summary>
    public string initState = NORMAL;

    public string? atlasName;
    public Atlas? atlas;
    public Sprite? uiSprite;
    public Label? textlabel;
    public Action<Node>? onClick;
    public Action<Node, bool>? onPress;

    /// <summary>For the scripts.</summary>
    public object? data;
    public bool isPlay, isPlayed;
    public Node? effectObject;
    public Animator? animator;

    // Null until there is one.
    public Sprite? tipsSprite;
    public EventListener? listener;

    /// <summary>Each click flips between the two pictures; whether the second is shown.</summary>
    public bool isChangeState, isClick;
    public bool needBold = true;

    /// <summary>Clicks and presses are accepted.</summary>
    public bool isEnable = true;

    /// <summary>The picture for a press lies over the usual one.</summary>
    public bool hasMask;

    /// <summary>Where it can be pressed; 0 for the size of the button.</summary>
    public int boxW { get => field == 0 ? _width : field; set; }
    public int boxH { get => field == 0 ? _height : field; set; }
    public BoxCollider? boxCollider;

    /// <summary>Steps that the finger has been down.</summary>
    public int continueTime;
    public LabelEffect labelEffect = LabelEffect.Outline;

    /// <summary>Seconds left of the countdown.</summary>
    public int time;
    public float alpha = 1;

    /// <summary>The picture shown: <see cref="NORMAL"/>, <see cref="CLICK"/> or <see cref="DISABLE"/>.</summary>
    public string? currentBtnState { get; private set; }
    public bool isHasTips => tipsSprite.Exists();

    public override int width { get => _width; set => _width = value; }
    public override int height { get => _height; set => _height = value; }

    /// <summary>Goes on clicking for as long as the finger is down.</summary>
    public bool isCanContinueClick
    {
        get;
        set
        {
            field = value;
            // Ends a repeat that is running. Switching it on matters from the next press, as Hold
            // looks at it only then.
            if (!value) StopContinueClick();
        }
    }

    // ---- pictures

    public void setSpriteName(string? normalPath, string? clickPath, string? disablePath, string? atlasNa)
    {
        (normalUrl, clickUrl, disableUrl, atlasName) = (normalPath ?? "", clickPath ?? "", disablePath ?? "", atlasNa);
        // The common atlases are searched for the one with the normal sprite; if none has it, the
        // atlas set before stays.
        if (atlasNa == Common) atlas = MyUISettings.Holding(normalUrl) ?? atlas;
        // Without a node the names are only kept, and OnStart loads the picture.
        if (Node.Exists()) LoadPicture();
    }

    void LoadPicture()
    {
        // An atlas at hand is used at once; otherwise the named one is requested, and createImage
        // runs from the callback of _bundle.
        if (atlas != null) createImage(normalUrl, atlas);
        else if (!string.IsNullOrEmpty(atlasName) && atlasName != Common)
            _bundle.Load(LoadFileType.ATLAS, UrlManager.ModelPath(atlasName, "uiatlas"), normalUrl, keepTime: KeepTime);
    }

    void createImage(string spriteName, Atlas? from)
    {
        // Without a sprite name or an atlas nothing is built, the press area and the listener
        // included, so the button doesn't react to clicks yet.
        if (string.IsNullOrWhiteSpace(spriteName) || from == null) return;
        if (!uiSprite.Exists()) uiSprite = Node.Add<Sprite>();
        atlas = from;
        (uiSprite.Atlas, uiSprite.SpriteName, uiSprite.Kind, uiSprite.Alpha) = (from, spriteName, SpriteKind.Sliced, alpha);
        setDepth(depth);
        uiSprite.MakePixelPerfect();
        // 1 by 1 is the starting size and means that none was given, so the picture's own size is
        // taken; a button set to 120 by 40 keeps that.
        if ((_width, _height) == (1, 1)) (_width, _height) = (uiSprite.Width, uiSprite.Height);
        setSize(_width, _height);
        // Follows setSize because boxW and boxH fall back to the width and height just settled.
        changeSize();
        Listen();
        // A picture that comes late or replaces another takes up the state asked for before;
        // isClick keeps a flipped button flipped.
        if (initState is not (NORMAL or CLICK)) showDisableState();
        else if (initState == CLICK || isClick) showClickState();
        else showNormalState();
        // One that only looks disabled from the beginning is there to say why when it is clicked.
        if (isEnable) boxCollider!.Enabled = true;
    }

    void Listen()
    {
        listener = EventListener.Get(Node);
        listener.Clicked = onClickCallBack;
        // Copied here, so a handler set later is heard after the next picture, whereas onClick is
        // read at each click. The plain assignment also drops the Hold of an earlier call, so that
        // holding isn't counted twice.
        listener.Pressed = onPress;
        listener.Pressed += Hold;
    }

    public void showNormalState()
    {
        // Stored even when there is no sprite yet, so that createImage starts from it.
        initState = NORMAL;
        Show(normalUrl, NORMAL);
    }

    /// <summary>A mask lies over the picture that is there.</summary>
    public void showClickState()
    {
        if (!hasMask) Show(clickUrl, CLICK);
    }

    void Show(string sprite, string state)
    {
        // A state without a picture changes nothing: with an empty clickUrl, a press on a normal
        // button leaves its look and currentBtnState at NORMAL.
        if (!uiSprite.Exists() || sprite.Length == 0) return;
        (uiSprite.Color, uiSprite.SpriteName) = (new(1, 1, 1, alpha), sprite);
        // The disabled state switches the collider off, so leaving it has to switch it on again.
        if (boxCollider.Exists()) boxCollider.Enabled = true;
        currentBtnState = state;
    }

    public void showDisableState()
    {
        if (uiSprite.Exists())
        {
            // Without a picture for this state the present one is tinted grey and keeps its alpha;
            // Show takes the tint away again.
            if (disableUrl.Length > 0) uiSprite.SpriteName = disableUrl;
            else uiSprite.Color = FontConfig.Gray with { W = alpha };
        }
        if (boxCollider.Exists()) boxCollider.Enabled = false;
        currentBtnState = initState = DISABLE;
    }

    public void setEnable(bool e)
    {
        isEnable = e;
        if (e) showNormalState();
        else showDisableState();
    }

    /// <summary>The flipped state.</summary>
    public bool Selected
    {
        get => isClick;
        set
        {
            isClick = value;
            if (value) showClickState();
            else showNormalState();
        }
    }

    // ---- place and size

    public void setLocation(float x, float y, float z = 0)
    {
        (px, py, pz) = (x, y, z);
        // Before there is a node the place is only kept, and OnStart applies it.
        if (Node.Exists()) Node.LocalPosition = new(x, y, z);
    }

    public void setSize(int w, int h)
    {
        (_width, _height) = (w, h);
        if (uiSprite.Exists()) uiSprite.SetSize(w, h);
        PlaceTips();
    }

    /// <summary>Where it can be pressed.</summary>
    public void SetBoxSize(Vector3 s)
    {
        (boxW, boxH) = ((int)s.X, (int)s.Y);
        changeSize();
    }

    void changeSize()
    {
        boxCollider = Hits.Set(Node, 0, 0, boxW, boxH);
        boxCollider.Enabled = true;
    }

    public void setScale(Vector3 s)
    {
        if (uiSprite.Exists()) uiSprite.Node.LocalScale = s;
    }

    public void setSpriteZ(float z)
    {
        if (uiSprite.Exists()) uiSprite.Node.LocalPosition = new(0, 0, z);
    }

    /// <summary>
    /// The number's circle lies one above the picture, number and caption two: at depth 5 they are
    /// at 5, 6 and 7.
    /// </summary>
    public void setDepth(int d)
    {
        depth = d;
        if (uiSprite.Exists()) uiSprite.Depth = d;
        if (bg.Exists()) bg.Depth = d + 1;
        if (numLabel.Exists()) numLabel.Depth = d + 2;
        if (textlabel.Exists()) textlabel.Depth = d + 2;
    }

    public Sprite? GetUISprite() => uiSprite;

    public void SetAlpha(float a)
    {
        alpha = a;
        if (uiSprite.Exists()) uiSprite.Alpha = a;
    }

    public void ShowTips(bool show)
    {
        if (!show)
        {
            if (tipsSprite.Exists()) tipsSprite.Node.Destroy();
            tipsSprite = null;
            return;
        }
        if (tipsSprite.Exists()) return;
        tipsSprite = UICreate.createUISprite(Node, "tipsIcon");
        (tipsSprite.Node.Name, tipsSprite.Depth) = ("tipsSprite", depth + 2);
        tipsSprite.SetSize(15, 15);
        PlaceTips();
    }

    void PlaceTips()
    {
        // Ten units in from the upper right corner: a button of 100 by 60 has its mark at (40,
        // 20). Called from setSize, too, so that the mark follows the corner.
        if (tipsSprite.Exists()) tipsSprite.Node.LocalPosition = new(width / 2 - 10, height / 2 - 10, 0);
    }

    /// <summary>The button has no effect of its own.</summary>
    public void setEffectVisible(bool isVisible) { }
    public void replayPlayeffect() { }

    // ---- caption

    Label Caption
    {
        // Made at first use, so a button without a caption has no label; setDepth and
        // setTextEffect ask for textlabel instead, in order not to make one.
        get
        {
            if (textlabel.Exists()) return textlabel;
            textlabel = UICreate.createLabel(Node, "", fontSize: fontSize);
            (textlabel.Pivot, textlabel.Color, textlabel.Depth) = (Pivot.Center, CaptionColor, depth + 2);
            (textlabel.Effect, textlabel.EffectDistance) = (labelEffect, FontConfig.stroke_1);
            (textlabel.Node.Name, textlabel.Node.LocalPosition) = ("textlabel", Vector3.Zero);
            return textlabel;
        }
    }

    public void setText(string? str, bool needBold)
    {
        initText = str ?? "";
        Caption.Text = needBold ? $"[b]{initText}[-]" : initText;
    }

    public void setTextlabelPosition(Vector3 p) => Caption.Node.LocalPosition = p;

    public void setTextlabelColor(Vector4 c)
    {
        Caption.Color = c;
        // Only exact white with full alpha changes the effect; other colours leave it as it
        // stands.
        if (c == Vector4.One) Caption.Effect = LabelEffect.Shadow;
    }

    public void setTextEffect(LabelEffect e)
    {
        if (textlabel.Exists()) textlabel.Effect = e;
    }

    // ---- countdown

    public void setCountDown(int sec) => CountFrom(sec, "", CountDown);

    public void setCountDownWithLabel(string label, int sec)
    {
        stopCountDown();
        CountFrom(sec, label, CountDownWithLabel);
    }

    void CountFrom(int seconds, string label, Action step)
    {
        (time, labelStr) = (seconds, label);
        // Nothing is started below 1, but the time is already stored: a countdown still running
        // finds it at its next call, stops and clears the caption.
        if (seconds < 1) return;
        // Both countdowns take from the same time, so with two running each second would count
        // twice.
        StopCall(step == CountDown ? CountDownWithLabel : CountDown);
        ShowTime(step);
        // A step that is already being called keeps its beat and goes on from the new time.
        if (!IsCalling(step)) CallEvery(step, 1, 1);
    }

    /// <summary>
    /// Delegates to the same method of the same button are equal, so the step itself tells which
    /// format is wanted.
    /// </summary>
    void ShowTime(Action step) => setText(step == CountDown
        ? TimeTransform.getInstance().transSeconds6(time, true)
        : labelStr + TimeTransform.getInstance().transSeconds5(time), needBold);

    void CountDown() => Tick(CountDown);
    void CountDownWithLabel() => Tick(CountDownWithLabel);

    void Tick(Action step)
    {
        // Zero is still shown for one step. From 3 the caption reads 3 at once, then 2, 1 and 0,
        // and the fourth call clears it.
        if (time < 1)
        {
            stopCountDown();
            return;
        }
        time--;
        ShowTime(step);
    }

    /// <summary>
    /// Empties the caption whatever it held, since the countdown and setText write to the same
    /// label.
    /// </summary>
    public void stopCountDown()
    {
        StopCall(CountDown);
        StopCall(CountDownWithLabel);
        setText("", needBold);
    }

    // ---- clicks

    /// <summary>Hears of every press of the node.</summary>
    public void OnPress(bool isPressed)
    {
        if (!Enabled || !isEnable || currentBtnState == DISABLE) return;
        // A flipped button keeps its second picture when the finger goes up; the others return to
        // the normal one.
        if (isPressed) showClickState();
        else if (!isChangeState || !isClick) showNormalState();
    }

    void onClickCallBack(Node node)
    {
        // The state shown isn't asked here, so a button that starts out looking disabled still
        // reports its clicks while isEnable is set.
        if (!Enabled || !isEnable) return;
        // Flips before onClick is called, so the handler already reads the new state.
        if (isChangeState) Selected = !isClick;
        AudioUtil.biaoqianClickBtnSound();
        if (onClick == null) return;
        onClick(node);
        AppFacade.getInstance().SendNotification(NotiConst.GUIDE_CLICK, node);
    }

    void Hold(Node node, bool isPressed)
    {
        if (isPressed && isCanContinueClick) FrameTimerManager.getInstance().add("JudgeTime", 1, 0, JudgeTime);
        else StopContinueClick();
    }

    void JudgeTime()
    {
        // The first 14 calls only count; the 15th starts the repeating.
        if (++continueTime <= HoldSteps) return;
        // Has to come before the add, because it removes both timers and would take the new one
        // away again.
        StopContinueClick();
        FrameTimerManager.getInstance().add("ContinueClick", RepeatSteps, 0, ContinueClick);
    }

    void ContinueClick()
    {
        // A repeat calls onClick alone, without the flip, the sound and the guide's notification
        // that a real click brings. It ends by itself once the button is no longer live or
        // enabled.
        if (IsLive && isEnable) onClick?.Invoke(Node);
        else StopContinueClick();
    }

    public void StopContinueClick()
    {
        FrameTimerManager.getInstance().remove(JudgeTime);
        FrameTimerManager.getInstance().remove(ContinueClick);
        continueTime = 0;
    }

    // ---- life

    protected override void OnStart()
    {
        Node.LocalScale = Vector3.One;
        Node.GetOrAdd<PressScale>();
        Node.LocalPosition = new(px, py, pz);
        // Must be known before LoadPicture, which may show the click state at once. A mask is
        // recognised by its sprite's name, and a true set by the owner stays.
        hasMask |= clickUrl.Contains(CLICK_MASK, StringComparison.Ordinal);
        LoadPicture();
        // A text may have been filled in before the start; an empty one makes no label.
        if (initText.Length > 0) setText(initText, needBold);
    }

    public override void dispose()
    {
        // The timers belong to FrameTimerManager and not to the node, so they are taken off by
        // hand.
        StopContinueClick();
        _bundle.Release();
        (onClick, onPress, atlas) = (null, null, null);
        if (listener.Exists()) listener.Destroy();
        clean();
        // Last, because the listener and the number sit on this node and are removed first.
        Node.Destroy();
    }
}
