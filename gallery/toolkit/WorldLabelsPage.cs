/*
 * Shows labels that stand in the 3D world above figures, and a model drawn by a second camera into
 * a texture inside a UI window. Build sets up the scene and its camera first, since Person copies
 * the camera's rotation for the labels. Preview then works apart from that scene: its model and
 * camera stand far away, and only the texture links them to the window.
 */
using System.Collections;
using System.Numerics;
using Lanternway.Engine;

namespace Lanternway.Client.Gallery;

/// <summary>Names over heads, that stand in the world, and a model in a window, that a camera of its own draws.</summary>
sealed class WorldLabelsPage : GalleryPage
{
    static readonly (string Body, string Name, uint Color, Vector3 Place)[] People =
    [
        ("herbalist", "採藥女", 0xF0D18A, new(-1.8f, 0, 1.5f)), ("envoy", "[F0D18A]〈燈會〉[-]\n使者", 0x8FE0B8, new(0.2f, 0, 3)),
        ("mistfox", "霧狐", 0xF08A78, new(2.6f, 0, 6)), ("child", "小滿", 0xF0D18A, new(-1, 0, 9)),
    ];

    public override string Name => "Widgets and the world";
    public override string Group => "Toolkit";

    public override void Build()
    {
        Scenes.Active.Environment = new();
        var eye = new Node("eye") { LocalPosition = new(0.9f, 3.4f, -4), LocalEuler = new(20, 0, 0) };
        eye.Add<Camera>();
        Sketch.Courtyard();
        foreach (var (body, name, color, place) in People) Person(body, name, color, place, eye);

        Preview(UIRoot.Make());
    }

    static void Person(string body, string name, uint color, Vector3 place, Node eye)
    {
        // Turned about to face the camera's side, and a little more the further a figure stands
        // from the middle: x of 2.6 gives 211.2 degrees.
        var person = Art.Body("monster/" + body);
        (person.LocalPosition, person.LocalEuler) = (place, new(0, 180 + place.X * 12, 0));
        var label = new Label
        {
            Text = name, FontSize = 24, Color = Sheet.Color(color), Pivot = Pivot.Bottom, Effect = LabelEffect.Outline, EffectDistance = new(1.5f),
            Alignment = TextAlignment.Center,
        };
        if (Font.Load("font/yuanti_font") is { } font) label.Font = font;
        // A scale of 0.01 makes the font size of 24 into 0.24 world units. The camera's rotation
        // is taken once, in place of the figure's own, so the name faces a camera that doesn't
        // turn. With the pivot at the bottom, the envoy's second line grows upwards and not into
        // the head.
        new Node("name", person) { LocalPosition = new(0, 1.95f, 0), LocalScale = new(0.01f), Rotation = eye.Rotation }.Add(label);
    }

    /// <summary>A small window with a model that stands far off.</summary>
    static void Preview(UIRoot root)
    {
        // Far enough from the courtyard that a camera with a range of 30 sees the model alone.
        var far = new Vector3(-10000, 0, 0);
        var model = Art.Body("roles/u2", "98101");
        (model.LocalPosition, model.LocalEuler) = (far, new(0, 160, 0));
        var camera = new Node("preview eye") { LocalPosition = far + new Vector3(0, 1, -9) }.Add<Camera>();
        (camera.FieldOfView, camera.Far, camera.Clear, camera.Background) = (15, 30, CameraClear.Color, Vector4.Zero);
        // Twice the 220 by 280 at which the view shows it, in the same proportions, so the model
        // is sharp and not distorted.
        camera.Target = new RenderTexture("preview", 440, 560);

        var window = new Node("window", root.Node) { LocalPosition = new(480, 0, 0) };
        window.Add<Panel>();
        var frame = window.Add<Sprite>();
        (frame.Atlas, frame.SpriteName, frame.Kind) = (Art.Atlas("iconantlas1"), "defaultBaseboard2", SpriteKind.Sliced);
        frame.SetSize(260, 340);
        var view = new Node("view", window).Add<TextureView>();
        (view.Texture, view.Depth) = (camera.Target, 1);
        view.SetSize(220, 280);
    }

    public override IEnumerator Try(Hand hand)
    {
        yield return 0.2f;
        // Three characters of 24 make 72, which fits 採藥女 alone. The four labels share the node
        // name, so the order of People may decide which one is measured.
        hand.Check(Scenes.Find("name")!.Get<Label>()!.Width == 72, "a name in the world has the size of its text");
    }
}
