namespace Lanternway.Realm;

/// <summary>What somebody wears, added up. Health counts in points, everything else in percent.</summary>
readonly record struct Gear(int Attack, int Defence, int Crit, int Hit, int Dodge, int Health)
{
    public static Gear operator +(Gear a, Gear b) =>
        new(a.Attack + b.Attack, a.Defence + b.Defence, a.Crit + b.Crit, a.Hit + b.Hit, a.Dodge + b.Dodge, a.Health + b.Health);
}
