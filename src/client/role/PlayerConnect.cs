using System.Numerics;

namespace Lanternway.Client.Role;

/// <summary>The proxy's requests for whoever moves the role and doesn't hold the proxy. Without one nothing is sent.</summary>
public static class PlayerConnect
{
    static PlayerProxy? _proxy;

    public static void init(PlayerProxy? proxy) => _proxy = proxy;

    public static void sPlayerMove(IReadOnlyList<Vector2> points, int toward) => _proxy?.sPlayerMove(points, toward);
    public static void sPlayerJump(int x, int y, int type) => _proxy?.sPlayerJump(x, y, type);
}
