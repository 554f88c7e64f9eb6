using System.Numerics;
using Lanternway.Engine;

namespace Lanternway.Client.Fight;

/// <summary>Shows the effects of fights. Wishes are collected, and one of them comes true each step: what the own role does
/// first, then what is aimed at it, and among equals the newest.</summary>
public sealed class EffectManager : IDisposable
{
    /// <summary>Seconds that a wish waits at most, and that a step may have taken before nothing is added to it.</summary>
    const double Patience = 1, LongStep = 0.03;

    /// <summary>Steps between two looks for effects that are over.</summary>
    const int DisposeInterval = 5;

    readonly record struct EffectCollectData(IWearer self, string eid, Vector2 pos, IWearer? target, double time, int playerType);
    readonly record struct DelayEffect(IWearer player, string eid, Vector2 pos, double time);

    readonly Dictionary<string, List<SkillEffect>> _skillEffects = [];
    readonly Dictionary<string, List<BuffEffect>> _buffEffects = [];
    readonly List<SkillEffect> _showing = [];
    readonly List<DelayEffect> _delayed = [];
    readonly List<EffectCollectData> _collected = [];
    int _steps;

    public static EffectManager getInstance() => Lifetime.Map.Own<EffectManager>();

    /// <summary>The player doesn't want to see effects.</summary>
    public bool AreHidden { get; set; }

    // ---- wishes

    /// <summary>Asks for an effect.</summary>
    /// <param name="self">Whose it is.</param>
    /// <param name="posX">With <paramref name="posY"/> the place on the map, for effects that aren't at their owner.</param>
    /// <param name="target">Whom it is aimed at.</param>
    public void playActionEffect(IWearer? self, string? eid, float posX, float posY, IWearer? target)
    {
        if (self == null || string.IsNullOrEmpty(eid)) return;
        var type = self.IsOwn ? 1 : target is { IsOwn: true } ? 2 : 3;
        _collected.Add(new(self, eid, new(posX, posY), target, Clock.Real, type));
    }

    /// <summary>A step of the game.</summary>
    /// <param name="began">When the step began, in real time.</param>
    /// <param name="isCovered">A full window hides the world.</param>
    public void playCollectedEffect(double began, bool isCovered)
    {
        onDelayEffect();
        if (++_steps % DisposeInterval == 0) onCheckEffectDispose();
        if (isCovered || AreHidden) _collected.Clear();
        var now = Clock.Real;
        var next = -1;
        for (var i = _collected.Count - 1; i >= 0; i--)
        {
            if (now - _collected[i].time > Patience)
            {
                // All before it are older still.
                _collected.RemoveRange(0, i + 1);
                next -= i + 1;
                break;
            }
            if (next < 0 || _collected[i].playerType < _collected[next].playerType) next = i;
        }
        if (next < 0 || now - began > LongStep) return;
        var wish = _collected[next];
        _collected.RemoveAt(next);
        Show(wish);
    }

    // ---- showing

    void Show(in EffectCollectData wish)
    {
        var row = Template_effectVO.getVO(wish.eid);
        switch (row.type)
        {
            case Template_effectVO.SINGLE when row.delayTime != 0:
                _delayed.Add(new(wish.self, wish.eid, wish.pos, Clock.Real + row.delayTime));
                break;
            case Template_effectVO.SINGLE:
                Play(wish.self, wish.eid, row, wish.pos, row.offsetX);
                break;
            case Template_effectVO.REPEATED:
                for (var i = 0; i < row.num; i++)
                {
                    var spread = row.rang > 0 ? new Vector2(Random.Shared.Next(-row.rang, row.rang), Random.Shared.Next(-row.rang, row.rang)) : default;
                    _delayed.Add(new(wish.self, wish.eid, wish.self.Place + spread, Clock.Real + row.interval * i));
                }
                break;
            case Template_effectVO.LINE when wish.target != null:
                PlayLine(wish.self, wish.eid, row, wish.target.Place);
                break;
        }
    }

