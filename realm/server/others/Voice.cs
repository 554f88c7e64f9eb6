using System.Numerics;

namespace Lanternway.Realm;

/// <summary>What somebody whom the realm plays has to say: a line a minute at most, and none while a newcomer looks around.</summary>
sealed class Voice(Wanderer speaker, WandererKind kind)
{
    const double Between = 60, Thinks = 2, Arrives = 40, Chats = 150;
    const float Near = 9;

    static readonly string[] Greetings = ["你好", "您好", "嗨", "哈囉", "hello"], Thanks = ["謝", "thank"];

    readonly HashSet<long> _met = [];
    double _quietUntil, _chatsAt = double.PositiveInfinity;
    int _chat;

    public void Step(double now)
    {
        if (now < _quietUntil) return;
        foreach (var hero in speaker.Place.Heroes)
        {
            if (!hero.IsShown || Vector2.Distance(hero.At, speaker.At) > Near || now < hero.Entered + Arrives) continue;
            if (hero.IsDead) Say("fall", now);
            else if (_met.Add(hero.Id)) Say("meet", now);
            else if (now >= _chatsAt) Chat(now);
        }
    }

    /// <summary>Something from its list that nobody has asked for: a face, a place, or a tune.</summary>
    void Chat(double now)
    {
        if (kind.Chats.Count == 0) return;
        Rest(now);
        var words = kind.Chats[_chat++ % kind.Chats.Count];
        if (words == "~") Talk.Hum(speaker);
        else Talk.Speak(speaker, words);
    }

    void Rest(double now) => (_quietUntil, _chatsAt) = (now + Between, now + Chats);

    public void Answer(Hero from, string text, double now)
    {
        if (Vector2.Distance(from.At, speaker.At) > 2 * Near) return;
        var occasion = Has(Thanks) ? "thanks" : Has(Greetings) ? "hello" : "";
        if (occasion.Length > 0) speaker.Place.Later(now + Thinks, () => Say(occasion, now + Thinks));

        bool Has(string[] words) => Array.Exists(words, word => text.Contains(word, StringComparison.OrdinalIgnoreCase));
    }

    public void Say(string occasion, double now)
    {
        if (now >= _quietUntil) Insist(occasion, now);
    }

    /// <summary>Says it even if something has been said a moment ago.</summary>
    public void Insist(string occasion, double now, string? about = null)
    {
        var words = kind.Words(occasion);
        if (words.Length == 0) return;
        Rest(now);
        Talk.Speak(speaker, words.Replace("{0}", about, StringComparison.Ordinal));
    }
}
