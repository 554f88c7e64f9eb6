using System.Text.Json.Nodes;

namespace Lanternway.Realm;

/// <summary>A row of the item table, as far as the server needs it.</summary>
sealed class Item(int id, JsonNode row)
{
    /// <summary>Kinds of money are items too.</summary>
    public const int Jade = 102001, BoundJade = 103001, Honour = 104001, Copper = 105001;

    public const int RevivalPrice = 10;

    public int Id => id;

    public int Color { get; } = row.Whole("color");

    public bool CanUse { get; } = row.Whole("can_use") == 1 && row.Whole("is_equip") == 0;

    /// <summary>Blood that one of it gives back.</summary>
    public int Heals { get; } = row.Whole("effect") == 0 ? 0 : row.Whole("propert1");

    public static bool IsPurse(int item) => item is Jade or BoundJade or Honour or Copper;
}
