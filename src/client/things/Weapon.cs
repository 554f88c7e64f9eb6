using Lanternway.Engine;

namespace Lanternway.Client.Things;

/// <param name="type">The weapon's type among the tables' looks.</param>
public sealed class Weapon(int weaponId, int type, Node? owner) : Dress(type, Math.Max(1, weaponId), owner)
{
    /// <summary>Where it is worn.</summary>
    public const int BACK = 1, HAND = 2;

    public int weaponId = Math.Max(1, weaponId);
    public int type = type;

    private protected override bool IsOwn => ThingUtil.instance.Own?.weapon == this;
}
