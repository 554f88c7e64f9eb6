using System.Numerics;
using Lanternway.Client.UI;
using Lanternway.Engine;

namespace Lanternway.Client.Fight;

/// <summary>The flying numbers that can be seen. Each frame puts them where their age wants them.</summary>
sealed class TextTweenEffect
{
    /// <summary>Interface units above the point at which the target stands.</summary>
    const float Above = 120;

    /// <summary>Seconds after which a thrown number slides on and fades.</summary>
    const float FadesAt = 0.75f;

    readonly record struct Text(NumberSprite Sprite, TextMotion Motion, Vector2 From, Vector2 Way, double Began)
    {
        public float Life => Motion switch { TextMotion.Rise => 0.7f, TextMotion.Leap => 1.5f, _ => 2 };
    }

    /// <summary>Moves the texts as long as their layer is there.</summary>
    sealed class Mover : Component
    {
        public TextTweenEffect? Owner;

        protected override void OnFrame() => Owner?.Move();
    }

    readonly List<Text> _texts = [];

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
        _texts.Add(text);
        Place(text);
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
        var (at, scale) = text.Motion == TextMotion.Rise
            ? (text.From + new Vector2(0, 50 * Share(age, 0, 0.6f)), 1 + 0.5f * (Share(age, 0.2f, 0.1f) - Share(age, 0.35f, 0.2f)))
            : (text.From + text.Way * Share(age, 0.15f, 0.75f), 1 + 0.6f * Share(age, 0.05f, 0.1f) - (text.Motion == TextMotion.Leap
                ? 0.8f * Share(age, 0.25f, 0.1f) : 0));
        if (text.Motion != TextMotion.Rise && age > FadesAt)
        {
            var gone = (age - FadesAt) / (text.Life - FadesAt);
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
