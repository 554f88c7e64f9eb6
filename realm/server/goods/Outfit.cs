using Lanternway.Proto;

namespace Lanternway.Realm;

/// <summary>What a role wears: how it looks in it, and what that is worth in a fight.</summary>
sealed class Outfit
{
    public Outfit(Role role, IReadOnlyDictionary<int, Item> items)
    {
        var fields = new HashSet<string>();
        foreach (var item in role.Worn.Select(items.GetValueOrDefault).OfType<Item>().OrderBy(static item => item.Place))
        {
            Gear += item.Gear;
            if (item.Look is var (field, number)) Put(Look, field, !fields.Add(field) && item.LookOver != 0 ? item.LookOver : number);
            if (item.PetSkill != 0) PetSkills.Add(item.PetSkill);
        }
        Look.is_horse = Look.mount != 0 && role.Rides ? 1 : 0;
    }

    public MapPlayerStyle Look { get; } = new();

    public Gear Gear { get; }

    public List<int> PetSkills { get; } = [];

    /// <summary>Sets a field of a look by its name, as tables give it. Unknown ones change nothing.</summary>
    public static void Put(MapPlayerStyle look, string field, int number)
    {
        foreach (var info in look.Class.Fields)
            if (info.Name == field) look.Field(info.Number).Integer = number;
    }
}
