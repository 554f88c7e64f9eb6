/*
 * Leads through three buttons with a guide that lets only one be pressed at a time. Build opens
 * the first step, and each step's overCall goes through Next to open the following one. The counts
 * in _pressed tell Try which taps got through the dark.
 */
using System.Collections;
using Lanternway.Engine;

namespace Lanternway.Client.Gallery;

/// <summary>The guide's dark screen: one button stays light, and only that one can be pressed.</summary>
sealed class GuidePage : GalleryPage
{
    public override string Name => "Guide";
    public override string Group => "Interface";

    readonly Button[] _buttons = new Button[3];
    readonly int[] _pressed = new int[3];

    public override void Build()
    {
        var anchor = WidgetStage.Open("loading/loading3.jpg");
        anchor.GetOrAdd<Panel>();
        foreach (var (i, (caption, x, y)) in new[] { ("點燈", 420, 250), ("行囊", -420, -40), ("人物", 0, -280) }.Index())
        {
            _buttons[i] = UICreate.createButton(anchor, caption, x, y);
            // i is a new variable in each round of the loop, so each button raises its own count.
            _buttons[i].onClick = _ => _pressed[i]++;
        }
        Show(0, round: false);
    }

    /// <summary>A little later: the buttons have to be there.</summary>
    void Show(int button, bool round) => NewBieWindow.getInstance().show(new()
    {
        shapeType = round ? 0 : 1, w = round ? 150 : 0, h = round ? 150 : 0, descIndex = 1, des = round ? "圓的也行。" : "點這裡，燈就亮了。",
        overCall = () => Next(button),
    }, 0.3f, _buttons[button].Node);

    void Next(int button)
    {
        // Only the middle step is round: Next(0) shows button 1 round, Next(1) shows button 2 with
        // the other shape, and Next(2) opens nothing, which ends the guide.
        if (button < 2) Show(button + 1, round: button == 0);
    }

    public override IEnumerator Try(Hand hand)
    {
        yield return 1f;
        yield return hand.Picture("right");
        yield return hand.Click(_buttons[1].Node);
        hand.Check(_pressed[1] == 0, "the dark takes all other taps");
        yield return hand.Click(_buttons[0].Node);
        hand.Check(_pressed[0] == 1, "the tap reaches the button once");
        yield return 0.6f;
        yield return hand.Picture("round");
        yield return 6f;
        yield return hand.Click(_buttons[2].Node);
        yield return 6f;
        // Two waits of 6 have passed with a tap on the dark between them. That tap has to start
        // the waiting anew; only after a stretch without taps is button 1 pressed by itself,
        // within 11 more.
        hand.Check(_pressed[1] == 0, "whoever taps elsewhere isn't waiting");
        yield return hand.Until(() => _pressed[1] == 1, "whoever waits is spared the tap", 11);
        yield return 0.6f;
        yield return hand.Picture("below");
        yield return hand.Click(_buttons[2].Node);
        hand.Check(_pressed[2] == 1 && !NewBieWindow.isShow, "the last tap ends the guide");
    }
}
