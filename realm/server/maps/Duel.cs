using System.Numerics;
using Lanternway.Proto;

namespace Lanternway.Realm;

/// <summary>
/// A match on the marsh's islet, which clients play by themselves. The realm only opens the way there and back, and nobody
/// else may choose a map.
/// </summary>
static class Duel
{
    /// <summary>The kind of way that a request asks for.</summary>
    public const int Way = 1;

    const int Marsh = 10002, Town = 10001, Watchman = 10014, Rival = 6001, FirstFight = 1004;
    const float Near = 8;
    const double Lasts = 12; // a match takes fifteen seconds; less is none
    const int Learnt = 150;

    const double Forgotten = 600; // seconds: whoever comes back after a lost connection is told how it ended, and asks for the way back
    const float Islet = 7;

    static readonly Vector2 Ring = new(20, 21), Gate = new(102, 32);

    public static void Change(World world, Hero hero, Proto10400111 request)
    {
        var here = hero.Place.Scene;
        if (request.scene_id == Marsh && here.People.TryGetValue(Watchman, out var at) && Vector2.Distance(at, hero.At) <= Near
            && Tasks.IsOver(hero, FirstFight))
        {
            hero.Role.DuelSince = world.Now;
            Travel.Go(world, hero, world.Rules.Scenes.Find(Marsh)!, Ring);
        }
        else if (request.scene_id == Town && hero.Role.DuelSince is { } since)
        {
            hero.Role.DuelSince = null;
            if (world.Now >= since + Lasts) End(hero, world.Now);
            Travel.Go(world, hero, world.Rules.Scenes.Find(Town)!, Gate);
            // The match was a show: this is how the role really is.
            hero.Send(new Proto80400110 { id = hero.Id, blood = hero.Blood, max_blood = hero.MaxBlood });
        }
        else hero.Session.Refuse(10400111, Refusal.NoWay);
    }

    /// <summary>Whoever comes into the world on the islet without a match stands at the gate instead.</summary>
    public static void Settle(World world, Role role)
    {
        if (role.Scene != Marsh || Vector2.Distance(new(role.X, role.Y), Ring) > Islet || world.Now < role.DuelSince + Forgotten) return;
        (role.DuelSince, role.Scene, role.X, role.Y) = (null, Town, Gate.X, Gate.Y);
    }

    static void End(Hero hero, double now)
    {
        hero.Place.Others.Find(other => other.Id == Rival)?.Insist("tie", now);
        if (hero.Role.HasDuelled) return;
        hero.Role.HasDuelled = true;
        Growth.Add(hero, Learnt);
    }
}
