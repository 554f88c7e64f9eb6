using System.Numerics;
using Lanternway.Client.Fight;

namespace Lanternway.Client.Role;

/// <summary>The proxy's requests for whoever moves the role and doesn't hold the proxy. Without one nothing is sent.</summary>
public static class PlayerConnect
{
    static PlayerProxy? Proxy => Lifetime.Stay.Find<PlayerProxy>();

    public static void init(PlayerProxy proxy) => Lifetime.Stay.Keep(proxy);

    public static void sPlayerMove(List<Vector2> points) => Proxy?.sPlayerMove(points);
    public static void sPlayerMove(Vector2 point, int toward) => Proxy?.sPlayerMove(point, toward);
    public static void sPlayerAttack(AttackVO blow) => Proxy?.sPlayerAttack(blow);
    public static void sPlayerJump(int x, int y, int type) => Proxy?.sPlayerJump(x, y, type);
    public static void startCollect(long target) => Proxy?.startCollect(target);
    public static void endCollect(long target) => Proxy?.endCollect(target);
}
