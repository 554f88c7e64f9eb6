/*
 * Sets out each style twice, live on the left and disabled on the right, with two wide buttons and
 * a row of plain sprites below. The handlers write a name into _pressed, and Try reads that list
 * to learn what acted and how often. The live buttons carry their style as node name, the sprites
 * their own names, and Try finds them in the scene by these.
 */
using System.Collections;
using Lanternway.Engine;

namespace Lanternway.Client.Gallery;

/// <summary>Every style of button: at rest, held and disabled.</summary>
sealed class ButtonsPage : GalleryPage
{
    static readonly string[] Styles =
    [
        "Button", "Button1", "Button_yellow", "Button_red", "Button_1", "Button_orange", "Button_blue", "Button_zhu_renwu", "Button_bourse_yellow",
        "Button_bourse_blue", "ButtonEquip", "Button_login",
    ];

    readonly List<string> _pressed = [];

    public override string Name => "Buttons";
    public override string Group => "Widgets";

    public override void Build()
    {
        _pressed.Clear();
        var board = WidgetStage.Board(WidgetStage.Open(), "按 鈕", 1180, 640);
        for (var i = 0; i < Styles.Length; i++)
        {
            // Four pairs to a row, 280 apart, and rows 120 apart. Style 5 is the second pair of
            // the second row, centred on -140, 85, with its buttons 66 to either side.
            var (x, y) = (-420 + i % 4 * 280, 205 - i / 4 * 120);
            Add(board, Styles[i], "確定", x - 66, y).Node.Name = Styles[i];
            var gray = Add(board, Styles[i], "確定", x + 66, y);
            gray.enable = false;
            WidgetStage.Caption(board, Styles[i], x, y - 50);
        }
        Add(board, "Button", "前往蘆葦澤尋找走失的漁夫", -425, -180, 176).Node.Name = "long";
        Add(board, "Button_red", "放棄任務", -225, -180, 176);
        WidgetStage.Caption(board, "長文字", -425, -232);

        var x2 = -90;
        foreach (var (sprite, name) in new[] { ("closeBtn", "close"), ("closeBtn2", "close2"), ("slan_+", "plus"), ("slan_-", "minus"), ("slan_max", "max"),
            ("lamp1", "lantern") })
        {
            var simple = UICreate.createSimpleButton(board, sprite, x2, -180);
            // Each handler keeps the name of its own round, since a foreach variable is new each
            // time.
            simple.addClickFuntion(_ => _pressed.Add(name));
            simple.Node.Name = name;
            var gray = UICreate.createSimpleButton(board, sprite, x2, -250);
            gray.setGray(true);
            x2 += 100;
        }
    }

    Button Add(Node board, string style, string caption, int x, int y, int width = 124)
    {
        // Anything wider than the default 124 also gets the larger size: 176 gives a height of 67
        // and a font of 30, while 124 gives 56 and 24.
        var button = UICreate.createButton(board, caption, x, y, width, width > 124 ? 67 : 56, width > 124 ? 30 : 24);
        button.styleName = style;
        if (style == "ButtonEquip") button.labelColor = FontConfig.getColor("#f4e6c6");
        // Reports the style and not the node's name, so a press on the node "long" is written down
        // as "Button".
        button.onClick = _ => _pressed.Add(style);
        return button;
    }

    public override IEnumerator Try(Hand hand)
    {
        var red = Scenes.Find("Button_red")!;
        var at = Hand.PlaceOf(red);
        Robot.Move(at);
        yield return null;
        // Press and release are sent apart, because the check and the picture between them need
        // the button while it is held.
        Robot.Press(at);
        yield return 0.1f;
        // The name must be there before the release, and the node must be larger than its normal
        // scale of 1.
        hand.Check(string.Join(' ', _pressed) == "Button_red" && red.LocalScale.X > 1, "a button acts as the finger goes down");
        yield return hand.Picture("held");
        Robot.Release(at);
        yield return 0.1f;
        // The count still has to be one: a second entry would mean that the release acts, too.
        hand.Check(red.LocalScale.X == 1 && _pressed.Count == 1, "and is let go quietly");
        red.Get<Button>()!.enable = false;
        // Pressing the same button again shows the effect of enable alone, as it has just worked.
        yield return hand.Click(red);
        hand.Check(_pressed.Count == 1, "a disabled one is dead");
        yield return hand.Click(Scenes.Find("plus")!);
        hand.Check(_pressed[^1] == "plus", "a plain sprite can be a button");
    }
}
