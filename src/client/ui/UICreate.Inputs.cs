/*
 * Makes the widgets that the player types in, drags or presses. The simple ones are given their
 * values and handed to Put. The bare field and the slider are put together here: their sprites and
 * label come first, and the component that refers to them is added to the node last.
 */
using Lanternway.Engine;

namespace Lanternway.Client.UI;

/// <summary>What the player writes in, drags or counts with.</summary>
public static partial class UICreate
{
    /// <summary>A bare field that takes twelve bytes unless its owner says otherwise.</summary>
    public static InputField createUIInput(Node? p, bool isNeedBG = false, int x = 0, int y = 0, int w = 200, int h = 30)
    {
        var node = new Node("Input", p) { LocalPosition = new(x, y, 0) };
        if (isNeedBG)
        {
            var background = createUISlicedSprite(node, Style.getValue("TextInput", "upSkin"), MyUISettings.atlas1, 0, 0, 0);
            (background.Node.Name, background.Pivot) = ("Background", Pivot.Left);
            background.SetSize(w, h);
            background.Node.LocalPosition = default;
        }
        var label = createLabel(node, "");
        (label.Node.Name, label.Depth, label.Overflow) = ("label", Panel.NextDepth(node), LabelOverflow.ShrinkContent);
        // The text keeps clear of the field's rims.
        const int rim = 6;
        label.Node.LocalPosition = new(rim, 0, 0);
        // The rim is taken off at both ends: a width of 200 leaves 188, from 6 to 194.
        label.SetSize(w - 2 * rim, h);
        // Background and label hang by their left edge, so the field runs from 0 to w and its
        // middle is at w / 2, not at the node.
        Hits.Set(node, w / 2, 0, w, h);
        var input = new InputField { ByteLimit = 12, Label = label };
        node.Add(input);
        return input;
    }

    public static TextInput createInput(Node? p, float x = 0, float y = 0, int w = 100, int h = 30)
    {
        var input = new TextInput();
        input.setSize(w, h);
        return Put(input, p, "input", x, y);
    }

    public static NumTextInput CreateNumTextInput(Node? p, string name, int w, int h, int x, int y, Action? confirmCallBack = null)
    {
        var input = new NumTextInput { confirmCallBack = confirmCallBack };
        input.setSize(w, h);
        return Put(input, p, name, x, y);
    }

    public static CustomInlayButton createCustomInlayButton(Node? p, string btnName, string normalPath, string clickPath = "", string disablePath = "",
        float x = 0, float y = 0, Action<Node>? onClick = null, string atlasName = CustomInlayButton.Common, bool neesBold = true)
    {
        var button = Put(new CustomInlayButton { needBold = neesBold, onClick = onClick }, p, btnName, x, y);
        // Put has left z at 0; this call asks for -10.
        button.setLocation(x, y, -10);
        // Last, since a picture that is loaded already is there at once, and scripts go on with it.
        button.setSpriteName(normalPath, clickPath, disablePath, atlasName);
        return button;
    }

    public static Slider createSlider(Node? p, float x = 0, float y = 0, int w = 350, int h = 10, float percent = 0, int depth = 0,
        string bgSpriteName = "progress_groove1", string fgSpriteName = "volumeFG", string thumbSpriteName = "btn_music", Action<float>? callback = null)
    {
        var node = new Node("slider", p) { LocalPosition = new(x, y, 0) };
        var ground = node.Add<Sprite>();
        (ground.Atlas, ground.SpriteName, ground.Kind, ground.Depth) = (MyUISettings.atlas1, bgSpriteName, SpriteKind.Sliced, depth);
        ground.SetSize(w, h);
        // createUISprite looks the name up in the common atlases and takes the sprite's own size,
        // which SetSize then replaces; the thumb keeps its own.
        var front = createUISprite(node, fgSpriteName);
        (front.Pivot, front.Depth) = (Pivot.Left, depth + 1);
        front.SetSize(w, h);
        // The front hangs by its left edge, so it starts half a width to the left: -175 for a
        // width of 350. Dividing by 2f keeps the half of an odd width.
        front.Node.LocalPosition = new(-w / 2f, 0, 0);
        var thumb = createUISprite(node, thumbSpriteName);
        thumb.Depth = depth + 2;
        foreach (var sprite in new[] { ground, front, thumb }) Hits.Add(sprite);
        var slider = new Slider { Background = ground, Foreground = front, Thumb = thumb.Node, Value = percent };
        node.Add(slider);
        // Joined after Value was given, so setting percent above can't call it; a null callback
        // adds nothing.
        slider.Changed += callback;
        return slider;
    }
}
