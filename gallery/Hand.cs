using System.Collections;
using System.Numerics;
using Lanternway.Engine;

namespace Lanternway.Client.Gallery;

/// <summary>The hand of a scripted player: it points, types, takes pictures and keeps the score. Its steps are routines:
/// <c>yield return hand.Click(node)</c>.</summary>
public sealed class Hand(string? pictureFolder)
{
    int _pictures;

    /// <summary>Where a person looks on: ends the routine before the first click, which is theirs.</summary>
    public Action? GivesWay { get; init; }

    /// <summary>Takes a picture in the place of the hand.</summary>
    public Action? Poses { get; init; }

    public List<string> Faults { get; } = [];
    public int Passed { get; private set; }

    /// <summary>Notes a check. A failed one is named in the end and stops nothing.</summary>
    public void Check(bool isRight, string what)
    {
        if (isRight) Passed++;
        else
        {
            Faults.Add(what);
            Log.Warn("failed: " + what);
        }
    }

    public IEnumerator Click(Node node) => Click(PlaceOf(node));

    public IEnumerator Click(Vector2 at)
    {
        yield return GiveWay();
        Robot.Move(at);
        yield return null;
        Robot.Press(at);
        yield return 0.08f;
        Robot.Release(at);
        yield return 0.08f;
    }

    public IEnumerator Drag(Vector2 from, Vector2 to, float seconds = 0.4f)
    {
        yield return GiveWay();
        Robot.Move(from);
        yield return null;
        Robot.Press(from);
        yield return null;
        for (var gone = 0f; gone < seconds; gone += Clock.Delta)
        {
            Robot.Move(Vector2.Lerp(from, to, gone / seconds));
            yield return null;
        }
        Robot.Move(to);
        yield return null;
        Robot.Release(to);
        yield return null;
    }

    IEnumerator GiveWay()
    {
        if (GivesWay == null) yield break;
        GivesWay();
        yield return null;
    }

    public IEnumerator Type(string text)
    {
        Robot.Type(text);
        yield return 0.05f;
    }

    public IEnumerator Press(Key key, KeyModifiers modifiers = KeyModifiers.None)
    {
        Robot.Key(key, true, modifiers);
        yield return null;
        Robot.Key(key, false, modifiers);
        yield return null;
    }

    /// <summary>Waits until something is so; a failed check after the time given.</summary>
    public IEnumerator Until(Func<bool> isSo, string what, float seconds = 10)
    {
        var end = Clock.Real + seconds;
        while (!isSo() && Clock.Real < end) yield return null;
        Check(isSo(), what);
    }

    /// <summary>Saves the next picture under a number and a name. Bodies that weren't in the last one stand still in the first frame that shows
    /// them, so it is the second that counts.</summary>
    public IEnumerator Picture(string name)
    {
        if (Poses != null)
        {
            Poses();
            yield return null;
        }
        if (pictureFolder == null) yield break;
        var path = Path.Combine(pictureFolder, $"{++_pictures:00}-{name}.png");
        var (isDone, isFirst) = (false, true);
        var isSmooth = Quality.IsSmooth;
        Quality.IsSmooth = true;
        void Save()
        {
            if (isFirst)
            {
                isFirst = false;
                return;
            }
            App.FrameDrawn -= Save;
            Quality.IsSmooth = isSmooth;
            isDone = true;
            Display.Capture(path);
        }
        App.FrameDrawn += Save;
        while (!isDone) yield return null;
    }

    /// <summary>Where a node shows on the screen: through the camera that shows its layer.</summary>
    public static Vector2 PlaceOf(Node node)
    {
        var camera = Cameras().FirstOrDefault(c => c.Target == null && (c.Layers >> node.Layer & 1) != 0);
        if (camera == null) throw new InvalidOperationException($"no camera shows {node.Name}");
        var at = camera.ToScreen(node.Position);
        return new(at.X, at.Y);
    }

    static IEnumerable<Camera> Cameras() => Scenes.AllRoots().SelectMany(static root => root.GetBelow<Camera>()).OrderByDescending(static c => c.Depth);
}
