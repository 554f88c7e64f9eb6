using System.Numerics;

namespace Lanternway.Realm;

/// <summary>Somebody has lit the first lantern of the night: whoever has a word for it comes to the quay.</summary>
static class Feast
{
    const double FirstWord = 3, Between = 4, Lasts = 60;

    static readonly Vector2 Quay = new(47, 32);

    public static void Begin(Hero hero, double now)
    {
        var (place, world) = (hero.Place, hero.Place.World);
        var guests = world.Rules.Others.Where(kind => kind.Words("feast").Length > 0)
            .Select(kind => (world.Rules.Scenes.Find(kind.Map) is { } scene
                ? world.Place(place.Server, scene) : place).Others.Find(other => other.Id == kind.Id))
            .OfType<Wanderer>().ToList();
        foreach (var (index, guest) in guests.Index())
        {
            guest.Visit(place, Quay + new Vector2(2 * index - 2, -1), now + Lasts);
            guest.Face(Quay + new Vector2(0, 5));
            place.Later(now + FirstWord + index * Between, () => guest.Insist("feast", world.Now, hero.Name));
        }
    }
}
