using System.Globalization;
using Lanternway.Client.Sound;
using Lanternway.Client.World;

namespace Lanternway.Client.Things;

/// <summary>What the tables place on the current map: its people, its exits and its music.</summary>
public sealed class ThingContainer : IDisposable
{
    /// <summary>Makes the portal of an exit.</summary>
    public static Func<ThingPlayer> NewExit { get; set; } = null!;

    /// <summary>The current map's; null while there is none.</summary>
    public static ThingContainer? Own => Lifetime.Map.Find<ThingContainer>();

    /// <summary>The current map's music; null for none.</summary>
    public string? bgMusic { get; private set; }

    /// <summary>The current map's exits.</summary>
    public List<ExitData> exitList { get; private set; } = [];

    static int Map => PlayerData.getInstance().data!.scene_id;

    /// <summary>The file of a new map has become the current one.</summary>
    public void sceneChanged()
    {
        genrateNpc();
        genrateExit();
        genrateSound();
    }

    static void genrateNpc()
    {
        var people = MapUtil.getNpcs(Map);
        foreach (var key in JsonUtil.getKeys(people))
        {
            if (!int.TryParse(key, CultureInfo.InvariantCulture, out var id) || id == 0) continue;
            var place = JsonUtil.getMiniObject(people, key);
            ThingUtil.instance.addNpc(new MonsterData
            {
                roleId = id, kind = AnKind.NPC, category = AnCategory.MONSTER, cid = key, hp = 1, maxHp = 1,
                px = JsonUtil.getInt(place, "x"), py = JsonUtil.getInt(place, "y"), dir = JsonUtil.getInt(MapUtil.getNpc(id), "direction"),
            });
        }
    }

    void genrateExit()
    {
        var exits = MapUtil.getExits(Map);
        exitList = [.. JsonUtil.getKeys(exits).Select(key => JsonUtil.getMiniObject(exits, key)).OfType<object>().Select(ExitData.Read)];
        foreach (var exit in exitList) ThingUtil.instance.addExitEffect(exit);
    }

    /// <summary>Decorates the map; the scripts say when.</summary>
    public void genrateEffect()
    {
        var rows = MapUtil.getEffects(Map);
        foreach (var (index, key) in JsonUtil.getKeys(rows).Index())
            if (JsonUtil.getMiniObject(rows, key) is { } row && JsonUtil.getInt(row, "type") == 0) ThingUtil.instance.addEffect(ScData.Read(row, index));
    }

    void genrateSound()
    {
        if (MapUtil.getField(Map, "music")?.ToString() is not { Length: > 0 } music)
            AudioManager.allMusicDownTo(0, AudioDefine.BG_PLAYER, stopWhenZero: false, isFade: true);
        else if (music != bgMusic)
        {
            bgMusic = music;
            AudioUtil.PlayFadingIn(music, AudioDefine.BG_PLAYER, AudioDefine.SCENE_TYPE);
        }
    }

    /// <summary>The map is being left.</summary>
    public void Dispose()
    {
        bgMusic = null;
        ThingUtil.instance.removeAll();
        PlayerData.getInstance().showingList.Clear();
        ThingUtil.instance.Own?.showSpoor(false);
    }
}
