/*
 * Holds one integer type id, set at construction and replaceable later.
 */
namespace Lanternway.Client.Core;

public sealed class BaseCmd(int id) : ICmd
{
    int _id = id;

    public int getTypeId() => _id;
    public void setTypeId(int id) => _id = id;
}
