namespace Lanternway.Client.Entry;

/// <summary>A kind of role that one can choose.</summary>
/// <param name="lanIndex">The text of its first skill; the others follow. Their icons have the same numbers.</param>
public sealed class RoleListData(int id, int lanIndex)
{
    public int id = id, lanIndex = lanIndex;
    public bool selected;
}
