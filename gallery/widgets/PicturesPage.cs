/*
 * Shows four loaded images in different states and two buttons with loaded skins, and tests
 * pressing one of each. Build makes each image and then runs that kind's Set on it, and files it
 * by its caption, which Try uses to find the one to press. Both presses add to one counter, by
 * different amounts.
 */
using System.Collections;
using Lanternway.Engine;

namespace Lanternway.Client.Gallery;

/// <summary>Pictures that are loaded: plain, round, grey, to be pressed; and buttons made of them.</summary>
sealed class PicturesPage : GalleryPage
{
    readonly Dictionary<string, Image> _images = [];
    AtlasButton _button = null!;
    int _clicks;

    public override string Name => "Loaded pictures";
    public override string Group => "Widgets";

    public override void Build()
    {
        var board = WidgetStage.Board(WidgetStage.Open(), "畫 軸", 900, 460);
        _images.Clear();
        _clicks = 0;
        (string Caption, Action<Image> Set)[] kinds =
        [
            ("一般", static _ => { }), ("圓形", static image => image.isCircle = true), ("變灰", static image => image.setGray(true)),
            ("可按", image => (image.pressDark, image.onClick) = (true, _ => _clicks++)),
        ];
        for (var i = 0; i < kinds.Length; i++)
        {
            var x = i * 200 - 300;
            var image = UICreate.createImage(board, i % 2 == 0 ? "/images/head/man.jpg" : "/images/head/woman.jpg", x, 70, 160, 160);
            image.setDepth(2);
            // Set runs once the image exists with its size and depth, so a kind may change
            // whatever creation gave it.
            kinds[i].Set(image);
            _images[kinds[i].Caption] = image;
            WidgetStage.Caption(board, kinds[i].Caption, x, -34);
        }

        string Skin(string name) => UrlManager.ModuleAtlasPath("iconantlas1", name, "uiatlas");
        for (var i = 0; i < 2; i++)
        {
            // The skins, grey state, size, text and handler are all given before the button joins
            // a node. Only the first one is kept for Try; the second is grey.
            var button = new AtlasButton { Url = Skin("Button4_defaultImage"), SelectedUrl = Skin("Button5_defaultImage"), _isGray = i == 1 };
            button.setSize(176, 60);
            button.SetText(i == 0 ? "出發" : "未開放");
            button.onClick = _ => _clicks += 10;
            new Node("atlas button", board) { LocalPosition = new(i * 200 - 100, -130, 0) }.Add(button);
            if (i == 0) _button = button;
        }
    }

    public override IEnumerator Try(Hand hand)
    {
        yield return hand.Until(() => _images.Values.All(static image => image.MainTexture != null), "all pictures arrive");
        yield return hand.Picture("loaded");
        var at = Hand.PlaceOf(_images["可按"].Node);
        Robot.Press(at);
        yield return 0.1f;
        yield return hand.Picture("held");
        Robot.Release(at);
        yield return 0.1f;
        yield return hand.Click(_button.Node);
        // An image adds 1 and a button 10, so 11 means one press of each; two presses of the image
        // alone would give 2.
        hand.Check(_clicks == 11, "a picture and a button are pressed");
    }
}
