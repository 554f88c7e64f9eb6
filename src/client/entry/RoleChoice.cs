using Lanternway.Engine;
using Lanternway.Proto;

namespace Lanternway.Client.Entry;

/// <summary>The account's roles, one below the other, with a place for one more.</summary>
sealed class RoleChoice(Sheet sheet)
{
    const float Top = 210, Step = 136;

    readonly Sheet _column = sheet.At(-1, 1, "roles", left: -640);

    public Node Node => sheet.Node;
    public Action<CareerSelectItem>? Picked { get; init; }
    public Action<Node?>? AddAsked { get; init; }

    /// <summary>Null while there are no roles.</summary>
    public CareerSelectItem? Selected { get; private set; }

    /// <param name="last">The role played last; the first one stands in for it when it isn't listed.</param>
    public void Fill(List<ProtoGateRole> roles, long last, int most)
    {
        _column.Node.DestroyChildren();
        Selected = null;
        var items = roles.OrderBy(static role => role.role_id)
            .Select((role, i) => new CareerSelectItem(_column, RoleVO.Of(role), Top - i * Step, Pick)).ToArray();
        if (roles.Count < most) _column.Button("career_add", 201, Top - roles.Count * Step, node => AddAsked?.Invoke(node));
        Select(Array.Find(items, item => item.Role.id == last) ?? items.FirstOrDefault());
    }

    void Pick(CareerSelectItem item)
    {
        if (item == Selected) return;
        Select(item);
        Picked?.Invoke(item);
    }

    void Select(CareerSelectItem? item)
    {
        if (Selected != null) Selected.selected = false;
        Selected = item;
        if (item != null) item.selected = true;
    }
}
