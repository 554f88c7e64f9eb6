using System.Numerics;

namespace Lanternway.Engine;

/// <summary>Shows a sprite of an atlas. Without one, or under a name that the atlas lacks, it shows nothing.</summary>
public class Sprite : Widget
{
    Atlas? _atlas;
    string _name = "";
    SpriteKind _kind;
    FillDirection _direction;
    float _fill = 1;
    bool _isInverted;

    public Atlas? Atlas
    {
        get => _atlas;
        set
        {
            if (_atlas == value) return;
            _atlas = value;
            MarkStale();
        }
    }

    /// <summary>Changing the name keeps the size.</summary>
    public string SpriteName
    {
        get => _name;
        set
        {
            if (_name == value) return;
            _name = value ?? "";
            MarkStale();
        }
    }

    /// <summary>The sprite shown, or null.</summary>
    public AtlasSprite? Shown => Atlas?.Get(SpriteName);

    public SpriteKind Kind { get => _kind; set { _kind = value; MarkStale(); } }

    public FillDirection FillDirection { get => _direction; set { _direction = value; MarkStale(); } }

    /// <summary>How much of a filled sprite shows, 0 to 1.</summary>
    public float FillAmount
    {
        get => _fill;
        set
        {
            value = Math.Clamp(value, 0, 1);
            if (_fill == value) return;
            _fill = value;
            MarkStale();
        }
    }

    /// <summary>Fills from the right, from the top, or against the clock.</summary>
    public bool IsFillInverted { get => _isInverted; set { _isInverted = value; MarkStale(); } }

    public override void MakePixelPerfect()
    {
        if (Shown is { } sprite) SetSize(sprite.Width, sprite.Height);
    }

    private protected virtual SpriteKind FillKind => Kind;

    internal override Texture? Picture => Atlas?.Texture.OrNone();

    private protected override void Fill(Shape shape)
    {
        if (Atlas is { } atlas && atlas.Get(SpriteName) is { } sprite) new SpriteFill(shape, atlas.Density, sprite, Rectangle, Tint).Fill(this, FillKind);
    }
}
