/*
 * Answers the requests that take a client from the gateway to a hero on a map, and takes the hero
 * off again. ShowWay and Login check the ticket through Admit, which writes account, server and
 * issue time into the session; Create and Play rely on these, so Login has to come first. The
 * stage becomes Lobby in Login, Playing in Play and Left in Leave. Play makes the hero and sends
 * its record; Greet sends the rest once the client can take it.
 */
using System.Globalization;
using Lanternway.Proto;

namespace Lanternway.Realm;

/// <summary>The road from the gateway into the world.</summary>
static class Entry
{
    const int MostRoles = 4;
    const int LoggedInElsewhere = 1;

    public static void ShowWay(World world, Session session, Proto10700101 request)
    {
        if (Admit(world, session, 10700101, request.account, request.session, request.tick))
            session.Send(new Proto50700101 { gate_ip = session.Peer.Here, gate_port = world.Port });
    }

    public static void Heartbeat(World world, Session session, Proto10999999 request) =>
        session.Send(new Proto50999999 { msec = request.msec });

    public static void Login(World world, Session session, Proto10600101 request)
    {
        if (!Admit(world, session, 10600101, request.account, request.session, request.tick)) return;
        session.Stage = Stage.Lobby;
        var roles = world.Roles.Of(session.Account, session.Server);
        // The role played last is named; without any roles MaxBy gives null and the id is 0.
        var answer = new Proto50600101 { role_id = roles.MaxBy(role => role.LastPlayed)?.Id ?? 0 };
        foreach (var role in roles)
            answer.role_list.Add(new ProtoGateRole { role_id = role.Id, name = role.Name, level = role.Level, sex = role.Sex, career = Person.CareerOf(role.Sex) });
        session.Send(answer);
    }

    /// <summary>
    /// The name is free at this moment but not reserved, so Create checks it again.
    /// </summary>
    public static void SuggestName(World world, Session session, Proto10600105 request) =>
        session.Send(new Proto50600105 { name = RoleNames.Suggest(request.sex, name => IsTaken(world, name)) });

    public static void Create(World world, Session session, Proto10600102 request)
    {
        var name = request.name;
        // The first reason that holds is the only one told, so a bad name is never reported as
        // taken.
        Refusal? why = !RoleNames.IsFine(name) ? Refusal.BadName
            : IsTaken(world, name) ? Refusal.NameTaken
            : !MayCreate(world.Roles.Of(session.Account, session.Server)) ? Refusal.TooManyRoles
            : world.Roles.IsFull ? Refusal.ServerClosed
            : null;
        if (why != null)
        {
            session.Refuse(10600102, why.Value);
            return;
        }
        var start = world.Rules.Scenes.First;
        // Anything but 2 counts as 1.
        int sex = request.sex == 2 ? 2 : 1;
        var role = world.Roles.Create(id => new Role
        {
            Id = id,
            Account = session.Account,
            Server = session.Server,
            Name = name,
            Sex = sex,
            Created = DateTimeOffset.UtcNow.ToUnixTimeSeconds(),
            Scene = start.Id,
            X = start.Landing.X,
            Y = start.Landing.Y,
            Blood = Growth.MaxBlood(1),
            Items = Bag.First(sex),
        });
        session.Send(new Proto50600102 { role_id = role.Id });
    }

    public static void Play(World world, Session session, Proto10600103 request)
    {
        var role = world.Roles.Find(request.role_id);
        // The id is the client's word, so the role must match the account and server that Admit
        // wrote down. A missing role and somebody else's get the same refusal.
        if (role == null || role.Account != session.Account || role.Server != session.Server)
        {
            session.Refuse(10600103, Refusal.NoRole);
            return;
        }
        // The old connection of a reconnect may not know yet that it is dead.
        if (world.Heroes.FirstOrDefault(hero => hero.Id == role.Id) is { } before)
        {
            // Two clients that both reconnect would push each other out for ever: the later login wins.
            if (before.Session.Issued > session.Issued)
            {
                // With 200 inside and 100 here, this one is refused. Equal times pass, so a client
                // can reconnect with the same ticket.
                session.Refuse(10600103, Refusal.Ticket);
                session.Send(new Proto50999999 { drop_reason = LoggedInElsewhere });
                session.Peer.Close();
                return;
            }
            before.Send(new Proto50999999 { drop_reason = LoggedInElsewhere });
            before.Session.Peer.Close();
            // Done now rather than when the old connection ends: the old hero has to be off its
            // map and kept before a second one is made from the same role. The old session loses
            // its hero too, so another Leave for it does nothing.
            Leave(world, before.Session);
        }
        Duel.Settle(world, role);
        var scene = world.Rules.Scenes.Find(role.Scene) ?? world.Rules.Scenes.First;
        var hero = new Hero(role, session, world.Place(role.Server, scene));
        // When the first scene stands in for one that is gone, the stored point belongs to another
        // map, so Birth is used as it is for the dead, with full blood.
        if (hero.IsDead || scene.Id != role.Scene) (hero.At, hero.Blood) = (scene.Birth, hero.MaxBlood);
        hero.At = scene.Nearest(hero.At); // the map may have changed since
        hero.Place.Heroes.Add(hero);
        (session.Hero, session.Stage) = (hero, Stage.Playing);
        role.LastPlayed = DateTimeOffset.UtcNow.ToUnixTimeMilliseconds();
        hero.Keep();
        // An id without a body: the frame is just the 8 bytes of its header.
        session.Peer.Send(50600103);
        // Nothing more until the client asks: what is sent while it loads its scene is lost.
        session.Send(RoleRecord.Own(hero));
    }

