using System.Numerics;
using Lanternway.Proto;

namespace Lanternway.Realm;

/// <summary>Something that lies on the ground for a while.</summary>
sealed class Drop(long id, int item, long count, Vector2 at, Vector2 from, int monster)
{
    public long Id => id;

    public int Item => item;

    public long Count => count;

    public Vector2 At => at;

    /// <summary>The role that may take it; 0 when it is anybody's.</summary>
    public long Owner { get; set; }

    public MapDrop Record() => new()
    {
        drop_id = Id,
        item_id = Item,
        pixel_x = At.X,
        pixel_y = At.Y,
        owner_id = Owner,
        mon_x = from.X,
        mon_y = from.Y,
        mon_type = monster,
    };
}
