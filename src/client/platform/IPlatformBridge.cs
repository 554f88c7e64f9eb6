namespace Lanternway.Client.Platform;

/// <summary>The way out to a platform that brings accounts, payment or a voice. It answers by calling the operations of the
/// node "SDKInterface" by name, on the main thread.</summary>
public interface IPlatformBridge
{
    /// <param name="argument">A text, a whole number, or null for none.</param>
    void Call(string method, object? argument);
}
