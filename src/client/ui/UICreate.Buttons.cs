/*
 * Makes pressable widgets under a parent node. The button and the check box get their text while
 * still on no node, and Put then adds them to a named one; the sprite button gets there through
 * Show, which picks the atlas.
 */
using Lanternway.Client.Script;
using Lanternway.Engine;

namespace Lanternway.Client.UI;

/// <summary>What can be pressed.</summary>
public static partial class UICreate
{
    public static Button createButton(Node? p, string label = "", float x = 0, float y = 0, int w = Sizes.Button,
        int h = Sizes.ButtonHeight, int fontSize = 30)
    {
        var button = new Button { fontSize = fontSize };
        button.setSize(w, h);
        button.setText(label);
        return Put(button, p, "button", x, y);
    }

    /// <param name="onClick">A function of the scripts; anything else is let pass.</param>
    public static SimpleButton createSimpleButton(Node? p, string spriteName, float x = 0, float y = 0, object? onClick = null, Atlas? atlas = null)
    {
        // When no atlas holds spriteName, Show names the node "black_bg", sets the alpha to 0.2
        // and leaves isErrorIcon true until its next call.
        var button = Show(new SimpleButton(), p, spriteName, x, y, atlas);
        if (onClick is LuaFunction function) button.addClickCallBack(null, function);
        return button;
    }

    public static CheckBox createCheckBox(Node? p, string lab = "checkbox", float x = 0, float y = 0)
    {
        var box = new CheckBox();
        box.setText(lab);
        return Put(box, p, "mycheckbox", x, y);
    }
}
