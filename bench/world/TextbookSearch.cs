/*
 * Runs A* over the cells of a navigation mesh, with straight distances as both cost and estimate.
 * Find takes cells from the queue until the goal's cell comes up, and Trace then follows the
 * before links back into a path.
 */
using System.Numerics;

namespace Lanternway.Bench.World;

/// <summary>The search as textbooks have it: dictionaries, a priority queue, centre to centre.</summary>
sealed class TextbookSearch(NavMeshAgent2D mesh)
{
    public List<Vector2>? Find(Vector2 start, Vector2 end)
    {
        if (mesh.FindClosestCell(start) is not { } from || mesh.FindClosestCell(end) is not { } to) return null;
        var open = new PriorityQueue<int, float>();
        var costs = new Dictionary<int, float> { [from.index] = 0 };
        var before = new Dictionary<int, int>();
        open.Enqueue(from.index, 0);
        while (open.TryDequeue(out var at, out _))
        {
            if (at == to.index) return Trace(before, start, end, at);
            foreach (var link in mesh.Cells[at].links)
            {
                if (link < 0) continue;
                var cost = costs[at] + Vector2.Distance(mesh.Cells[at].Center, mesh.Cells[link].Center);
                // Equal or dearer ways are dropped. A cheaper one queues the cell again, and its
                // older entry later does no harm, as costs holds the best.
                if (costs.TryGetValue(link, out var known) && known <= cost) continue;
                (costs[link], before[link]) = (cost, at);
                open.Enqueue(link, cost + Vector2.Distance(mesh.Cells[link].Center, end));
            }
        }
        return null;
    }

    List<Vector2> Trace(Dictionary<int, int> before, Vector2 start, Vector2 end, int at)
    {
        var path = new List<Vector2> { end };
        // The start's cell costs 0, which no link undercuts, so it has no entry here and ends the
        // walk.
        for (; before.TryGetValue(at, out var last); at = last) path.Add(mesh.Cells[at].Center);
        path.Add(start);
        path.Reverse();
        return path;
    }
}
