namespace Lanternway.Tests.Entry;

/// <summary>A platform that writes down what it is told.</summary>
sealed class RecordingPlatform : IPlatformBridge
{
    /// <summary>"method argument"</summary>
    public List<string> Calls { get; } = [];

    public void Call(string method, object? argument) => Calls.Add($"{method} {argument}".TrimEnd());
}
