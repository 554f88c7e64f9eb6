using System.Numerics;
using Lanternway.Proto;

namespace Lanternway.Realm;

/// <summary>A map with who and what is on it. Maps are small: everybody on one is in view of everybody else.</summary>
sealed class Place
{
    const int Pack = 4; // ordinary monsters live in packs
    const float PackRadius = 5;
    const double Corpse = 2, Regrow = 20, DropOwned = 30, DropLasts = 60, MapNews = 2;

    readonly List<Monster> _monsters = [];
    readonly List<Plant> _plants = [];
    readonly List<Drop> _drops = [];
    readonly List<(double When, Action What)> _later = [];
    double _nextNews;

    public Place(World world, int server, Scene scene)
    {
        (World, Server, Scene) = (world, server, scene);
        Others = [.. world.Rules.Others.Where(kind => kind.Map == scene.Id).Select(kind => new Wanderer(kind, this))];
        foreach (var (kind, at) in scene.Lairs)
            if (world.Rules.Monsters.TryGetValue(kind, out var monster))
                for (int i = 0; i < (monster.IsBoss ? 1 : Pack); i++) Spawn(monster, i == 0 ? at : Den(monster, at));
        foreach (var (kind, at) in scene.Beds)
            if (world.Rules.Plants.TryGetValue(kind, out var plant)) Grow(plant, scene.Nearest(at));
    }

    public World World { get; }

    /// <summary>The listed server whose roles meet here.</summary>
    public int Server { get; }

    public Scene Scene { get; }

    public List<Hero> Heroes { get; } = [];

    /// <summary>Those whom the realm plays itself.</summary>
    public List<Wanderer> Others { get; }

    public IEnumerable<Person> People => Heroes.Concat<Person>(Others);

    public IReadOnlyList<Monster> Monsters => _monsters;

    /// <summary>Tells everybody who shows this map.</summary>
    public void Tell(ProtoMessage message, Hero? except = null)
    {
        if (!Heroes.Exists(hero => hero.IsShown && hero != except)) return;
        var body = message.Serialize();
        foreach (var hero in Heroes)
            if (hero.IsShown && hero != except) hero.Session.Peer.Send(message.Class.MessageId, body);
    }

    /// <summary>Tells a hero, whose client shows the map now, what is on it. May be asked again.</summary>
    public void Show(Hero hero)
    {
        hero.Remind();
        hero.Send(MonsterList());
        hero.Send(new Proto80400111 { ai_list = [.. _monsters.Select(monster => monster.Record()), .. _plants.Select(plant => plant.Record(Scene.Id))] });
        hero.Send(new Proto80400112 { drop_list = [.. _drops.Select(drop => drop.Record())] });
        hero.Send(new Proto80400102 { player_list = [.. People.Where(other => other.IsShown && other != hero).Select(other => other.Seen())] });
        hero.Send(new Proto80400110 { id = hero.Id, blood = hero.Blood, max_blood = hero.MaxBlood }); // it may have healed while nobody was told
        if (hero.IsShown) return;
        Tell(new Proto80400102 { player_list = [hero.Seen()] }, except: hero);
        hero.IsShown = true;
        hero.Arrive();
    }

    /// <summary>With it a client forgets monsters that died while it wasn't connected.</summary>
    public proto50400208 MonsterList() => new() { mon_list = [.. _monsters.Select(monster => monster.Id)] };

    /// <summary>A hero is suddenly elsewhere on the map: others must not see it run there.</summary>
    public void Blink(Hero hero)
    {
        if (!hero.IsShown) return;
        Tell(new Proto80400104 { mover_list = [hero.Id] }, except: hero);
        Tell(new Proto80400102 { player_list = [hero.Seen()] }, except: hero);
    }

    public void Leave(Hero hero)
    {
        if (!Heroes.Remove(hero)) return;
        hero.IsShown = false;
        Gone(hero.Id);
    }

    public void Join(Wanderer wanderer)
    {
        Others.Add(wanderer);
        Tell(new Proto80400102 { player_list = [wanderer.Seen()] });
    }

    public void Part(Wanderer wanderer)
    {
        if (Others.Remove(wanderer)) Gone(wanderer.Id);
    }

    public void Step(double now)
    {
        foreach (var hero in Heroes) hero.Step(now);
        // Nobody looks: let them stand.
        if (Heroes.Count > 0)
            foreach (var monster in _monsters.ToArray()) monster.Step(now);
        foreach (var wanderer in Others.ToArray())
            if (Heroes.Count > 0 || wanderer.IsGuest) wanderer.Step(now); // others may miss a guest at home
        for (int i = 0; i < _later.Count;)
        {
            var (when, what) = _later[i];
            if (when > now) i++;
            else
            {
                _later.RemoveAt(i);
                what();
            }
        }
        if (now < _nextNews) return;
        _nextNews = now + MapNews;
        Tell(new Proto80400205 { player_plist = [.. People.Select(person => new PlayerPosition { player_id = person.Id, pos_x = person.At.X,
            pos_y = person.At.Y })] });
    }

