using System.Numerics;
using Lanternway.Proto;

namespace Lanternway.Realm;

/// <summary>Something that lies on the ground for a while, for one role.</summary>
sealed record Drop(long Id, int Item, long Count, Vector2 At, Vector2 From, long Owner)
{
    public MapDrop Record() => new()
    {
        drop_id = Id,
        item_id = Item,
        pixel_x = At.X,
        pixel_y = At.Y,
        owner_id = Owner,
        mon_x = From.X,
        mon_y = From.Y,
        mon_type = 1,
    };
}
