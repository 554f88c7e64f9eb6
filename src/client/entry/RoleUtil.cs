/*
 * Keeps one address and port for the whole program, local until set.
 */
namespace Lanternway.Client.Entry;

/// <summary>The chosen server's gateway.</summary>
public static class RoleUtil
{
    public static string gatewayIP { get; set; } = "127.0.0.1";
    public static int gatewayPort { get; set; } = 10511;
}
