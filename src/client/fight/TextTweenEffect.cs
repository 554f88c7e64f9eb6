using System.Numerics;
using Lanternway.Client.UI;
using Lanternway.Engine;

namespace Lanternway.Client.Fight;

/// <summary>The flying numbers that can be seen. Each frame puts them where their age wants them.</summary>
sealed class TextTweenEffect
{
    /// <summary>Interface units above the point at which the target stands.</summary>
    const float Above = 120;

    /// <summary>Seconds after which a thrown number slides on, and in which it fades then.</summary>
    const float FadesAt = 0.75f, Fading = 0.42f;

    /// <summary>How high a number is, and how many places one looks at to make room.</summary>
    const float Line = 42;
    const int Places = 90;

    readonly record struct Text(NumberSprite Sprite, TextMotion Motion, Vector2 From, Vector2 Way, double Began)
    {
        public float Life => Motion switch { TextMotion.Rise => 0.7f, TextMotion.Leap => 1.5f, _ => 2 };

        public (Vector2 At, float Scale) After(float age) => Motion == TextMotion.Rise
            ? (From + new Vector2(0, 50 * Share(age, 0, 0.6f)), 1 + 0.5f * (Share(age, 0.2f, 0.1f) - Share(age, 0.35f, 0.2f)))
            : (From + Way * Share(age, 0.15f, 0.75f), 1 + 0.6f * Share(age, 0.05f, 0.1f) - (Motion == TextMotion.Leap ? 0.8f * Share(age, 0.25f, 0.1f) : 0));

        /// <summary>Whether it would cover a name on its way.</summary>
        public bool Covers(Vector2 name, Vector2 half)
        {
            for (var age = 0f; age < MathF.Min(Life, FadesAt); age += Clock.Step)
            {
                var (at, scale) = After(age);
                if (MathF.Abs(at.X - name.X) < scale * Sprite.Width / 2 + half.X && MathF.Abs(at.Y - name.Y) < scale * Line / 2 + half.Y) return true;
            }
            return false;
        }

        /// <summary>Whether it would cover another one while that can still be read.</summary>
        public bool Covers(in Text other)
        {
            var gone = (float)(Began - other.Began);
            for (var ahead = 0f; gone + ahead < MathF.Min(other.Life, FadesAt); ahead += Clock.Step)
            {
                var ((at, scale), (its, itsScale)) = (After(ahead), other.After(gone + ahead));
                if (MathF.Abs(at.X - its.X) < (scale * Sprite.Width + itsScale * other.Sprite.Width) / 2
                    && MathF.Abs(at.Y - its.Y) < (scale + itsScale) / 2 * Line) return true;
            }
            return false;
        }
    }

    /// <summary>Moves the texts as long as their layer is there.</summary>
    sealed class Mover : Component
    {
        public TextTweenEffect? Owner;

        protected override void OnFrame() => Owner?.Move();
    }

    readonly List<Text> _texts = [];

    /// <summary>The middles of names that the next text keeps clear of, on the layer, and half of their sizes.</summary>
    public List<(Vector2 At, Vector2 Half)> Names { get; } = [];

    /// <summary>The node that all texts hang on, below all widgets around the screen; null without a world.</summary>
    public static Node? Layer
    {
        get
        {
            if (ContainerUtil.getConainer("mainUI") is not { } main) return null;
            if (main.Find("text_effect") is { } known) return known;
            var panel = new Node("text_effect", main).Add<Panel>();
            (panel.QueueMode, panel.StartQueue) = (PanelQueue.StartAt, 0);
            panel.Node.Add<Mover>();
            return panel.Node;
        }
    }

    public bool IsBusy => _texts.Count > 0;

    /// <param name="point">Where the target stands, on the layer.</param>
    /// <param name="offset">How far the number is thrown.</param>
    public void beginTween(Vector2 point, NumberSprite sprite, Vector2 offset, TextMotion motion, float addHeight)
    {
        if (Layer is not { } layer) return;
        layer.Get<Mover>()!.Owner = this;
        sprite.Node.SetParent(layer);
        sprite.Node.LocalRotation = Quaternion.Identity;
        sprite.Node.SetLayerBelow(layer.Layer);
        var text = new Text(sprite, motion, point + new Vector2(0, addHeight + Above), 0.8f * offset, Clock.Real);
        var from = text.From;
        // Beside the first place, then the same half a line higher. What rises stays over its owner.
        var aside = motion == TextMotion.Rise ? 0 : sprite.Width * 1.2f;
        for (var place = 1; place < Places && CoversAny(text); place++)
            text = text with { From = from + new Vector2((place % 3 + 1) % 3 - 1, place / 3) * new Vector2(aside, Line / 2) };
        _texts.Add(text);
        Place(text);
    }

    bool CoversAny(in Text text)
    {
        foreach (var other in _texts)
            if (other.Sprite.Exists() && text.Covers(other)) return true;
        foreach (var (at, half) in Names)
            if (text.Covers(at, half)) return true;
        return false;
    }

    void Move()
    {
        for (var i = _texts.Count - 1; i >= 0; i--)
        {
            var text = _texts[i];
            if (text.Sprite.Exists() && Clock.Real - text.Began < text.Life)
            {
                Place(text);
                continue;
            }
            _texts.RemoveAt(i);
            if (text.Sprite.Exists()) NumberSprite.returnPool(text.Sprite);
        }
    }

    static void Place(in Text text)
    {
        var age = (float)(Clock.Real - text.Began);
        var (at, scale) = text.After(age);
        if (text.Motion != TextMotion.Rise && age > FadesAt)
        {
            var gone = MathF.Min(1, (age - FadesAt) / Fading);
            at += (text.Way * 0.8f - new Vector2(0, 30)) * (gone * gone);
            text.Sprite.Alpha = 1 - gone;
        }
        (text.Sprite.Node.LocalPosition, text.Sprite.Node.LocalScale) = (new(at, 0), new(scale, scale, 1));
    }

    /// <summary>How much of a part that begins after a delay is done, slowing down to its end.</summary>
    static float Share(float age, float delay, float seconds)
    {
        var left = 1 - Math.Clamp((age - delay) / seconds, 0, 1);
        return 1 - left * left;
    }

    public void Turn(Quaternion rotation)
    {
        foreach (var text in _texts)
            if (text.Sprite.Exists()) text.Sprite.Node.Rotation = rotation;
    }

    public void destroy()
    {
        foreach (var text in _texts)
            if (text.Sprite.Exists()) NumberSprite.returnPool(text.Sprite);
        _texts.Clear();
    }
}
