using System.Numerics;

namespace Lanternway.Realm;

/// <summary>Somebody has lit the first lantern of the night: whoever has a word for it comes to the quay.</summary>
static class Feast
{
    // Seconds. The reward for it has been told by the time that the lantern is seen.
    const double Lights = 4, FirstWord = 6.5, Between = 4, Lasts = 60;

    /// <summary>The state of whoever has lit it. Clients show a lantern in its hands, and then many over the river.</summary>
    const int Lit = 104;

    const double Burns = 16;

    /// <summary>Where the guests stand, around the envoy, and what they look at.</summary>
    static readonly Vector2[] Quay = [new(44.9f, 31), new(50.4f, 31), new(45.4f, 33.6f)];

    static readonly Vector2 River = new(47, 41);

    public static void Begin(Hero hero, double now)
    {
        var (place, world) = (hero.Place, hero.Place.World);
        place.Later(now + Lights, () => hero.Give(Lit, Burns, world.Now));
        var invited = world.Rules.Others.Where(kind => kind.Words("feast").Length > 0).ToList();
        var guests = invited.Select(kind => (world.Rules.Scenes.Find(kind.Map) is { } scene
                ? world.Place(place.Server, scene) : place).Others.Find(other => other.Id == kind.Id))
            .OfType<Wanderer>().ToList();
        // Whoever isn't at home has come for another's lantern, and the night has only one first.
        if (guests.Count < invited.Count) return;
        foreach (var (index, guest) in guests.Index())
        {
            guest.Visit(place, Quay[index % Quay.Length], River, now + Lasts);
            place.Later(now + FirstWord + index * Between, () => guest.Insist("feast", world.Now, hero.Name));
        }
    }
}
