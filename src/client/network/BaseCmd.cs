/*
 * Carries only a message id; Connection sends it with an empty body.
 */
namespace Lanternway.Client.Network;

public sealed class BaseCmd(int id) : ICmd
{
    int _id = id;

    public int getTypeId() => _id;
    public void setTypeId(int id) => _id = id;
}
