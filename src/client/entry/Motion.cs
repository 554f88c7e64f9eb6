using System.Numerics;
using Lanternway.Engine;

namespace Lanternway.Client.Entry;

/// <summary>Lets a view rise into sight, and fade faster than it came. While it goes it can't be pressed any more.</summary>
sealed class Motion : Component
{
    const float ComeTime = 0.17f, GoTime = 0.1f, Rise = 10;

    Vector3 _home;
    float _shown;
    bool _isComing;

    /// <summary>Shows a node, with motion when it was hidden.</summary>
    public static void Come(Node node)
    {
        var motion = Of(node);
        if (node.Active && motion._isComing) return;
        if (!node.Active) motion._shown = 0;
        node.Active = true;
        motion.Begin(isComing: true);
    }

    /// <summary>Hides a node.</summary>
    public static void Go(Node node)
    {
        if (node.ActiveInTree) Of(node).Begin(isComing: false);
        else node.Active = false;
    }

    /// <summary>Whether a view is there to stay.</summary>
    public static bool IsShown(Node node) => node.ActiveInTree && node.Get<Motion>() is not { _isComing: false };

    static Motion Of(Node node)
    {
        if (node.Get<Motion>() is { } known) return known;
        var motion = node.Add<Motion>();
        (motion._home, motion._shown, motion._isComing) = (node.LocalPosition, node.Active ? 1 : 0, node.Active);
        return motion;
    }

    void Begin(bool isComing)
    {
        _isComing = isComing;
        foreach (var box in Node.GetBelow<BoxCollider>(inactiveToo: true)) box.Enabled = isComing;
        Show();
    }

    protected override void OnFrame()
    {
        if (_isComing ? _shown >= 1 : _shown <= 0) return;
        _shown = Math.Clamp(_shown + (_isComing ? Clock.Delta / ComeTime : -Clock.Delta / GoTime), 0, 1);
        Show();
        if (_shown <= 0) Node.Active = false;
    }

    void Show()
    {
        var share = Easing.EaseOut.Apply(_shown);
        foreach (var panel in Node.GetBelow<Panel>(inactiveToo: true)) panel.Alpha = share;
        if (_isComing) Node.LocalPosition = _home - new Vector3(0, Rise * (1 - share), 0);
    }
}
