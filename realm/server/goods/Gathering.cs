using System.Numerics;
using Lanternway.Proto;

namespace Lanternway.Realm;

/// <summary>Picking things up, and collecting what grows.</summary>
static class Gathering
{
    const float Reach = 5;
    const double Patience = 0.8; // of the time that collecting takes
    const int Done = 1;

    public static void PickUp(World world, Hero hero, Proto10400002 request)
    {
        if (hero.IsDead || hero.Place.FindDrop(request.drop_id) is not { } drop) return;
        // Clients ask for their own once, a moment after it has landed, from wherever they are.
        if (drop.Owner != hero.Id && (drop.Owner != 0 || Vector2.Distance(drop.At, hero.At) > Reach)) return;
        hero.Place.Take(drop);
        hero.Send(new Proto50400002 { drop_id = drop.Id });
        Bag.Give(hero, drop.Item, drop.Count);
    }

    /// <summary>Only a refusal is answered: the answer stops the client.</summary>
    public static void Start(World world, Hero hero, Proto10400010 request)
    {
        var plant = hero.Place.FindPlant(request.id);
        if (plant is null or { IsPicked: true } || hero.IsDead || Vector2.Distance(plant.At, hero.At) > Reach
            || hero.Place.Heroes.Exists(other => other != hero && other.Collecting?.Plant == plant))
        {
            hero.Send(new Proto50400010 { gather_good_id = request.id });
            return;
        }
        hero.Collecting = (plant, world.Now + plant.Kind.Seconds * Patience);
    }

    public static void End(World world, Hero hero, Proto10400003 request)
    {
        if (hero.Collecting is not var (plant, done) || plant.Id != request.collect_id) return;
        hero.Collecting = null;
        if (world.Now >= done)
        {
            Finish(world, hero, plant);
            return;
        }
        // The beginning was held up on its way. The player has done, and won't ask again.
        plant.IsPicked = true;
        hero.Place.Later(done, () => Finish(world, hero, plant));
    }

    static void Finish(World world, Hero hero, Plant plant)
    {
        plant.IsPicked = false;
        if (hero.IsDead || !hero.Place.Heroes.Contains(hero) || hero.Place.FindPlant(plant.Id) != plant) return;
        hero.Place.Take(plant, world.Now);
        hero.Send(new Proto50400003 { gather_flag = Done });
        if (plant.Kind.Gives != 0) Bag.Give(hero, plant.Kind.Gives, 1);
        if (plant.Kind.Experience > 0) Growth.Add(hero, plant.Kind.Experience);
        Tasks.Count(hero, TaskKind.Collect, plant.Kind.Id);
    }

    /// <summary>Also follows every end, and then there is nothing to interrupt.</summary>
    public static void Interrupt(World world, Hero hero) => hero.Collecting = null;
}
