namespace Lanternway.Realm.Roles;

/// <summary>What a level means.</summary>
static class Growth
{
    public static long MaxBlood(int level) => 900 + 100 * level;
}
