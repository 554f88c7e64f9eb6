using System.Numerics;
using Lanternway.Client.UI;
using Lanternway.Client.World;
using Lanternway.Engine;

namespace Lanternway.Client.Hud;

/// <summary>Darkens the screen but for one control, which a finger points at, and hands the tap on to it. Whoever waits too long is
/// spared the tap.</summary>
public sealed class NewBieWindow : Component
{
    public const float SHAPE_CIRLE = 0, SHAPE_RECT = 1;

    const int uiPanelDepth = 5000, Queue = 5500;
    const float AutoTime = 10;

    /// <summary>Seconds after which a tap has become more than that.</summary>
    const float Hold = 0.3f;

    /// <summary>Seconds in which somebody who was about to tap, too, finds out that it is done.</summary>
    const float Surprise = 0.8f;

    /// <summary>What stays light around a control.</summary>
    const int Margin = 10;

    /// <summary>How much wider than the hole its border is, and how far beside it somebody speaks.</summary>
    const int Rim = 15, Beside = 320;

    /// <summary>The bubble with whoever speaks, as far as it reaches to the left and to the right.</summary>
    const int BubbleLeft = 200, BubbleRight = 300, BubbleHeight = 110;

    readonly NewBieBehaviour _hand = new();
    Sprite? transparentBg, borderBg;
    BoxCollider? panelCollider, recColider;
    UIEffect? fingerEffects;
    Node? cubParent, cub, targetGo;
    ArrowGuide? arrowGuide;
    NewBieVo? data, nextVO;

    sealed class State
    {
        public NewBieWindow? Window;
    }

    public static NewBieWindow? instance => Lifetime.Stay.Own<State>().Window.OrNone();

    /// <summary>A step is shown, or will be in a moment.</summary>
    public static bool isShow => instance is { } window && (window.data ?? window.nextVO) != null;

    public static NewBieWindow getInstance()
    {
        if (instance is { } window) return window;
        var node = new Node(nameof(NewBieWindow), ContainerUtil.getConainer("Anchor")) { LocalPosition = new(0, 0, -450) };
        return Lifetime.Stay.Own<State>().Window = node.Add<NewBieWindow>();
    }

    // ---- building

    protected override void OnCreated()
    {
        var panel = Node.Add<Panel>();
        (panel.Depth, panel.QueueMode, panel.StartQueue) = (uiPanelDepth, PanelQueue.StartAt, Queue);
        transparentBg = UICreate.createUISprite(Node, "black_bg", 0, 0);
        transparentBg.Node.Name = nameof(transparentBg);
        panelCollider = Node.Add<BoxCollider>();
        // Whoever taps beside the hole isn't waiting: the control would seem to hear that tap.
        EventListener.Get(Node).Clicked = _ => Wait();
        cubParent = new(nameof(cubParent), Node);
        recColider = cubParent.Add<BoxCollider>();
        var listener = EventListener.Get(cubParent);
        listener.Clicked = _ => OnAllClick();
        listener.Pressed = (_, isPressed) =>
        {
            StopCall(HandOver);
            if (isPressed) CallLater(HandOver, Hold);
        };
        borderBg = UICreate.createUISprite(Node, "selected", 0, 0);
        arrowGuide = new Node("bubble", Node) { Active = false }.Add<ArrowGuide>();
        fingerEffects = UICreate.createEffect(Node, UrlManager.ModelPath("gui_yindaodianji", "effects/uiEffect/mainUI"));
        fingerEffects.SetRenderQueue(transparentBg, 1, UIEffect.NormalSort);
    }

    // ---- a step

    /// <param name="delayTime">Seconds until it is shown.</param>
    /// <param name="targetG">The control that it is about; null for whatever lies there.</param>
    public void show(NewBieVo vo, float delayTime, Node? targetG)
    {
        StopCalls();
        (nextVO, targetGo) = (vo, targetG);
        Node.Active = delayTime <= 0;
        if (delayTime > 0) CallLater(showDelay, delayTime);
        else showDelay();
    }

    void showDelay()
    {
        (data, nextVO) = (nextVO, null);
        if (data == null) return;
        Node.Active = true;
        LayOut(data);
        Wait();
    }

    void Wait()
    {
        StopCall(TapAlone);
        CallLater(TapAlone, AutoTime);
    }

