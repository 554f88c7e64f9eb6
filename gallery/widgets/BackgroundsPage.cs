/*
 * Lays out pictures that load by themselves, from single files and from an atlas, beside icons
 * made by other helpers. Build creates them at once, and their textures follow later, so Try first
 * waits for one of each kind. It then presses the atlas picture and gives the file picture a new
 * address to see it replaced.
 */
using System.Collections;
using Lanternway.Engine;

namespace Lanternway.Client.Gallery;

/// <summary>Pictures that come when they are wanted: whole files, sprites of atlases, missing ones, and all of them in grey.</summary>
sealed class BackgroundsPage : GalleryPage
{
    SimpleBg _file = null!;
    UIAtlasSimpleBg _item = null!;
    int _clicks;

    public override string Name => "Backgrounds";
    public override string Group => "Widgets";

    public override void Build()
    {
        // The page object can be built again, and Try expects a count of exactly one.
        _clicks = 0;
        var board = WidgetStage.Board(WidgetStage.Open("loading/loading2.jpg"), "圖 片", 1000, 540);
        _file = UICreate.createSimpleBg(board, UrlManager.GetImagesPath("loading/loading1.jpg"), -310, 80, 280, 158);
        var gray = UICreate.createSimpleBg(board, UrlManager.GetImagesPath("loading/loading1.jpg"), 0, 80, 280, 158);
        gray.setGray(true);
        UICreate.createSimpleBg(board, UrlManager.GetImagesPath("roleWindow/cellbg1.png"), 310, 80, 280, 158).border = 24;
        // The x values repeat those of the three pictures above; move a picture and its caption
        // has to move with it. The lower row keeps the same rule.
        foreach (var (text, x) in new[] { ("圖檔", -310), ("灰階", 0), ("視窗背景", 310) }) WidgetStage.Caption(board, text, x, -16);

        // Only this first item is kept, as the one that Try waits for and presses. The next two
        // show the grey state and a sprite that is missing.
        _item = AddItem(board, "lantern", -350);
        AddItem(board, "lantern", -210).setGray(true);
        AddItem(board, "none", -70);
        var image = new UIAtlasImage();
        new Node("image", board) { LocalPosition = new(70, -100, 0) }.Add(image);
        image.setSize(72, 72);
        image.Url = UrlManager.ModuleAtlasPath("item1", "gift", "uiatlas");
        UICreate.createMoneyIcon(board, 3, 210, -100);
        new MoneyItem(board, MoneyConfig.DIAMOND).setLocation(370, -100);
        UICreate.createZhanliItem(board, -300, -215, 1, 128800);
        UICreate.CreateVIPSprite(board, 1, -130, -215, 33, 45);
        foreach (var (text, x) in new[] { ("圖集", -350), ("灰階", -210), ("缺少的圖", -70), ("腳本圖", 70), ("貨幣", 210), ("持有", 370) })
            WidgetStage.Caption(board, text, x, -164);
    }

    UIAtlasSimpleBg AddItem(Node board, string sprite, int x)
    {
        var item = UICreate.createUIAtlasSimpleBg(board, UrlManager.ModuleAtlasPath("item1", sprite, "uiatlas"), x, -100, 72, 72);
        // The three items made here share one counter, so a press on any of them counts.
        item.addClickFuntion(_ => _clicks++, 1);
        return item;
    }

    public override IEnumerator Try(Hand hand)
    {
        // A file picture carries its texture inside a view, and an atlas picture has a shown
        // sprite. Either may be null until its load is done.
        yield return hand.Until(() => _file.texture?.Texture != null && _item.Shown != null, "the pictures come");
        yield return 0.3f;
        yield return hand.Picture("loaded");
        yield return hand.Click(_item.Node);
        hand.Check(_clicks == 1, "a picture can be pressed");
        _file.Url = UrlManager.GetImagesPath("loading/loading3.jpg");
        // The wait below compares with this texture, so it relies on the old picture staying up
        // until the new one has loaded.
        var before = _file.texture!.Texture;
        yield return hand.Until(() => _file.texture.Texture != before, "another takes its place");
    }
}
