/*
 * Shows four text fields with different rules: a limit of characters, hidden text, digits only,
 * and a line sent with Enter. Build makes them through its local Next, which moves down a row at
 * each call, and Field puts together the parts of one. Try is a single chain: text cut from the
 * name field is pasted into the chat, so its steps depend on their order and on the clipboard.
 */
using System.Collections;
using System.Numerics;
using Lanternway.Engine;

namespace Lanternway.Client.Gallery;

/// <summary>Fields to write in: a name, a secret, a number, a line for the chat.</summary>
sealed class WritingPage : GalleryPage
{
    public override string Name => "Text input";
    public override string Group => "Toolkit";

    public override void Build()
    {
        var stage = new Stage("登 記 名 冊", 640, 460, "loading/loading5.jpg");
        var y = stage.Top - 50f;
        InputField Next(string caption, string name, string placeholder)
        {
            stage.Text(caption, -260, y, 20, Stage.Gold, Pivot.Left);
            var field = Field(stage, -140, y, 390, name);
            field.Placeholder = placeholder;
            // Shared by the calls of Next, so their order is the order on the screen: 132, 64, -4
            // and -72.
            y -= 68;
            return field;
        }
        Next("姓名", "name", "六個字以內").CharacterLimit = 6;
        Next("密語", "secret", "不會顯示").Type = InputType.Password;
        var number = Next("燈數", "number", "只收數字");
        // Returning '\0' drops the character. Digits take one byte each, so the byte limit of 4
        // means four digits.
        number.Check = static (_, _, c) => char.IsAsciiDigit(c) ? c : '\0';
        number.ByteLimit = 4;
        var chat = Next("傳音", "chat", "按 Enter 送出");
        var said = stage.Text("", 0, -172, 22, null, Pivot.Center);
        said.Node.Name = "said";
        chat.Submitted += text =>
        {
            said.Text = $"[F0D18A]你說：[-]{text}";
            // Emptied after the text has been shown, ready for the next line.
            chat.Value = "";
        };
    }

    static InputField Field(Stage stage, float x, float y, int width, string name)
    {
        // The node marks the field's left end, so the ground and the collider are shifted by half
        // the width to lie over it.
        var node = new Node(name, stage.Window) { LocalPosition = new(x, y, 0) };
        var ground = stage.Sprite("chatInput", width / 2f, 0, 1, width, 46, node);
        ground.Node.Name = "ground";
        var label = stage.Text("", 16, 0, 20, null, Pivot.Left, node);
        (label.Overflow, label.Width, label.Height, label.IsMultiLine) = (LabelOverflow.ClampContent, width - 32, 24, false);
        node.Add(new BoxCollider { Center = new(width / 2f, 0, 1), Size = new(width, 46, 1) });
        var field = new InputField { Label = label, CaretColor = Stage.Gold };
        node.Add(field);
        return field;
    }

    public override IEnumerator Try(Hand hand)
    {
        InputField Find(string name) => Scenes.Find(name)!.Get<InputField>()!;
        // The node's place is the left edge, so the click goes 300 pixels to the right, into the
        // field and past the short texts.
        IEnumerator Enter(string name) => hand.Click(Hand.PlaceOf(Find(name).Node) + new Vector2(300, 0));
        yield return Enter("name");
        // Seven characters for a limit of six, so the last one, 娘, is left out.
        yield return hand.Type("燈河鎮的柳三娘");
        hand.Check(Find("name").Value == "燈河鎮的柳三", $"six characters: {Find("name").Value}");
        // Two steps to the left with Shift select 柳三, the last two characters, for the cut below.
        yield return hand.Press(Key.Left, KeyModifiers.Shift);
        yield return hand.Press(Key.Left, KeyModifiers.Shift);
        yield return hand.Picture("selection");
        yield return hand.Press(Key.X, KeyModifiers.Control);
        hand.Check(Find("name").Value == "燈河鎮的", "what is selected is cut out");
        yield return Enter("chat");
        yield return hand.Press(Key.V, KeyModifiers.Control);
        hand.Check(Find("chat").Value == "柳三", "and put in elsewhere");
        yield return hand.Press(Key.Enter);
        hand.Check(Find("chat").Value == "" && Scenes.Find("said")!.Get<Label>()!.Text.Contains("柳三", StringComparison.Ordinal), "Enter sends");
        yield return Enter("number");
        // The letters and 夜 are dropped, which leaves 108999, and the limit cuts that to 1089.
        yield return hand.Type("1a0b8夜999");
        hand.Check(Find("number").Value == "1089", "only digits, and four of them");
        yield return Enter("secret");
        yield return hand.Type("river");
        yield return hand.Picture("writing");
        // Reads the label and not Value, as the dots belong to what is shown: five for the five
        // letters of "river".
        var shown = Find("secret").Label.Text;
        hand.Check(shown == "●●●●●", "a secret isn't shown");
    }
}
