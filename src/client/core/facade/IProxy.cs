namespace Lanternway.Client.Core;

/// <summary>Owns the server's messages of one subject.</summary>
public interface IProxy
{
    string ProxyName { get; }

    /// <summary>Joined the facade: the time to listen.</summary>
    void OnRegister();
}
