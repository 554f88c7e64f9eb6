using System.Numerics;

namespace Lanternway.Client.World;

/// <summary>A map's floor falls into areas that nobody can walk between; this knows the jumps that join them.</summary>
public sealed class MapDivider
{
    public static MapDivider instance => Lifetime.Map.Own<MapDivider>();

    /// <summary>The current scene's jumps by their keys' order.</summary>
    public IReadOnlyList<JumpPoint> jumpList { get; private set; } = [];

    /// <summary>Takes over the jumps of the scene whose map has just become the current one.</summary>
    public void updateMapDivider()
    {
        var jumps = MapUtil.getJumps(MapView.RoleScene());
        jumpList =
        [
            .. JsonUtil.getKeys(jumps).Select(key => (key, entry: JsonUtil.getMiniObject(jumps, key)))
                .Where(static jump => jump.entry != null).Select(static jump => JumpPoint.Read(jump.key, jump.entry!)),
        ];
    }

    /// <summary>The fewest jumps from one area to another; none when they are the same, null when there is no way.</summary>
    public List<LinkStruct>? findPath(int start, int end)
    {
        if (start == end) return [];
        var reached = new HashSet<int> { start };
        var open = new Queue<LinkStruct>([new(start, null, null)]);
        while (open.TryDequeue(out var step))
        {
            foreach (var jump in jumpList)
            {
                if (jump.from != step.curData || !reached.Add(jump.jumpTo)) continue;
                var next = new LinkStruct(jump.jumpTo, jump.key, step);
                if (next.curData == end) return Trace(next);
                open.Enqueue(next);
            }
        }
        return null;
    }

    static List<LinkStruct> Trace(LinkStruct last)
    {
        var path = new List<LinkStruct>();
        for (var step = last; step.parent != null; step = step.parent) path.Add(step);
        path.Reverse();
        return path;
    }

    /// <summary>The jump whose circle holds a position, or null.</summary>
    public JumpPoint? findJumpPoint(float x, float y)
    {
        // Asked with every step: no garbage.
        for (var i = 0; i < jumpList.Count; i++)
            if (jumpList[i].Contains(x, y)) return jumpList[i];
        return null;
    }

    public JumpPoint? getJumpPointData(string? key) => jumpList.FirstOrDefault(jump => jump.key == key);

    /// <summary>Whole numbers joined by "|".</summary>
    public static List<int> split_string(string text) => [.. MapUtil.Numbers(text, 1).Select(static n => n[0])];

    /// <summary>Pairs such as "0,50|5000,30".</summary>
    public static List<Vector2> split_string1(string text) => [.. MapUtil.Numbers(text, 2).Select(static n => new Vector2(n[0], n[1]))];

    // The lists of a jump of one step.
    public static List<int> format_jump(int value) => [value];
    public static List<Vector2> format_jump1(int angle) => [new(0, angle)];
}
