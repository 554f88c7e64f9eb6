using System.Numerics;
using Lanternway.Client.UI;
using Lanternway.Client.World;
using Lanternway.Engine;

namespace Lanternway.Client.Fight;

/// <summary>The numbers that are about to fly up over creatures. One begins with each step, and one over a creature every
/// quarter of a second, the newest first.</summary>
public sealed class TextTweenDelay : IDisposable
{
    /// <summary>Seconds between two texts over one creature, and that a text may wait: later it would tell of another blow.</summary>
    const double Pause = 0.25, Patience = 0.5;

    /// <summary>Interface units: one of the tables' steps away from the attacker, and how much higher the texts of the own pet begin,
    /// which come together with the numbers of the role's blows.</summary>
    const int StepAway = 60, PetRaise = 50;

    /// <summary>Where the own role's losses rise: over its name and title. Beside them they would seem to be a foe's.</summary>
    static readonly Vector2 OverTitle = new(0, 115);

    /// <summary>So many texts may wait for a word to join them. A fight's numbers always do.</summary>
    const int Crowd = 9;

    readonly record struct TextTweenData(IWearer Target, IWearer Attacker, int Type, long Num, int Source, Vector2 ShowPos, Vector2 AttackPos, double Since,
        string? Word = null);

    readonly List<TextTweenData> _waiting = [];
    readonly Dictionary<IWearer, double> _last = [];
    readonly TextTweenEffect _effect = new();
    bool _isRunning;

    public static TextTweenDelay getInstance() => Lifetime.Map.Own<TextTweenDelay>();

    /// <summary>Shows the number of a hit, a healing or experience, when its turn comes.</summary>
    /// <param name="showPos">Where the target is in the world, and <paramref name="attackPos"/> the attacker.</param>
    /// <param name="type">A kind of <see cref="TextTweenDefine"/>, and <paramref name="attSource"/> a source of it.</param>
    public void addTextTween(IWearer target, IWearer attacker, Vector3 showPos, Vector3 attackPos, int type, long num, int attSource) =>
        Add(target, attacker, showPos, attackPos, type, num, attSource, null);

    /// <summary>Shows a word: a sprite of the numbers' atlas or a common one.</summary>
    public void addTextTween(IWearer target, IWearer attacker, Vector3 showPos, Vector3 attackPos, string word)
    {
        if (_waiting.Count <= Crowd) Add(target, attacker, showPos, attackPos, 0, 0, 0, word);
    }

    void Add(IWearer target, IWearer attacker, Vector3 showPos, Vector3 attackPos, int type, long num, int attSource, string? word)
    {
        if (MapView.Now is { IsCovered: true } or { ShowsText: false } || TextTweenEffect.Layer == null || UICamera.Main == null || Camera.Main == null) return;
        _waiting.Add(new(target, attacker, type, num, attSource, OnLayer(showPos), OnLayer(attackPos), Clock.Real, word));
        if (_isRunning) return;
        _isRunning = true;
        FrameTimerManager.getInstance().add("delayTextTween", 1, 0, delayTextTween);
        delayTextTween();    // the timer's first call is two steps away
    }

    static Vector2 OnLayer(Vector3 point) => TextTweenEffect.Layer is { } layer && UICamera.Main is { } eye && Camera.Main is { } camera
        ? layer.ToLocal(eye.Camera.ToWorld(camera.ToScreen(point) with { Z = 0 })).AsVector2() : default;

    void delayTextTween()
    {
        var now = Clock.Real;
        if (MapView.Now.IsCovered) _waiting.Clear();
        // In a crowd newer ones come all the time, and the oldest would never be looked at.
        var late = 0;
        while (late < _waiting.Count && now - _waiting[late].Since > Patience) late++;
        _waiting.RemoveRange(0, late);
        for (var i = _waiting.Count - 1; i >= 0; i--)
        {
            var text = _waiting[i];
            var isGone = !text.Target.gRoot.Exists() || !text.Attacker.gRoot.Exists();
            if (!isGone && _last.TryGetValue(text.Target, out var last) && now - last < Pause) continue;
            _waiting.RemoveAt(i);
            if (isGone) continue;
            _last[text.Target] = now;
            Show(text);
            break;
        }
        if (_waiting.Count > 0) return;
        // What has been struck may be gone by now.
        foreach (var (target, last) in _last)
            if (now - last >= Pause) _last.Remove(target);
        if (_last.Count == 0) Stop();
    }

    void Stop()
    {
        _isRunning = false;
        FrameTimerManager.getInstance().remove(delayTextTween);
    }

    void Show(in TextTweenData text)
    {
        var (type, num, source) = (text.Type, text.Num, text.Source);
        if (type < 0 || type >= TextTweenDefine.spriteType.Length || (type == TextTweenDefine.HIT && num == 0)) return;
        var sprite = NumberSprite.getSprite(source, type);
        var isPet = source == TextTweenDefine.PET_SOURCE;
        if (isPet) sprite.addPreType();
        if (type is not (0 or TextTweenDefine.HIT or TextTweenDefine.HEAL)) sprite.addActType(source, type);
        if ((source == TextTweenDefine.EXP_SOURCE ? TextTweenDefine.Experience : text.Word) is { } word) sprite.addWord(word);
        if (num != 0)
        {
            sprite.addAdd(source, num);
            sprite.addNum(type, Math.Abs(num), source);
        }
        sprite.buildNums();

        var away = text.ShowPos - text.AttackPos;
        if (away != Vector2.Zero) away = Vector2.Normalize(away);
        away *= StepAway * (type == TextTweenDefine.MISS ? CommonConfig.getCriFlyWordDis() : CommonConfig.getFlyWordDis());
        if (type == TextTweenDefine.HEAL) away.Y = 50;
        var motion = source is TextTweenDefine.OTHER_SOURCE or TextTweenDefine.EXP_SOURCE ? TextMotion.Rise
            : type == TextTweenDefine.CRITICAL ? TextMotion.Stay : TextMotion.Leap;
        var raise = isPet && motion != TextMotion.Rise ? PetRaise : 0f;
        var place = text.ShowPos;
        if (source == TextTweenDefine.OTHER_SOURCE) place += OverTitle;
        FindNames(text.Target, text.Attacker);
        _effect.beginTween(place, sprite, away, motion, raise);
    }

    /// <summary>Tells the texts what they must not cover: the names over the heads of both. With all names around, numbers would fly off the
    /// screen. Over the own one hangs a title, which may be wider.</summary>
    void FindNames(IWearer target, IWearer attacker)
    {
        const float ownTitle = 58;
        _effect.Names.Clear();
        foreach (var one in (ReadOnlySpan<IWearer>)[target, attacker.Named])
        {
            if (one.gRoot!.Find("head") is not { ActiveInTree: true, Children: [{ Active: true } first, ..] } || first.Get<Label>() is not { } name) continue;
            var (title, half) = one.IsOwn ? (14, MathF.Max(ownTitle, name.Width / 2f)) : (0, name.Width / 2f);
            _effect.Names.Add((OnLayer(first.Position) + new Vector2(0, title), new(half, 12 + title)));
        }
    }

    /// <summary>Turns the texts that can be seen.</summary>
    public void Turn(Quaternion rotation) => _effect.Turn(rotation);

    public void Dispose()
    {
        Stop();
        _waiting.Clear();
        _effect.destroy();
    }
}
