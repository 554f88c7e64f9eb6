/*
 * Looks up a client's command name in a table of small actions and runs the match on the hero who
 * sent it. Requests calls Run for message 11499999 at the Playing stage. Run asks whether the
 * world allows commands; the actions don't ask again, so they must be reached through it.
 */
using System.Numerics;
using Lanternway.Proto;

namespace Lanternway.Realm;

/// <summary>Commands for whoever tries things out. They work only in a realm that listens to its own machine.</summary>
static class Commands
{
    /// <summary>
    /// Parameters arrive as the client sent them, and an action that needs a bound sets it itself.
    /// With split, 0 gives null, -1 a pause of zero and 5000 one of 1000 milliseconds.
    /// </summary>
    static readonly Dictionary<string, Action<World, Hero, Proto11499999>> Table = new()
    {
        ["blood"] = (_, hero, command) => { hero.Blood = 0; hero.Heal(Math.Max(1, command.param1)); },
        ["level"] = (world, hero, command) =>
        {
            int level = Math.Clamp(command.param1, 1, 1000);
            // Experience at the very start of the level: for 5 it is the total at which level 4
            // ends.
            hero.Role.Experience = world.Rules.Experience(level);
            Growth.Reach(hero, level);
            Growth.Add(hero, 0);
        },
        ["exp"] = (_, hero, command) => Growth.Add(hero, Math.Max(0, command.param1)),
        ["item"] = (_, hero, command) => Bag.Give(hero, command.param1, Math.Max(1, command.param2)),
        ["task"] = (_, hero, command) =>
        {
            (hero.Role.Task, hero.Role.HasTask, hero.Role.TaskCount) = (command.param1, true, 0);
            Tasks.Look(hero);
        },
        ["buff"] = (world, hero, command) => hero.Give(command.param1, Math.Max(1, command.param2), world.Now),
        ["spawn"] = (world, hero, command) =>
        {
            if (world.Rules.Monsters.TryGetValue(command.param1, out var kind)) hero.Place.Spawn(kind, hero.Place.Scene.Nearest(hero.At + new Vector2(3, 0)));
            else world.Log($"there is no monster {command.param1}");
        },
        ["go"] = (world, hero, command) =>
        {
            if (world.Rules.Scenes.Find(command.param1) is { } scene) Travel.Go(world, hero, scene, new Vector2(command.param2, command.param3));
        },
        ["die"] = (world, hero, _) =>
        {
            // One may miss.
            while (!hero.IsDead) Blow.Strike(hero, new Use(Fighting.Player, Skill.Base(hero.Role.Sex), hero.At), [(hero, 1000)], world.Now);
        },
        ["drop"] = (_, hero, _) => hero.Session.Peer.Close(),
        ["reset"] = (_, hero, _) => hero.Session.Peer.Reset(),
        ["split"] = (_, hero, command) => hero.Session.Peer.Splits = command.param1 == 0
            ? null : TimeSpan.FromMilliseconds(Math.Clamp(command.param1, 0, 1000)),
    };

    public static void Run(World world, Hero hero, Proto11499999 request)
    {
        if (!world.AllowsCommands) return;
        // Names match by exact case. The log gets at most 20 characters of an unknown one, and Min
        // keeps the range from throwing on shorter names.
        if (Table.TryGetValue(request.cmd_name, out var command)) command(world, hero, request);
        else world.Log($"there is no command {request.cmd_name[..Math.Min(request.cmd_name.Length, 20)]}");
    }
}