    static VecData Turn(Template_effectVO row) => new(0, -90, row.mirror_y == 1 ? 180 : 0, 1);

    void Play(IWearer self, string eid, Template_effectVO row, Vector2 pos, float offsetX = 0)
    {
        if (row.pos_type == 0) pos = self.Place;
        createSkillEffect(eid).play(self, new(pos.X, row.offsetUp, pos.Y, 1) { ox = offsetX }, Turn(row), null);
    }

    /// <summary>Stretched from its owner to the target.</summary>
    void PlayLine(IWearer self, string eid, Template_effectVO row, Vector2 to)
    {
        var from = self.Place;
        var (middle, way) = ((from + to) / 2, from - to);
        var turn = Angles.Look(new(way.X, 0, way.Y));
        // A row without a length keeps the model's own.
        var length = row.base_len == 0 ? 1 : way.Length() / row.base_len;
        createSkillEffect(eid).play(self, new(middle.X, row.offsetUp, middle.Y, 1), new(turn.X, turn.Y, turn.Z, turn.W), new(1, 1, length, 1));
    }

    void onDelayEffect()
    {
        var now = Clock.Real;
        for (var i = 0; i < _delayed.Count; i++)
        {
            var effect = _delayed[i];
            if (now < effect.time) continue;
            _delayed.RemoveAt(i--);
            Play(effect.player, effect.eid, Template_effectVO.getVO(effect.eid), effect.pos);
        }
    }

    /// <summary>Shows a buff on somebody, at once. Null while effects are hidden.</summary>
    public BuffEffect? playBuffEffect(IWearer self, string eId)
    {
        if (AreHidden) return null;
        var row = Template_effectVO.getVO(eId);
        var effect = Waiting(_buffEffects, eId) ?? new(eId, this);
        var place = self.Place;
        effect.play(self, new(place.X, row.offsetUp, place.Y, 1), Turn(row), null);
        return effect;
    }

    /// <summary>Has an effect's model at hand from now on, so that its first time isn't late.</summary>
    /// <param name="keepTime">Seconds that it stays without being played.</param>
    public static void prepare(string eId, float keepTime = 600) =>
        LoadManager.getInstance().LoadSceneBundle(UrlManager.ModelPath(Template_effectVO.getVO(eId).epath ?? eId, "effects/fight"), null, keepTime: keepTime);

    // ---- ending

    void onCheckEffectDispose()
    {
        for (var i = 0; i < _showing.Count; i++)
            if (_showing[i].canDispose()) End(i--);
    }

    void End(int index)
    {
        var effect = _showing[index];
        _showing.RemoveAt(index);
        effect.disposeObject();
    }

    /// <summary>Ends the first of that name.</summary>
    public void removeEffect(string name)
    {
        var index = _showing.FindIndex(effect => effect.eId == name);
        if (index >= 0) End(index);
    }

    /// <summary>The map is being left.</summary>
    public void Dispose()
    {
        _collected.Clear();
        _delayed.Clear();
        while (_showing.Count > 0) End(_showing.Count - 1);
    }

    // ---- pools

    static T? Waiting<T>(Dictionary<string, List<T>> pools, string eId) where T : BaseEffect
    {
        if (!pools.TryGetValue(eId, out var pool) || pool.Count == 0) return null;
        var effect = pool[^1];
        pool.RemoveAt(pool.Count - 1);
        return effect;
    }

    static void Keep<T>(Dictionary<string, List<T>> pools, T effect) where T : BaseEffect
    {
        if (!pools.TryGetValue(effect.eId, out var pool)) pools[effect.eId] = pool = [];
        pool.Add(effect);
    }

    SkillEffect createSkillEffect(string eId)
    {
        var effect = Waiting(_skillEffects, eId) ?? new(eId, this);
        _showing.Add(effect);
        return effect;
    }

    internal void returnSkillEffect(SkillEffect obj) => Keep(_skillEffects, obj);
    internal void returnBuffEffect(BuffEffect obj) => Keep(_buffEffects, obj);
}
