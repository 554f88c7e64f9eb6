using Lanternway.Engine;

namespace Lanternway.Client.UI;

/// <summary>The badge of those who have paid. It is built in the frame after it was made, with what was set until then.</summary>
public sealed class VIPSprite : Component
{
    /// <summary>Higher ones stand for what is left over, and one more.</summary>
    const int Kinds = 100;

    public int type, depth = 2;

    Sprite? _badge;
    int _width = 44, _height = 60;

    public void SetSize(int w, int h) => (_width, _height) = (w, h);
    public void setDepth(int value) => depth = value;

    /// <summary>Shows another one, also later.</summary>
    public void SetType(int vipType)
    {
        type = vipType >= Kinds ? vipType % Kinds + 1 : vipType;
        if (_badge.Exists()) _badge.SpriteName = type == 0 ? "vip0" : "vip1";
    }

    protected override void OnStart()
    {
        _badge = new() { Atlas = MyUISettings.atlas2, Depth = depth };
        SetType(type);
        _badge.SetSize(_width, _height);
        new Node("vipSprite", Node).Add(_badge);
    }
}
