using System.Numerics;
using Lanternway.Engine;

namespace Lanternway.Client.UI;

/// <summary>One line of a column of notices: it fades in while it rises to its place, and rises on while it fades away.</summary>
public sealed class OperateAlerItem : DisplayObject
{
    const int Apart = 40, Rise = 50, MostFullyShown = 4;
    const float FadeTime = 0.2f, Ease = 0.2f;

    Label _text = null!;
    Sprite _plate = null!;
    double _since;
    float _life;
    int _start, _y, _x;

    public MsgStruct? Notice { get; private set; }

    public OperateAlerItem(Node? go) : base(go) => builShowItem();

    public override void builShowItem()
    {
        _text = UICreate.createNormalLabel(content);
        (_text.Pivot, _text.Depth, _text.Effect, _text.EffectDistance) = (Pivot.Center, 2, LabelEffect.Shadow, new(1.6f, 1.5f));
        _text.Node.LocalPosition = Vector3.Zero;
        _plate = UICreate.createUISprite(content, "shijiandi");
        (_plate.Node.Name, _plate.Depth) = ("txtBG", 1);
    }

    public void setData(MsgStruct notice, int startPos, int x)
    {
        Notice = notice;
        // A long text wraps, and is as wide as its longest line.
        (_text.Overflow, _text.FontSize, _text.Text) = (LabelOverflow.ResizeFreely, notice.fontSize, notice.msg);
        var widest = Sizes.Width - 2 * Math.Abs(x) - 200;
        if (_text.Width > widest)
        {
            _text.Overflow = LabelOverflow.ResizeHeight;
            _text.SetSize(widest, _text.Height);
        }
        _plate.Node.Active = notice.bgStyle != null;
        if (notice.bgStyle != null)
        {
            _plate.SpriteName = notice.bgStyle;
            _plate.SetSize(_text.Width + 120, _text.Height + (x == 0 ? 12 : 16));
        }
        (_since, _life, _start, _x) = (Clock.Real, notice.addTime, startPos, x);
        Place(startPos - Rise);
        updateAlpha(0);
        setEnable(true);
    }

    public bool isEnd => Clock.Real - _since > _life;

    /// <param name="index">How many newer lines stand below it. When there are too many, it begins to go.</param>
    public void update(int index)
    {
        var goes = _life - FadeTime;
        var age = (float)(Clock.Real - _since);
        if (index >= MostFullyShown && age < goes)
        {
            age = goes;
            _since = Clock.Real - age;
        }
        var target = index * Apart + _start;
        if (age < FadeTime) updateAlpha(age / FadeTime);
        else if (age < goes) updateAlpha(1);
        else
        {
            updateAlpha(1 - (age - goes) / FadeTime);
            target += Rise;
        }
        Place((int)(_y + (target - _y) * Ease));
    }

    void Place(int y)
    {
        _y = y;
        setLocation(_x, y);
    }

    public void updateAlpha(float value) => _text.Alpha = _plate.Alpha = Math.Clamp(value, 0, 1);
}
