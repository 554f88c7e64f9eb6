using System.Numerics;

namespace Lanternway.Engine;

/// <summary>Shows a whole texture, also one that a camera draws into.</summary>
public sealed class TextureView : Widget
{
    Texture? _texture;
    bool _isCircle;

    public Texture? Texture
    {
        get => _texture;
        set
        {
            if (_texture == value) return;
            _texture = value;
            MarkStale();
        }
    }

    /// <summary>Cut to the circle that fits the picture.</summary>
    public bool IsCircle
    {
        get => _isCircle;
        set
        {
            _isCircle = value;
            MarkStale();
        }
    }

    public override void MakePixelPerfect()
    {
        if (Texture != null) SetSize(Texture.Width, Texture.Height);
    }

    private protected override void Fill(WidgetQuads quads)
    {
        if (!Texture.Exists()) return;
        var color = WidgetQuads.Pack(Color);
        var (min, max) = Rectangle;
        // What a camera drew begins at the bottom.
        var (top, bottom) = Texture is RenderTexture ? (1f, 0f) : (0f, 1f);
        quads.Add(Texture, min, max, new(0, top), new(1, bottom), color, color, Sprite.LookOf(Color) | (IsCircle ? WidgetLook.Circle : 0));
    }
}
