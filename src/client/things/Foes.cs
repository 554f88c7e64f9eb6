namespace Lanternway.Client.Things;

/// <summary>Whom the own role fights on this map, and who fights it. Players among them are seen whatever the settings hide: nobody is to
/// fight a mere name.</summary>
sealed class Foes
{
    readonly HashSet<long> _ids = [];

    public static Foes Here => Lifetime.Map.Own<Foes>();

    public bool Has(long id) => _ids.Contains(id);
    public void Add(long id) => _ids.Add(id);

    /// <summary>Somebody has hurt somebody.</summary>
    public void Heed(long attacker, long target)
    {
        var own = PlayerData.getInstance().data?.roleId;
        if (attacker == own) Add(target);
        else if (target == own) Add(attacker);
    }
}