    public Monster Spawn(MonsterKind kind, Vector2 at) => Admit(new Monster(World.NextMonster(), kind, at, this), at);

    /// <summary>Another one comes after a monster that has fallen, clear of whoever stands at its place by then.</summary>
    void Replace(Monster fallen)
    {
        var next = new Monster(World.NextMonster(), fallen.Kind, fallen.Home, this);
        next.Succeed(fallen);
        Admit(next, Footing.Clear(next, fallen.Home));
    }

    Monster Admit(Monster monster, Vector2 at)
    {
        (monster.Blood, monster.Toward) = (monster.MaxBlood, World.Chance.Next(-180, 180));
        monster.Appear(at);
        _monsters.Add(monster);
        Tell(new Proto80400111 { ai_list = [monster.Record()] });
        return monster;
    }

    /// <summary>A monster has died: it lies there for a moment, leaves something to each who has struck it, and another one comes in time.</summary>
    public void Bury(Monster monster, double now)
    {
        monster.Step(now); // its last: whatever it felt is over
        _monsters.Remove(monster);
        Later(now + Corpse, () => Gone(monster.Id));
        Later(now + monster.Kind.Returns, () => Replace(monster));
        // Friends share, whoever strikes last. Somebody who has left the game and come back is the same hunter.
        foreach (var hero in Heroes.Where(hero => monster.Hunters.Any(hunter => hunter.Id == hero.Id)))
        {
            Tasks.Count(hero, TaskKind.Kill, monster.Kind.Id);
            foreach (var (item, count) in Loot.Of(monster.Kind, World.Chance))
                if (World.Rules.Items.GetValueOrDefault(item)?.Suits(hero) != false) Drop(item, count, monster, hero, now);
            Growth.Add(hero, monster.Kind.Experience);
        }
    }

    /// <summary>A place in a lair that is clear of whoever lives there already.</summary>
    Vector2 Den(MonsterKind kind, Vector2 lair)
    {
        var den = Near(lair);
        for (int tries = 0; tries < 20 && _monsters.Exists(other => Vector2.Distance(den, other.Home) < kind.Girth + other.Girth); tries++) den = Near(lair);
        return den;
    }

    public Drop? FindDrop(long id) => _drops.Find(drop => drop.Id == id);

    public void Take(Drop drop)
    {
        if (_drops.Remove(drop)) Gone(drop.Id);
    }

    public Plant? FindPlant(long id) => _plants.Find(plant => plant.Id == id);

    public void Take(Plant plant, double now)
    {
        if (!_plants.Remove(plant)) return;
        Gone(plant.Id);
        Later(now + Regrow, () => Grow(plant.Kind, plant.At));
    }

    void Grow(PlantKind kind, Vector2 at)
    {
        var plant = new Plant(World.NextMonster(), kind, at);
        _plants.Add(plant);
        Tell(new Proto80400111 { ai_list = [plant.Record(Scene.Id)] });
    }

    void Drop(int item, long count, Monster from, Hero owner, double now)
    {
        bool isForAll = World.Rules.Items.GetValueOrDefault(item)?.Heals > 0; // whoever needs it may have it
        var drop = new Drop(World.NextDrop(), item, count, Near(from.At, 1.5f), from.At, from.Kind.Type) { Owner = isForAll ? 0 : owner.Id };
        _drops.Add(drop);
        Tell(new Proto80400112 { drop_list = [drop.Record()] });
        Later(now + DropLasts, () => Take(drop));
        if (drop.Owner != 0) Later(now + DropOwned, () => Release(drop));
    }

    /// <summary>Its owner doesn't want it.</summary>
    void Release(Drop drop)
    {
        if (!_drops.Contains(drop)) return;
        drop.Owner = 0;
        Tell(new Proto80400112 { drop_list = [drop.Record()] });
    }

    /// <summary>Does something in a coming step, after what was to be done before it.</summary>
    public void Later(double when, Action what) => _later.Add((when, what));

    void Gone(long id) => Tell(new Proto80400104 { mover_list = [id] });

    /// <summary>A free point around another one that can be walked to from there.</summary>
    Vector2 Near(Vector2 middle, float radius = PackRadius)
    {
        for (int tries = 0; tries < 20; tries++)
        {
            var (sin, cos) = MathF.SinCos(World.Chance.NextSingle() * MathF.Tau);
            var point = middle + new Vector2(cos, sin) * radius * (0.4f + 0.6f * World.Chance.NextSingle());
            if (Scene.CanStand(point) && Scene.CanWalk(middle, point)) return point;
        }
        return middle;
    }
}
