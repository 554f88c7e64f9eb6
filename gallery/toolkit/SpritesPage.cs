/*
 * Shows the ways a sprite can fill its place: radial, horizontal and vertical filling, slicing,
 * tiling, tinting and a round texture. Build goes down the window in rows, lowering y by 152
 * between them. Skills and Bars hand their filled sprites to one Filling component on the window,
 * which sets their fill amounts in each frame. Try only checks that one of them changes.
 */
using System.Collections;
using Lanternway.Engine;

namespace Lanternway.Client.Gallery;

/// <summary>Every way in which a sprite fills its place: cooldowns and bars among them.</summary>
sealed class SpritesPage : GalleryPage
{
    /// <summary>Lets skills cool down and bars run full, over and over.</summary>
    sealed class Filling : Component
    {
        /// <summary>
        /// Skills and Bars add to this list while the page is built. The position in it sets the
        /// phase, so the order of the calls decides which sprite runs ahead of which.
        /// </summary>
        public List<Sprite> Sprites { get; } = [];

        protected override void OnFrame()
        {
            // A full turn takes 6 units of game time, and each sprite runs 0.23 ahead of the one
            // before; the remainder keeps the amount from 0 up to, but not including, 1. Sprite 2
            // at time 4 gives 0.667 + 0.46 = 1.127, so 0.127.
            for (var i = 0; i < Sprites.Count; i++) Sprites[i].FillAmount = (float)((Clock.Game / 6 + i * 0.23) % 1);
        }
    }

    public override string Name => "Sprites";
    public override string Group => "Toolkit";

    public override void Build()
    {
        var stage = new Stage("圖 片", 1000, 560);
        var filling = stage.Window.Add<Filling>();
        var (skills, items) = (Art.Atlas("iconantlas3"), Art.Atlas("item1"));
        var y = stage.Top - 56;
        Skills(stage, skills, filling, y);
        Bars(stage, filling, y);

        y -= 152;
        // The widths are 80, 140 and 200. The squared term widens the steps along with them: the
        // middles lie at -390, -242 and -58, so the buttons don't touch.
        for (var i = 0; i < 3; i++) stage.Sprite("Button5_defaultImage", -390 + i * 130 + i * i * 18, y, 1, 80 + i * 60, 52);
        stage.Caption("sliced: the corners keep their shape", -255, y - 42);
        var tiled = stage.Sprite(items, "copper", 255, y, 1, 396, 72);
        // Set after the size is given, so the small picture repeats over 396 by 72 instead of
        // being stretched.
        tiled.Kind = SpriteKind.Tiled;
        stage.Caption("tiled", 255, y - 42);

        y -= 152;
        Portrait(stage, -400, y);
        string[] names = ["blade", "lantern", "potion_red", "scroll"];
        for (var i = 0; i < names.Length; i++)
        {
            Slot(stage, items, names[i], -240 + i * 90, y);
            // Same slot and icon as on the left; the tint alone makes the look that the caption
            // calls grey.
            Slot(stage, items, names[i], 160 + i * 90, y).Color = new(0, 1, 1, 1);
        }
        stage.Caption("at its own size", -105, y - 46);
        stage.Caption("grey: can't be used now", 295, y - 46);
    }

    static void Skills(Stage stage, Atlas? skills, Filling filling, int y)
    {
        string[] names = ["3101", "3102", "3105", "3106"];
        for (var i = 0; i < names.Length; i++)
        {
            // The icons' middles run from Left + 46 to Left + 358, so the caption below is centred
            // on Left + 202.
            var x = stage.Left + 46 + i * 104;
            stage.Sprite(skills, names[i], x, y, 1);
            var shade = stage.Sprite("black_circle", x, y, 2, 84, 84);
            (shade.Kind, shade.FillDirection, shade.IsFillInverted, shade.Color) = (SpriteKind.Filled, FillDirection.Radial, true, new(0, 0, 0, 0.75f));
            // The four shades share this name. Try takes whichever Find returns, as each of them
            // is animated.
            shade.Node.Name = "cooldown";
            filling.Sprites.Add(shade);
        }
        stage.Caption("filled round the middle: skills cool down", stage.Left + 202, y - 52);
    }

    static void Bars(Stage stage, Filling filling, int y)
    {
        string[] bars = ["enemyHp1_Fg", "expBar_fg_green", "expBar_fg_yellow"];
        for (var i = 0; i < bars.Length; i++)
        {
            stage.Sprite("progressBar_bg1", 200, y + 30 - i * 30, 1, 300, 24);
            // Ten narrower and eight lower than its ground, which leaves a rim of 5 at the sides
            // and 4 above and below.
            var bar = stage.Sprite(bars[i], 200, y + 30 - i * 30, 2, 290, 16);
            (bar.Kind, bar.FillDirection) = (SpriteKind.Filled, FillDirection.Horizontal);
            filling.Sprites.Add(bar);
        }
        stage.Caption("filled from the left", 200, y - 52);
        var lantern = stage.Sprite("lamp1", 420, y, 1, 58, 80);
        lantern.Color = new(0.7f, 0.7f, 0.8f, 1);
        // The lit lantern lies exactly over the dimmed one, so filling it from the foot seems to
        // light it.
        var lit = stage.Sprite("lamp2", 420, y, 2, 58, 80);
        (lit.Kind, lit.FillDirection) = (SpriteKind.Filled, FillDirection.Vertical);
        filling.Sprites.Add(lit);
        stage.Caption("from the foot", 420, y - 52);
    }

    static Sprite Slot(Stage stage, Atlas? items, string name, float x, float y)
    {
        stage.Sprite("alert_bg", x, y, 1, 82, 82);
        return stage.Sprite(items, name, x, y, 2, 64, 64);
    }

    static void Portrait(Stage stage, float x, float y)
    {
        var view = new Node("portrait", stage.Window) { LocalPosition = new(x, y, 0) }.Add<TextureView>();
        (view.Texture, view.IsCircle, view.Depth) = (Art.Picture("loading/loading2.jpg"), true, 2);
        view.SetSize(86, 86);
        stage.Sprite("head_kuang", x, y, 1, 100, 100);
        stage.Caption("a round picture", x, y - 54);
    }

    public override IEnumerator Try(Hand hand)
    {
        var shade = Scenes.Find("cooldown")!.Get<Sprite>()!;
        var before = shade.FillAmount;
        // Long enough for several frames to pass; the fill moves by about 0.03 in that time.
        yield return 0.2f;
        hand.Check(shade.FillAmount != before, "the skill cools down");
    }
}
