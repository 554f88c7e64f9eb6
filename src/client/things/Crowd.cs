using System.Numerics;
using Lanternway.Engine;

namespace Lanternway.Client.Things;

/// <summary>Which of the other players have a body: as many as the player wants to see, the nearest in view.
/// <see cref="PlayerData.showingList"/> names them.</summary>
sealed class Crowd
{
    /// <summary>Steps for which a choice holds.</summary>
    const int Hold = 10;

    /// <summary>World units by which another one has to be nearer to take somebody's place.</summary>
    const float Slack = 2;

    readonly List<(float Distance, long Id)> _ranked = [];
    long _next;

    public static Crowd Now => Lifetime.Stay.Own<Crowd>();

    /// <summary>Whether a player is among them. Only those without a body ask again and again, so nobody loses one while there is room.</summary>
    public bool Shows(UserPlayer player)
    {
        var (shown, id) = (PlayerData.getInstance().showingList, player.data!.roleId);
        if (shown.Contains(id)) return true;
        if (!player.IsInView) return false;
        if (shown.Count < PlayerData.getInstance().limitPlayer) shown.Add(id);
        else if (Clock.Steps >= _next) Choose(shown);
        return shown.Contains(id);
    }

    void Choose(List<long> shown)
    {
        _next = Clock.Steps + Hold;
        var here = ThingUtil.instance.Own?.currentPoint ?? Vector2.Zero;
        _ranked.Clear();
        foreach (var thing in ThingUtil.instance.getAllThings().Values)
        {
            if (thing is not UserPlayer { IsOwn: false, data: { monster_type: AnKind.AI_USER, roleId: var id } } player || !player.IsInView) continue;
            _ranked.Add((Vector2.Distance(here, player.currentPoint) - (shown.Contains(id) ? Slack : 0), id));
        }
        _ranked.Sort();
        var before = shown.ToArray();
        shown.Clear();
        // The nearest last: a smaller limit takes the first ones away.
        for (var i = Math.Min(_ranked.Count, PlayerData.getInstance().limitPlayer) - 1; i >= 0; i--) shown.Add(_ranked[i].Id);
        foreach (var id in before)
            if (!shown.Contains(id)) ThingUtil.instance.getThingById(id)?.hideShield();
    }
}
