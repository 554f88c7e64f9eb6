using System.Runtime.CompilerServices;
using Lanternway.Engine;

namespace Lanternway.Tests;

/// <summary>A test that begins, and leaves, with the game's state clean.</summary>
public abstract class GameTest : IDisposable
{
    /// <summary>Warnings and worse, as "Kind text".</summary>
    protected List<string> Troubles { get; } = [];

    /// <summary>Tests bring servers of their own.</summary>
    [ModuleInitializer]
    internal static void OpenNeighbourhood() => Neighbourhood.IsOpen = true;

    protected GameTest()
    {
        Log.Output = null;
        GameState.Reset();
        Log.Written += Listen;
    }

    void Listen(string text, string stack, LogKind kind)
    {
        lock (Troubles)
            if (kind > LogKind.Info) Troubles.Add($"{kind} {text}");
    }

    public virtual void Dispose()
    {
        Log.Written -= Listen;
        Clock.RealOverride = null;
        GameState.Reset();
        GC.SuppressFinalize(this);
    }
}
