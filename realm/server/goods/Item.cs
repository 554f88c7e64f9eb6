using System.Text.Json.Nodes;

namespace Lanternway.Realm;

/// <summary>A row of the item table, as far as the server needs it.</summary>
sealed class Item(int id, JsonNode row)
{
    /// <summary>Kinds of money are items too.</summary>
    public const int Jade = 102001, BoundJade = 103001, Honour = 104001, Copper = 105001;

    /// <summary>In bound jade.</summary>
    public const int RevivalPrice = 200;

    public int Id => id;

    public int Color { get; } = row.Whole("color");

    public int Level { get; } = row.Whole("need_level");

    /// <summary>The sex that can use it; 0 for both.</summary>
    public int Sex { get; } = row.Whole("need_career");

    public bool Suits(Person person) => Sex == 0 || Sex == person.Sex;

    /// <summary>Blood that one of it gives back.</summary>
    public int Heals { get; } = row.Whole("effect") == 0 ? 0 : row.Whole("propert1");

    /// <summary>The field of the look that it changes when it is worn, and the number it gives that field.</summary>
    public (string Field, int Number)? Look { get; } = row.Text("look").Split(',') is [var field, var number] ? (field, int.Parse(number)) : null;

    /// <summary>The number in its place when something else that is worn has given that field one: a helmet over a robe.</summary>
    public int LookOver { get; } = row.Whole("look_over");

    /// <summary>What it is worth when it is worn.</summary>
    public Gear Gear { get; } = new(row.Whole("attack"), row.Whole("defence"), row.Whole("crit"), row.Whole("hit"), row.Whole("dodge"), row.Whole("health"));

    /// <summary>Where it is worn: things of one place replace each other. 0 for what isn't worn.</summary>
    public int Place { get; } = row.Whole("place", row.Whole("is_equip") == 1 ? row.Whole("sub_type") : 0);

    /// <summary>The skill of the pet that it calls.</summary>
    public int PetSkill { get; } = row.Whole("pet_skill");

    /// <summary>Where it brings whoever uses it: a map's beginning.</summary>
    public int LeadsTo { get; } = row.Whole("leads_to");

    /// <summary>What is in it, one for each time that one is opened; the last for all times after.</summary>
    public IReadOnlyList<(int Item, int Count)> Holds { get; } = [.. row.Groups("holds").Select(gift => ((int)gift[0], (int)gift[^1]))];

    public static bool IsPurse(int item) => item is Jade or BoundJade or Honour or Copper;
}
