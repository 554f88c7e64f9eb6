/*
 * Tracks one scene from request to end: Begin starts the optional preparation on the thread pool,
 * Scenes.Step waits for IsReady, then calls Finish or Fail.
 */
namespace Lanternway.Engine;

/// <summary>A scene on its way.</summary>
public sealed class SceneLoad : IPending
{
    Task? _prepared;

    internal SceneLoad(string name, bool onTop, int priority)
    {
        Name = name;
        IsOnTop = onTop;
        Priority = priority;
    }

    public string Name { get; }
    public bool IsOnTop { get; }
    public int Priority { get; set; }
    public bool IsDone { get; private set; }

    /// <summary>The scene once it stands; null before, and when it failed.</summary>
    public Scene? Scene { get; private set; }

    /// <summary>0 to 1.</summary>
    public float Progress => IsDone ? 1 : IsReady ? 0.9f : 0.4f;

    /// <summary>
    /// A faulted task counts as completed too, so Fault must be checked before building.
    /// </summary>
    internal bool IsReady => _prepared is null or { IsCompleted: true };
    internal string? Fault => _prepared is { IsFaulted: true } ? _prepared.Exception!.InnerException!.Message : null;

    internal void Begin(Func<Task>? prepare) => _prepared = prepare == null ? null : Task.Run(prepare);

    internal void Finish(Scene scene)
    {
        Scene = scene;
        IsDone = true;
    }

    internal void Fail(string reason)
    {
        Log.Warn($"scene {Name}: {reason}");
        // Done without a scene, so whoever waits on the load goes on.
        IsDone = true;
    }
}