    /// <summary>The client's scene listens now: clock, attributes, skills, money.</summary>
    public static void Greet(World world, Hero hero)
    {
        hero.Send(new Proto81401706 { ticks = DateTimeOffset.UtcNow.ToUnixTimeSeconds() });
        hero.Send(new Proto81407001 { player_property = RoleRecord.Attributes(hero) });
        hero.Send(new Proto81407002 { skill_list = [.. Growth.Skills(hero), .. Growth.PetSkills(hero)] });
        hero.Send(Bag.Purse(hero.Role));
        if (hero.Picture != 0) hero.Send(new proto51407016 { id = hero.Id, picture = hero.Picture });
        Titles.List(hero);
        Tasks.List(hero);
        hero.Send(new proto80400003 { shield_word = Talk.Unwanted });
        foreach (var step in hero.Role.Guides) hero.Send(new proto81401707 { name = step });
    }

    /// <summary>A step of the newcomer's guide is taken, and need not be shown again.</summary>
    public static void Learn(World world, Hero hero, proto11401707 request)
    {
        var steps = hero.Role.Guides;
        // Takes names of 1 to 39 characters, none twice and 100 at most, and drops others without
        // an answer, so that a client can't make its role grow without end.
        if (request.name.Length is > 0 and < 40 && steps.Count < 100 && !steps.Contains(request.name)) steps.Add(request.name);
    }

    public static void Clock(World world, Session session, proto10600106 request)
    {
        var now = DateTimeOffset.Now;
        // The seconds don't depend on a time zone, but the hour is this machine's own: 12:00 UTC
        // gives 20 where the clock is 8 hours ahead.
        session.Send(new proto50600106 { nowseconds = now.ToUnixTimeSeconds(), hour = now.Hour });
    }

    public static void Leave(World world, Session session)
    {
        // May be called twice, or for a session that never played: without a hero nothing is done
        // and the stage stays.
        if (session.Hero is not { } hero) return;
        session.Hero = null;
        session.Stage = Stage.Left;
        hero.Place.Leave(hero);
        hero.Keep();
    }

    static bool IsTaken(World world, string name) => world.Roles.IsTaken(name) || world.Rules.Others.Any(other => other.Name == name);

    // A third role needs one above level 220, a fourth one above 250.
    static bool MayCreate(List<Role> roles) => roles.Count switch
    {
        < 2 => true,
        2 => roles.Exists(role => role.Level > 220),
        < MostRoles => roles.Exists(role => role.Level > 250),
        _ => false,
    };

    /// <summary>
    /// The ticket comes first because checking it yields the server, whose opening is looked at
    /// next. On failure the refusal is sent and the connection closed here, so callers only have to
    /// return. The session is written to on success alone, and tick is parsed only after Check has
    /// accepted it.
    /// </summary>
    static bool Admit(World world, Session session, int request, string account, string ticket, string tick)
    {
        var server = world.Tickets.Check(account, ticket, tick);
        Refusal? why = server == null ? Refusal.Ticket : !ListedServer.Find(server.Value).IsOpen ? Refusal.ServerClosed : null;
        if (why != null)
        {
            session.Refuse(request, why.Value);
            session.Peer.Close();
            return false;
        }
        (session.Account, session.Server, session.Issued) = (account, server!.Value, long.Parse(tick, CultureInfo.InvariantCulture));
        return true;
    }
}
