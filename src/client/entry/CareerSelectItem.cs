using Lanternway.Engine;

namespace Lanternway.Client.Entry;

/// <summary>One of the account's roles, as a card.</summary>
sealed class CareerSelectItem
{
    const float Home = 125, Ahead = 155;

    readonly Node _node;
    readonly Sprite _halo;
    readonly Label _name, _level;

    /// <param name="sheet">Its middle is the left edge of the screen.</param>
    public CareerSelectItem(Sheet sheet, RoleVO role, float y, Action<CareerSelectItem> picked)
    {
        Role = role;
        var card = sheet.On("role" + role.id, Home, y);
        _node = card.Node;
        _halo = card.Sprite("xuanzhong_1", 76, 0, 0);
        card.Button($"select_career_{role.faction}", 76, 0, _ => picked(this), depth: 1).Node.Name = "card";
        _name = card.Text(role.nickname, 56, 16, 24, Sheet.Paper, Pivot.Left);
        _level = card.Text($"Lv.{role.lvl}", 56, -18, 20, Sheet.Quiet, Pivot.Left);
        selected = false;
    }

    public RoleVO Role { get; }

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
