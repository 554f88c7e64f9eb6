namespace Lanternway.Client.Platform;

/// <summary>The platforms that bring accounts and payment of their own; 0 is none.</summary>
public enum SDKPlatformType
{
    yijie = 1,
    marvek = 2,
    vadarava = 3,
}
