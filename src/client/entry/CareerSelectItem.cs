using Lanternway.Engine;
using Lanternway.Proto;

namespace Lanternway.Client.Entry;

/// <summary>One of the account's roles, as a card.</summary>
sealed class CareerSelectItem
{
    const float Home = 125, Ahead = 155;

    readonly Node _node;
    readonly Sprite _halo;
    readonly Label _name, _level;

    /// <param name="sheet">Its middle is the left edge of the screen.</param>
    public CareerSelectItem(Sheet sheet, ProtoGateRole role, float y, Action<CareerSelectItem> picked)
    {
        Role = role;
        var card = sheet.On("role" + role.role_id, Home, y);
        _node = card.Node;
        _halo = card.Sprite("xuanzhong_1", 76, 0, 0);
        card.Button($"select_career_{career}", 76, 0, _ => picked(this), depth: 1).Node.Name = "card";
        _name = card.Text(role.name, 56, 16, 24, Sheet.Paper, Pivot.Left);
        _level = card.Text($"Lv.{role.level}", 56, -18, 20, Sheet.Quiet, Pivot.Left);
        selected = false;
    }

    public ProtoGateRole Role { get; }

    /// <summary>1 or 2. It comes in hundreds, with the branch behind.</summary>
    public int career => Math.Clamp(Role.career >= 100 ? Role.career / 100 : Role.career, 1, 2);

    /// <summary>The selected one glows and steps forward.</summary>
    public bool selected
    {
        set
        {
            _halo.Enabled = value;
            (_name.Color, _level.Color) = value ? (Sheet.Gold, Sheet.Paper) : (Sheet.Paper, Sheet.Quiet);
            TweenPosition.Start(_node, 0.15f, _node.LocalPosition with { X = value ? Ahead : Home }).Easing = Easing.EaseOut;
        }
    }
}
