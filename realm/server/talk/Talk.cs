using Lanternway.Proto;

namespace Lanternway.Realm;

/// <summary>Chat and recorded voices. What players say is passed on and never logged.</summary>
static class Talk
{
    const int LongestText = 300;
    const int Nearby = 2, OfTheRealm = 4;
    const int Spoken = 1;

    /// <summary>What clients hide besides the words of their own lists.</summary>
    public const string Unwanted = "代練,外掛,私服,加微信";

    public static void Say(World world, Hero hero, Proto10200001 request)
    {
        if (request.chat_type == OfTheRealm || Math.Max(request.msg.Length, request.vcontent.Length) > LongestText) return;
        var said = Word(hero, request.msg);
        (said.chat_type, said.to_id) = (request.chat_type, request.to_id);
        (said.sound, said.voice_len, said.vcontent) = (request.sound, request.voice_len, request.vcontent);
        var listeners = request.chat_type == Nearby ? hero.Place.Heroes : world.Heroes.Where(other => other.Role.Server == hero.Role.Server);
        foreach (var other in listeners)
            if (request.to_id == 0 || other.Id == request.to_id || other == hero) other.Send(said);
        foreach (var wanderer in hero.Place.Others) wanderer.Hear(hero, request.msg, world.Now);
    }

    /// <summary>Somebody says something that those on the same map hear.</summary>
    public static void Speak(Person person, string text) => person.Place.Tell(Word(person, text));

    /// <summary>The same with a voice that can be listened to.</summary>
    public static void Hum(Person person)
    {
        var said = Word(person, "");
        (said.sound, said.voice_len) = (Spoken, Humming.Seconds);
        said.vcontent = person.Place.World.Voices.Keep(Humming.Of(person.Sex), Humming.Seconds);
        person.Place.Tell(said);
    }

    /// <summary>The realm itself has something to say to a player.</summary>
    public static void Warn(Hero hero, string text) => hero.Send(new Proto80200001
    {
        server_id = hero.Role.Server, chat_type = OfTheRealm, chat_id = hero.Place.World.NextChat(), msg = text,
    });

    static Proto80200001 Word(Person person, string text) => new()
    {
        server_id = person.Place.Server,
        chat_type = Nearby,
        level = person.Level,
        chat_id = person.Place.World.NextChat(),
        name = person.Name,
        career = person.Career,
        player_id = person.Id,
        msg = text,
    };

    public static void KeepVoice(World world, Hero hero, proto10200002 request) =>
        hero.Send(new proto50200002 { tab = world.Voices.Keep(request.bb_info ?? [], request.duartion) });

    public static void PlayVoice(World world, Hero hero, proto10200003 request)
    {
        // Always an answer, since the client counts them: an empty one for a voice that is gone.
        var (sound, duration) = world.Voices.Find(request.tab);
        hero.Send(new proto50200003 { bb_info = sound, duartion = duration });
    }
}
