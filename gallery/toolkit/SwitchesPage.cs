/*
 * Shows toggles, two sliders and a grid whose cells can be added and taken away. Build lays out
 * the window, with Switch and Slide each making one control, while its local Add makes a grid cell
 * and serves both the first six cells and the button. Changes to the grid only set RepositionNow,
 * and the grid then arranges itself. Try finds the controls by their captions, which are also
 * their node names.
 */
using System.Collections;
using System.Numerics;
using Lanternway.Engine;

namespace Lanternway.Client.Gallery;

/// <summary>Buttons, switches, sliders and a grid that makes room.</summary>
sealed class SwitchesPage : GalleryPage
{
    public override string Name => "Switches and sliders";
    public override string Group => "Toolkit";

    public override void Build()
    {
        var stage = new Stage("設 定", 760, 520, "loading/loading1.jpg");
        // Seven cells of 92 in a line, and at most 14 cells in all, make two full lines.
        var grid = new Node("grid", stage.Window) { LocalPosition = new(-280, -120, 0) }.Add<Grid>();
        (grid.MaxPerLine, grid.CellWidth, grid.CellHeight) = (7, 92, 92);
        var switches = new[] { "音樂", "音效", "陰影", "血條" };
        for (var i = 0; i < switches.Length; i++) Switch(stage, switches[i], -310 + i * 160, stage.Top - 40);
        Slide(stage, "音量", stage.Top - 110, 0.7f);
        Slide(stage, "亮度", stage.Top - 170, 0.35f);

        var items = Art.Atlas("item1");
        // The single stand-by name keeps the array from being empty without an atlas, so the
        // remainder in Add has something to divide by.
        var icons = items?.Sprites.Select(static sprite => sprite.Name).ToArray() ?? ["none"];
        void Add()
        {
            if (grid.Node.Children.Count >= 14) return;
            var cell = stage.Sprite("alert_bg", 0, 0, 1, 84, 84, grid.Node);
            // The new cell already counts here, so the first one takes icon 5, the second icon 10
            // and so on, wrapped round the number of icons. Steps of 5 keep neighbours from
            // looking alike.
            stage.Sprite(items, icons[grid.Node.Children.Count * 5 % icons.Length], 0, 0, 2, 64, 64, cell.Node);
            // The cell starts small and grows to full size in 0.16 seconds.
            cell.Node.LocalScale = Vector3.One * 0.6f;
            TweenScale.Start(cell.Node, 0.16f, Vector3.One).Easing = Easing.EaseOut;
            grid.RepositionNow = true;
        }
        for (var i = 0; i < 6; i++) Add();
        stage.Button("添一件", -80, -30, Add);
        stage.Button("取走", 80, -30, () =>
        {
            // Takes the first cell; the others move up once the grid is arranged again. With no
            // cells left, nothing is taken.
            if (grid.Node.Children.Count > 0) grid.Node[0].Destroy();
            grid.RepositionNow = true;
        });
    }

    static void Switch(Stage stage, string name, float x, float y)
    {
        var box = stage.Sprite("CheckBox_defaultImage", x, y, 1);
        box.Node.Name = name;
        var tick = stage.Sprite("CheckBox_selectedImage", 0, 0, 2, 0, 0, box.Node);
        stage.Text(name, 28, 0, 20, null, Pivot.Left, box.Node);
        var toggle = box.Node.Add<Toggle>();
        (toggle.Tick, toggle.IsOn) = (tick, true);
        WidgetBounds.FitCollider(box.Node);
    }

    static void Slide(Stage stage, string name, float y, float value)
    {
        stage.Text(name, -326, y, 20, null, Pivot.Left);
        var node = new Node(name, stage.Window) { LocalPosition = new(40, y, 0) };
        var ground = stage.Sprite("progress_groove1", 0, 0, 1, 480, 14, node);
        var front = stage.Sprite("volumeFG", -240, 0, 2, 480, 12, node);
        front.Pivot = Pivot.Left;
        // Written again after the pivot has changed, so that the left edge stays on the groove's
        // left end at -240 whatever the change does to the node.
        front.Node.LocalPosition = new(-240, 0, 0);
        var thumb = stage.Sprite("btn_music", 0, 0, 3, 44, 44, node);
        thumb.Node.Name = "thumb";
        var shown = stage.Text("", 290, 0, 20, Stage.Gold, Pivot.Center, node);
        foreach (var sprite in new[] { ground, front, thumb }) WidgetBounds.FitCollider(sprite.Node);
        var slider = new Slider { Background = ground, Foreground = front, Thumb = thumb.Node };
        // Subscribed before the first value is set below, so the number shows from the start: 0.7
        // reads 70.
        slider.Changed += now => shown.Text = $"{now * 100:0}";
        node.Add(slider);
        slider.Value = value;
    }

    public override IEnumerator Try(Hand hand)
    {
        var toggle = Scenes.Find("陰影")!.Get<Toggle>()!;
        yield return hand.Click(toggle.Node);
        hand.Check(toggle is { IsOn: false, Tick.Enabled: false }, "a press turns the switch off");
        var slider = Scenes.Find("亮度")!.Get<Slider>()!;
        // Both sliders call their thumb node "thumb", so it is taken from the slider and not
        // looked up by name.
        var thumb = Hand.PlaceOf(slider.Thumb!);
        // 240 units are half the groove of 480, so the value should go from 0.35 to 0.85. The
        // factor turns units of a 720-high layout into pixels.
        yield return hand.Drag(thumb, thumb + new Vector2(240 * Display.Height / 720f, 0));
        hand.Check(MathF.Abs(slider.Value - 0.85f) < 0.02f, $"the thumb follows the finger: {slider.Value}");
        var grid = Scenes.Find("grid")!;
        yield return hand.Click(Scenes.Find("添一件")!);
        // Lets the grid arrange itself before the check. The seventh cell is the last of the first
        // line, at 6 * 92 = 552.
        yield return 0.3f;
        hand.Check(grid.Children.Count == 7 && grid[6].LocalPosition.X == 6 * 92, "a new cell takes the next place");
        yield return hand.Picture("grid");
    }
}
