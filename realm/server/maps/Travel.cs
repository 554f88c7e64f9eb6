using System.Numerics;
using Lanternway.Proto;

namespace Lanternway.Realm;

/// <summary>Requests to walk, jump and change the map.</summary>
static class Travel
{
    const int Jump = 1, Rush = 7; // kinds of bounds
    const int Exit = 0, Flight = 2; // kinds of ways; a match has one of its own
    const int FlightTicket = 1104002;

    // Seconds until a client has heard that it was put somewhere. It may have taken a refusal for consent, and is told again then.
    const double HearsOfPlace = 10, HearsOfRefusal = 3;

    const float LongestBound = 13, ExitReach = 10, Tolerance = 3, Rounding = 1.5f, Step = 1.4f;

    public static void Show(World world, Hero hero) => hero.Place.Show(hero);

    public static void ListMonsters(World world, Hero hero) => hero.Send(hero.Place.MonsterList());

    public static void Walk(World world, Hero hero, Proto10400109 request)
    {
        if (request.scene_id != hero.Place.Scene.Id || request.step_list.Count == 0) return; // sent before the change was known
        hero.Act();
        Vector2[] path = [.. request.step_list.Select(Point)];
        if (hero.HasNotHeard(path, world.Now)) return;
        if (hero.IsDead || !hero.Walk(path, world.Now))
        {
            PutBack(hero, path[^1]);
            return;
        }
        hero.Toward = request.toward;
        hero.Collecting = null;
        hero.Place.Tell(new Proto80400105 { mover_id = hero.Id, step_list = request.step_list, toward = request.toward }, except: hero);
    }

    public static void Bound(World world, Hero hero, proto10400205 request)
    {
        hero.Act();
        var target = Point(request.pos);
        if (hero.IsDead || request.type is not (Jump or Rush)) return;
        if (!MayBound(hero, target) || !hero.Bound(target, world.Now))
        {
            PutBack(hero, target);
            return;
        }
        if (request.type == Rush) hero.Fight(world.Now); // clients draw the weapon for it, and wait to hear that the fight is over
        hero.Place.Tell(new Proto80400118 { id = hero.Id, type = request.type, coord = request.pos }, except: hero);
    }

    public static void Change(World world, Hero hero, Proto10400111 request)
    {
        var wish = new Vector2(request.pixel_x, request.pixel_y);
        if (request.type == Duel.Way)
        {
            Duel.Change(world, hero, request);
            return;
        }
        var scene = world.Rules.Scenes.Find(request.scene_id);
        if (scene == null || scene.MinLevel > hero.Role.Level || hero.IsDead || request.type is not (Exit or Flight))
        {
            if (scene?.MinLevel > hero.Role.Level) Talk.Warn(hero, $"需要{scene.MinLevel}級才能前往。");
            hero.Session.Refuse(10400111, Refusal.NoWay);
            return;
        }
        if (request.type == Exit)
        {
            // Clients may ask several times before they leave; the second time no exit is near.
            var exit = hero.Place.Scene.Exits.FirstOrDefault(exit => exit.Target == scene.Id && Vector2.Distance(exit.At, hero.At) <= ExitReach);
            if (exit == null) return;
            if (!exit.Arrivals.Any(arrival => Vector2.Distance(arrival, wish) <= Tolerance)) wish = exit.Arrivals.FirstOrDefault();
        }
        else if (!Bag.Pay(hero, FlightTicket, 1))
        {
            Talk.Warn(hero, "沒有歸鎮符，飛不過去。");
            hero.Session.Refuse(10400111, Refusal.TooPoor);
            return;
        }
        else
        {
            Talk.Warn(hero, $"用掉一張歸鎮符，還剩{hero.Role.Items.GetValueOrDefault(FlightTicket)}張。");
        }
        Go(world, hero, scene, Beside(world.Place(hero.Session.Server, scene), wish));
    }

    /// <summary>A place a step from whoever stands where somebody arrives; left and right come first.</summary>
    public static Vector2 Beside(Place place, Vector2 wish)
    {
        bool IsTaken(Vector2 at) => place.People.Any(other => Vector2.Distance(other.At, at) < Step / 2);
        if (place.People.FirstOrDefault(other => Vector2.Distance(other.At, wish) < Step) is not { At: var host }) return wish;
        ReadOnlySpan<Vector2> ways =
            [new(-Step, 0), new(Step, 0), new(0, -Step), new(0, Step), new(-Step, -Step), new(Step, -Step), new(-Step, Step), new(Step, Step)];
        foreach (var way in ways)
            if (place.Scene.CanWalk(host, host + way) && !IsTaken(host + way)) return host + way;
        return wish;
    }

    /// <summary>Puts a hero on a map; a point of (0, 0) stands for the map's own beginning.</summary>
    public static void Go(World world, Hero hero, Scene scene, Vector2 wish)
    {
        if (scene == hero.Place.Scene) hero.Depart(hero.At, world.Now + HearsOfPlace);
        hero.At = wish == Vector2.Zero ? scene.Birth : scene.Nearest(wish);
        hero.Collecting = null;
        if (scene == hero.Place.Scene) hero.Place.Blink(hero);
        else
        {
            hero.Place.Leave(hero);
            hero.Place = world.Place(hero.Session.Server, scene);
            hero.Place.Heroes.Add(hero);
        }
        hero.Send(new Proto50400110 { scene_id = scene.Id, pixel_x = hero.At.X, pixel_y = hero.At.Y });
    }

    public static void Ride(World world, Hero hero, Proto11400406 request) => Ride(hero, request.is_up == 1);

    public static void Ride(Hero hero, bool rides)
    {
        if (hero.Look.mount == 0 || hero.Role.Rides == rides) return;
        hero.Role.Rides = rides;
        hero.Look.is_horse = rides ? 1 : 0;
        hero.Show(new Proto80400121 { role_id = hero.Id, is_horse = hero.Look.is_horse, speed = hero.Speed });
    }

    /// <summary>Puts the role where it really is, at once: an answer to a good step would make it jerk.</summary>
    /// <param name="from">Where its client has it.</param>
    public static void PutBack(Hero hero, Vector2 from)
    {
        hero.Depart(from, hero.Place.World.Now + HearsOfRefusal);
        hero.Send(new Proto50400109 { scene_id = hero.Place.Scene.Id, pixel_x = hero.At.X, pixel_y = hero.At.Y });
    }

    public static bool MayBound(Hero hero, Vector2 target)
    {
        var scene = hero.Place.Scene;
        // Targets come in whole units, so one may lie just beside free ground.
        if (Vector2.Distance(scene.Nearest(target), target) > Rounding) return false;
        return Vector2.Distance(hero.At, target) <= LongestBound
            || scene.Jumps.Any(jump => Vector2.Distance(jump.From, hero.At) <= jump.Radius + Tolerance && Vector2.Distance(jump.To, target) <= Tolerance);
    }

    static Vector2 Point(ProtoCoord coord) => new(coord.pixel_x, coord.pixel_y);
}
