using System.Numerics;
using Lanternway.Proto;

namespace Lanternway.Realm;

/// <summary>The tasks of the people of the town: one at a time, each leading to the next.</summary>
static class Tasks
{
    // How far a task has come, as clients know it.
    const int Delivered = 0, Open = 1, Taken = 2, Done = 3, Closed = 4;

    const float Hearing = 8;

    /// <summary>All there is to know, when the role comes into the world.</summary>
    public static void List(Hero hero)
    {
        var list = new Proto51400321();
        if (Kind(hero) is { } kind) list.task_list.Add(new TaskInfo { gid = kind.Id, entry_id = kind.Id, finish = State(hero, kind),
            require_count = Progress(hero, kind) });
        hero.Send(list);
    }

    public static void Accept(World world, Hero hero, Proto11400323 request)
    {
        if (Kind(hero) is not { } kind || kind.Id != request.entry_id || State(hero, kind) != Open || !IsNear(hero, Giver(world, kind))) return;
        hero.Role.HasTask = true;
        Tell(hero, kind);
    }

    public static void HandIn(World world, Hero hero, Proto11400322 request)
    {
        if (Kind(hero) is not { } kind || kind.Id != request.entry_id || State(hero, kind) != Done || !IsNear(hero, kind.Person)) return;
        var role = hero.Role;
        (role.Task, role.HasTask, role.TaskCount) = (kind.Next, false, 0);
        if (IsBagged(world, kind)) Bag.Pay(hero, kind.Aim, kind.Count);
        hero.Send(new proto81400323 { state_list = [new TaskState { gid = kind.Id, entry_id = kind.Id, require_count = kind.Count, finish = Delivered }] });
        Reward(hero, kind);
        if (Kind(hero) is { } next) Tell(hero, next);
        else Feast.Begin(hero, world.Now);
        hero.Keep();
    }

    /// <summary>The role has killed or collected something.</summary>
    public static void Count(Hero hero, int deed, int aim)
    {
        if (Kind(hero) is not { } kind || kind.Deed != deed || kind.Aim != aim || State(hero, kind) != Taken) return;
        hero.Role.TaskCount++;
        Tell(hero, kind);
    }

    /// <summary>The role has more or less of something, or has grown: that may change what can be done.</summary>
    public static void Look(Hero hero, int item = 0)
    {
        if (Kind(hero) is { } kind && (item == 0 || item == kind.Aim && hero.Role.HasTask)) Tell(hero, kind);
    }

    /// <summary>Whether a task is behind the role.</summary>
    public static bool IsOver(Hero hero, int task)
    {
        for (int next = hero.Role.Task; next != 0; next = hero.Place.World.Rules.Tasks.GetValueOrDefault(next)?.Next ?? 0)
            if (next == task) return false;
        return true;
    }

    static TaskKind? Kind(Hero hero) => hero.Place.World.Rules.Tasks.GetValueOrDefault(hero.Role.Task);

    static int State(Hero hero, TaskKind kind)
    {
        // The first one is nobody's: the role arrives with it.
        if (!hero.Role.HasTask && Giver(hero.Place.World, kind) != 0) return hero.Level >= kind.Level ? Open : Closed;
        return Progress(hero, kind) >= kind.Count ? Done : Taken;
    }

    static int Progress(Hero hero, TaskKind kind)
    {
        if (kind.Deed == TaskKind.Talk) return kind.Count;
        long done = IsBagged(hero.Place.World, kind) ? hero.Role.Items.GetValueOrDefault(kind.Aim) : hero.Role.TaskCount;
        return (int)Math.Min(done, kind.Count);
    }

    /// <summary>Things from the bag are handed over; what grows is only gathered.</summary>
    static bool IsBagged(World world, TaskKind kind) => kind.Deed == TaskKind.Collect && !world.Rules.Plants.ContainsKey(kind.Aim);

    static int Giver(World world, TaskKind kind) => world.Rules.Tasks.Values.FirstOrDefault(before => before.Next == kind.Id)?.Person ?? 0;

    static bool IsNear(Hero hero, int person) => hero.Place.Scene.People.TryGetValue(person, out var at) && Vector2.Distance(at, hero.At) <= Hearing;

    static void Reward(Hero hero, TaskKind kind)
    {
        var items = hero.Place.World.Rules.Items;
        var award = new Proto81400322 { task_type = kind.Type };
        foreach (var (item, count) in kind.Items)
        {
            if (items.GetValueOrDefault(item)?.Suits(hero) == false) continue;
            award.awards.Add(Bag.Award(hero, item, count));
            Bag.Give(hero, item, count);
            Bag.Accompany(hero, item);
        }
        hero.Send(award);
        if (kind.Title != 0) Titles.Give(hero, kind.Title);
        if (kind.Club.Length > 0) hero.JoinClub(kind.Club);
        Growth.Add(hero, kind.Experience);
    }

    static void Tell(Hero hero, TaskKind kind) => hero.Send(new proto81400323
    {
        state_list = [new TaskState { gid = kind.Id, entry_id = kind.Id, require_count = Progress(hero, kind), finish = State(hero, kind) }],
    });
}
