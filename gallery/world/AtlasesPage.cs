/*
 * Lays out the sprites of the atlases in six columns inside a clipped list that is dragged up and
 * down. Build passes a running height through Show, which writes a heading, places the cells and
 * returns where the next atlas starts. Cell notes each sprite in _shown, in the order of the list.
 * Try depends on that order: it looks for pixels behind each sprite, scrolls down step by step and
 * expects the last one noted to be in view.
 */
using System.Collections;
using System.Numerics;
using Lanternway.Engine;

namespace Lanternway.Client.Gallery;

/// <summary>Every sprite of every atlas with its name, in one long list.</summary>
sealed class AtlasesPage : GalleryPage
{
    const int Width = 960, Height = 540, Columns = 6, CellWidth = 156, CellHeight = 112, PictureWidth = 140, PictureHeight = 76, HeadHeight = 44;

    DragPanel _list = null!;
    readonly List<Sprite> _shown = [];

    public override string Name => "Atlases";
    public override string Group => "World";

    public override void Build()
    {
        // Try counts these and takes the last, so sprites of an earlier Build must not remain.
        _shown.Clear();
        var stage = new Stage("圖 冊", 1000, 640);
        var place = new Node("atlases place", stage.Window) { LocalPosition = new(0, -18, 0) };
        var node = new Node("atlases", place);
        var panel = node.Add<Panel>();
        (panel.Depth, panel.IsClipping, panel.ClipRegion, panel.ClipSoftness) = (5, true, new(0, 0, Width, Height), new(1, 8));
        _list = node.Add<DragPanel>();
        // Movement counts along Y only, so the list can't be dragged sideways.
        _list.Scale = Vector2.UnitY;
        var y = Height / 2f - 10;
        foreach (var name in Art.AtlasNames)
            if (Art.Atlas(name) is { } atlas) y = Show(stage, atlas, y);

        // The ground fills the whole window and passes drags on to the list, so that gaps between
        // the cells can be dragged as well.
        var ground = new Node("ground", place);
        ground.Add<BoxCollider>().Size = new(Width, Height, 0);
        ground.Add<DragContents>().Panel = _list;
        // Comes last, when the cells are in their places.
        _list.Refresh();
    }

    /// <returns>Where the next atlas begins.</returns>
    float Show(Stage stage, Atlas atlas, float top)
    {
        stage.Text($"{atlas.Name} [B9A88A]{atlas.Sprites.Count}[-]", 16 - Width / 2, top, 22, Stage.Gold, Pivot.TopLeft, _list.Node);
        top -= HeadHeight;
        var i = 0;
        foreach (var sprite in atlas.Sprites)
        {
            // The columns lie evenly about the middle: column 0 at -2.5 * 156 = -390, column 5 at
            // 390.
            var x = (i % Columns - (Columns - 1) / 2f) * CellWidth;
            // The row is worked out from i before it is raised: the seventh sprite has i = 6, so 6
            // / 6 = 1 row and 112 down.
            Cell(stage, atlas, sprite, x, top - i++ / Columns * CellHeight);
        }
        // Rows are rounded up: 13 sprites give 18 / 6 = 3 rows, 336 in height, and 16 more as a
        // gap. An atlas without sprites takes up no row.
        return top - (i + Columns - 1) / Columns * CellHeight - 16;
    }

    void Cell(Stage stage, Atlas atlas, AtlasSprite sprite, float x, float top)
    {
        // Sprites are shrunk to fit but not enlarged: 280 by 76 gets min(0.5, 1) = 0.5 and becomes
        // 140 by 38. The casts keep the division from dropping its fraction.
        var scale = MathF.Min(1, MathF.Min((float)PictureWidth / sprite.Width, (float)PictureHeight / sprite.Height));
        var shown = stage.Sprite(atlas, sprite.Name, x, top - PictureHeight / 2f, 1, parent: _list.Node);
        shown.Kind = SpriteKind.Simple;
        // A long thin sprite would shrink to less than one unit and vanish, hence the lower limit
        // of 1.
        shown.SetSize(MathF.Max(1, sprite.Width * scale), MathF.Max(1, sprite.Height * scale));
        _shown.Add(shown);
        var name = stage.Text(sprite.Name, x, top - PictureHeight - 4, 13, null, Pivot.Top, _list.Node);
        name.Overflow = LabelOverflow.ShrinkContent;
        name.SetSize(CellWidth - 6, 18);
    }

    public override IEnumerator Try(Hand hand)
    {
        var empty = _shown.Where(static sprite => !HasPicture(sprite.Atlas!, sprite.Shown!)).Select(static sprite => sprite.SpriteName);
        hand.Check(_shown.Count > 0 && !empty.Any(), $"all of {_shown.Count} sprites have a picture: {string.Join(' ', empty)}");
        var last = _shown[^1].Node;
        // Each pass moves on by 540 - 112 = 428, one cell less than the window, so neighbouring
        // pictures overlap. Restrict pulls the list back within its bounds; at the end the height
        // no longer grows, and the loop stops.
        for (var seen = -1f; _list.Node.LocalPosition.Y > seen;)
        {
            seen = _list.Node.LocalPosition.Y;
            yield return hand.Picture("atlases");
            _list.MoveBy(new(0, Height - CellHeight));
            _list.Restrict(true);
            yield return null;
        }
        // The clipping window is centred on the parent, so a height within 270 either way is in
        // view.
        var at = _list.Node.Parent!.ToLocal(last.Position);
        hand.Check(MathF.Abs(at.Y) < Height / 2f, "the list scrolls to the last sprite");
    }

    static bool HasPicture(Atlas atlas, AtlasSprite sprite)
    {
        // Density turns the atlas's units into pixels of the texture. At 0.5, a sprite at X 10
        // with width 21 covers pixels 5 up to, but not including, 15.
        var (texture, density) = (atlas.Texture, atlas.Density);
        var (left, right) = ((int)(sprite.X * density), (int)((sprite.X + sprite.Width) * density));
        var (top, bottom) = ((int)(sprite.Y * density), (int)((sprite.Y + sprite.Height) * density));
        // A sprite that reaches beyond the texture counts as having no picture, and the spans
        // below stay within the pixels.
        if (right > texture.Width || bottom > texture.Height) return false;
        // Four bytes make a pixel, and one byte other than zero in any row is enough. An area
        // without width or height has none and yields false.
        for (var y = top; y < bottom; y++)
            if (texture.Pixels.AsSpan((y * texture.Width + left) * 4, (right - left) * 4).ContainsAnyExcept((byte)0)) return true;
        return false;
    }
}
