namespace Lanternway.Client.Platform;

/// <summary>A plain desktop has nothing to be told.</summary>
sealed class NoPlatform : IPlatformBridge
{
    public void Call(string method, object? argument) { }
}
