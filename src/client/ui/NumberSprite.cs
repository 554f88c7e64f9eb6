using System.Globalization;
using System.Numerics;
using Lanternway.Engine;

namespace Lanternway.Client.UI;

/// <summary>A flying number's body: a mark, a word, a sign and digits in a row around its node. Used ones wait for the next
/// number of their kind.</summary>
public sealed class NumberSprite : Component
{
    const int PreWidth = 25, SignWidth = 25, WordWidth = 78, WordGap = 10, MostDepth = 1000;
    const string SpritePool = "num_fly";

    readonly record struct NumStruct(string Sprite, int Width, Atlas? Atlas = null);

    /// <summary>What one stay in the world has put aside, by source and kind.</summary>
    sealed class Idle
    {
        public readonly Dictionary<int, List<NumberSprite>> ByType = [];
        public int Depth = 15;
    }

    /// <summary>The digits' names by what they begin with: a number must leave no garbage.</summary>
    static readonly Dictionary<string, string[]> Names = new[] { "", "y_", "g_", "p_" }
        .ToDictionary(static prefix => prefix, static prefix => Enumerable.Range(0, 10).Select(digit => prefix + digit.ToString(CultureInfo.InvariantCulture))
            .ToArray());

    readonly List<NumStruct> _contents = [];
    readonly List<Sprite> _sprites = [];
    int _source, _type;

    static Idle Pool => Lifetime.Stay.Own<Idle>();

    public static int getType(int source, int type) => type + source * 100;

    /// <summary>One that waits, or a new one.</summary>
    public static NumberSprite getSprite(int source, int type)
    {
        var idle = Pool.ByType.GetValueOrDefault(getType(source, type));
        while (idle is { Count: > 0 })
        {
            var sprite = idle[^1];
            idle.RemoveAt(idle.Count - 1);
            if (sprite.Exists()) return sprite;    // others have gone with their scene
        }
        var made = UICreate.createNumberSprite(null);
        (made._source, made._type) = (source, type);
        return made;
    }

    /// <summary>Puts one aside for the next number of its kind.</summary>
    public static void returnPool(NumberSprite sprite)
    {
        sprite._contents.Clear();
        sprite.Node.LocalPosition = Direction2D.HIDE_POS;
        var key = getType(sprite._source, sprite._type);
        if (!Pool.ByType.TryGetValue(key, out var idle)) Pool.ByType[key] = idle = [];
        idle.Add(sprite);
    }

    // ---- what it says, in this order

    /// <summary>The mark of the own pet.</summary>
    public void addPreType() => _contents.Add(new("foot", PreWidth));

    /// <summary>The word for a kind of hit. The own role's hurts tell no critical ones.</summary>
    public void addActType(int attSource, int type)
    {
        if (attSource == TextTweenDefine.OTHER_SOURCE && type == TextTweenDefine.CRITICAL) return;
        _contents.Add(new((attSource == TextTweenDefine.PET_SOURCE ? TextTweenDefine.spriteType_pet : TextTweenDefine.spriteType)[type], WordWidth));
    }

    /// <summary>Any other word by its sprite, which may be in one of the common atlases; one that is in none isn't seen.</summary>
    public void addWord(string sprite)
    {
        var atlas = MyUISettings.number?.Get(sprite) != null ? MyUISettings.number : MyUISettings.Holding(sprite);
        if (atlas?.Get(sprite) is { } word) _contents.Add(new(sprite, word.Width + WordGap, atlas));
    }

    /// <summary>Only what happens to the own role has a sign.</summary>
    public void addAdd(int attSource, long num)
    {
        if (attSource == TextTweenDefine.OTHER_SOURCE) _contents.Add(new(num < 0 ? "-" : "+", SignWidth));
    }

    /// <param name="n">0 has no digits.</param>
    public void addNum(int type, long n, int attSource)
    {
        var kind = attSource == TextTweenDefine.PET_SOURCE ? 0 : type;
        var prefixes = attSource switch
        {
            TextTweenDefine.OTHER_SOURCE => TextTweenDefine.spriteAttType_My,
            TextTweenDefine.PET_SOURCE => TextTweenDefine.spriteAttType_Pet,
            _ => TextTweenDefine.spriteAttType,
        };
        var (names, width) = (Names[prefixes[kind]], TextTweenDefine.spriteAttWidth[kind]);
        var first = _contents.Count;
        for (; n > 0; n /= 10) _contents.Add(new(names[n % 10], width));
        _contents.Reverse(first, _contents.Count - first);
    }

    /// <summary>Of all that it says.</summary>
    public int Width { get; private set; }

    /// <summary>Lays out what was added.</summary>
    public void buildNums()
    {
        var depth = Pool.Depth = (Pool.Depth + 1) % MostDepth;
        var whole = 0;
        foreach (var part in _contents) whole += part.Width;
        Width = whole;
        var x = -(whole / 2);
        for (var i = 0; i < _contents.Count; i++)
        {
            var (name, width, atlas) = _contents[i];
            if (i == _sprites.Count) _sprites.Add(UICreate.createPoolSprite(Node, name, MyUISettings.number, SpritePool));
            var sprite = _sprites[i];
            (sprite.Atlas, sprite.SpriteName, sprite.Depth) = (atlas ?? MyUISettings.number, name, depth);
            sprite.MakePixelPerfect();
            (sprite.Node.LocalPosition, sprite.Node.LocalScale, sprite.Node.LocalRotation) = (new(x + width / 2, 0, 0), Vector3.One, Quaternion.Identity);
            x += width;
        }
        for (var i = _contents.Count; i < _sprites.Count; i++) _sprites[i].Node.LocalPosition = Direction2D.HIDE_POS;
        _contents.Clear();
        Alpha = 1;
    }

    public float Alpha
    {
        set
        {
            foreach (var sprite in _sprites) sprite.Alpha = value;
        }
    }
}