    void LayOut(NewBieVo step)
    {
        if (targetGo.Exists())
        {
            // The control's place may be its corner.
            var (min, max) = WidgetBounds.Of(targetGo, Node);
            (step.x, step.y) = (step.x + (int)(min.X + max.X) / 2, step.y + (int)(min.Y + max.Y) / 2);
            if (step.w == 0) (step.w, step.h) = ((int)(max.X - min.X) + Margin, (int)(max.Y - min.Y) + Margin);
        }
        var place = new Vector3(step.x, step.y, -1);
        cubParent!.LocalPosition = place;
        borderBg!.Node.LocalPosition = place + new Vector3(0, 0, -3);
        borderBg.SetSize(step.w + Rim, step.h + Rim);
        borderBg.Enabled = step.shapeType == SHAPE_RECT;
        Cut(step);
        recColider!.Size = new(step.TapSize, 0);
        panelCollider!.Size = new(MapConfig.V_width, MapConfig.V_height, 0);
        recColider.Enabled = panelCollider.Enabled = true;
        transparentBg!.SetSize((int)MapConfig.V_width + 200, (int)MapConfig.V_height + 200);
        transparentBg.Alpha = step.transparentBgAlpha;
        fingerEffects!.setLocation(step.fingerX != 0 ? step.fingerX : step.x, step.fingerY != 0 ? step.fingerY : step.y, -100);
        Speak(step);
    }

    void Cut(NewBieVo step)
    {
        cub?.Destroy();
        cub = _hand.CreatePrimitive(step.shapeType == SHAPE_RECT ? 3 : 0);
        cub.SetParent(cubParent);
        cub.SetLocal(Vector3.Zero, Quaternion.Identity, new(step.Size, 1));
        cub.SetLayerBelow(Node.Layer);
        // Just before the darkness, which leaves it out.
        cub.Get<MeshRenderer>()!.Materials = [new("NewBieMaterial", Surface.Find("zk/NewBieMask")!) { RenderQueue = Queue - 1 }];
    }

    /// <summary>Towards the middle of the screen there is room for words.</summary>
    void Speak(NewBieVo step)
    {
        arrowGuide!.Node.Active = step.descIndex != 0;
        var isRight = step.x > 0;
        var (half, high) = (MapConfig.V_width / 2, MapConfig.V_height / 2 - BubbleHeight);
        var x = isRight ? step.x - Beside - step.w / 2 : step.x + Beside + step.w / 2;
        x = (int)Math.Clamp(x, -half + (isRight ? BubbleLeft : BubbleRight), half - (isRight ? BubbleRight : BubbleLeft));
        arrowGuide.setData(new Dictionary<string, object?>
        {
            ["x"] = x + 640, ["y"] = 360 - (int)Math.Clamp(step.y, -high, high), ["des"] = step.des, ["align"] = isRight ? "right" : "left",
        });
    }

    /// <summary>The control has gone, with its window perhaps: whatever lies there now isn't meant.</summary>
    protected override void OnFrame()
    {
        if (data == null || targetGo is not { } target || target.Exists() && target.ActiveInTree) return;
        hide();
        NewBieUtil.GuideOver();
    }

    // ---- the tap

    /// <summary>A tap that comes right after it was meant for the same, and would only undo it.</summary>
    void TapAlone()
    {
        var (place, size) = (cubParent!.LocalPosition, recColider!.Size);
        OnAllClick();
        var guard = new Node("guard", Node.Parent) { LocalPosition = Node.LocalPosition + place };
        guard.Add<BoxCollider>().Size = size;
        var panel = guard.Add<Panel>();
        // Below the next step.
        (panel.Depth, panel.QueueMode, panel.StartQueue) = (uiPanelDepth - 1, PanelQueue.StartAt, Queue);
        panel.CallLater(guard.Destroy, Surprise);
    }

    void OnAllClick()
    {
        var target = targetGo;
        Finish(() => _hand.clickHandler(target));
    }

    /// <summary>Who keeps a finger there holds the control itself.</summary>
    void HandOver() => Finish(UICamera.PressAgain);

    void Finish(Action press)
    {
        if (data is not { } step) return;
        if (step.isSendServer && NewBieUtil.curGuideFun is { } name) NewBieUtil.sendNewBie(name);
        hide(); // it would lie over what is pressed
        press();
        step.overCall?.Invoke();
    }

    public void hide()
    {
        StopCalls();
        (data, nextVO, targetGo) = (null, null, null);
        recColider!.Enabled = panelCollider!.Enabled = false;
        cub?.Destroy();
        cub = null;
        Node.Active = false;
    }

    /// <summary>What was to come would go on holding the scripts.</summary>
    protected override void OnDestroyed()
    {
        StopCalls();
        (data, nextVO, targetGo) = (null, null, null);
    }

    public static void destory() => instance?.Node.Destroy();
}
