using System.Numerics;
using Lanternway.Proto;

namespace Lanternway.Realm;

/// <summary>Something that is collected by standing beside it for a while.</summary>
sealed record Plant(long Id, PlantKind Kind, Vector2 At)
{
    const int Type = 11;

    /// <summary>Somebody has it in the hand, and gets it in a moment.</summary>
    public bool IsPicked { get; set; }

    public MapAI Record(int scene) => new()
    {
        ai_id = Id,
        ai_type = Type,
        ai_sort = Kind.Id,
        ai_blood = 1,
        max_blood = 1,
        scene_id = scene,
        pixel_x = At.X,
        pixel_y = At.Y,
    };
}
