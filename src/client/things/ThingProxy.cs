/*
 * Keeps ThingUtil in step with what the server and the scripts tell of others on the map.
 * OnRegister ties the news to handlers and, whenever the map shows, asks the server for what is in
 * view. Arrivals are turned into full records first, which then either become things at once or
 * wait in ThingUtil for their turn. Later news changes the record before the thing is told to
 * redraw, because the drawing goes by the record. Group names are kept in _names, as they may come
 * before the monsters that bear them.
 */
using System.Globalization;
using Lanternway.Client.Network;
using Lanternway.Client.Script;
using Lanternway.Engine;
using Lanternway.Proto;

namespace Lanternway.Client.Things;

/// <summary>What the server tells of others on the map: who comes, goes, and looks different. What they do is in the other half.</summary>
public sealed partial class ThingProxy : IProxy
{
    public const string M_NAME = "ThingProxy";

    /// <summary>Asks for everything in view.</summary>
    const int AskView = 10400108;

    // Scenes with rules of their own.
    const int FriendsMap = 40010, CampMap = 70010, CrowdedMap = 20001;
    const int FirstCampName = 202786, Camps = 3;

    /// <summary>Ids that agree but for their last five digits share a name that the server gives.</summary>
    const int NameGroup = 100000;

    /// <summary>
    /// Written by onMonsterNameUpdate, read by AsPlayer. The key is the id divided without
    /// remainder: 4200017 and 4200450 both give 42.
    /// </summary>
    readonly Dictionary<long, string> _names = [];

    public string ProxyName => M_NAME;

    static ThingUtil All => ThingUtil.instance;
    /// <summary>
    /// Null until the own record is there. Comparisons with Own?.roleId are then false, so nobody
    /// is taken for the own role.
    /// </summary>
    static RoleData? Own => PlayerData.getInstance().data;

    public void OnRegister()
    {
        MsgUtil.addEventListener("MapShowEvent", static _ => ConnectionManager.getConnection().sendMsg(new BaseCmd(AskView)));
        MsgUtil.addEventListener("addUser", static player => otherUserEnter(player as LuaTable));
        Messages.Hear<Proto80400104>(thingDisappear);
        Messages.Hear<Proto80400111>(monsterEnter);
        Messages.Hear<Proto80400112>(onDropItem);
        Messages.Hear<proto81503103>(onMonsterNameUpdate);
        Messages.Hear<Proto80400119>(onTitleUpdate);
        Messages.Hear<Proto80400120>(onStyleUpdate);
        Messages.Hear<Proto80400205>(rPlayerPosUpdate);
        Messages.Hear<proto51407016>(rPlayerPicUpdate);
        Messages.Hear<proto50400208>(rThingList);
        HearDeeds();
    }

    // ---- who comes

    /// <summary>The scripts hand over each player in view as a table, whose lists count from 0.</summary>
    static void otherUserEnter(LuaTable? player)
    {
        // Also the way out for an event whose argument is no table.
        if (player == null) return;
        // Speed comes in hundredths: 450 becomes 4.5. Each title is marked with state 1.
        var record = new UsData
        {
            roleId = Long("role_id"), nickname = Text("name"), lvl = Int("level"), gender = UsData.GenderOf(Int("career")), viplv = Int("vip_level"),
            marryId = Long("marry_id"), swornPos = Int("jieyi_pos"), factionId = Long("club_id"), familyName = Text("club_name"),
            force = Long("force"), camp_id = Long("camp"), hp = Long("blood"), maxHp = Long("max_blood"), spd = Int("speed") / 100f,
            scene_id = Int("scene_id"), px = Float("pixel_x"), py = Float("pixel_y"), dir = Float("toward"), serverId = Int("server_id"),
            c_ser_id = Int("c_ser_id"), pk_value = Int("pk_value"), picture = Long("picture"), team_id = Long("team_id"),
            monster_type = AnKind.AI_USER, category = AnCategory.USER, kind = AnKind.USER, state2 = (uint)Long("object_state"), style = new(),
            titles = [.. List("titles").Select(static id => new TitleVo(id) { state = 1 })],
        };
        if (record.roleId == Own?.roleId) return;
        record.userstate.SetState(record.state2);
        if (player["style"].Table is { } style) record.setStyle(style);
        // It gets no argument and can go only by the record, so it stays after the style has been
        // filled in.
        record.setAresStyle();
        foreach (var buff in List("state_list")) record.addBuffData(buff);
        // The record is complete by now, buffs included, as it may become a thing in any later
        // frame.
        All.addNewObj(record);

        long Long(string key) => player[key].Long;
        int Int(string key) => player[key].Int;
        float Float(string key) => player[key].Float;
        string Text(string key) => player[key].Text ?? "";
        IEnumerable<int> List(string key)
        {
            // A missing list counts as empty. The first gap ends a list: with entries at 0, 1 and
            // 3 only two are read.
            if (player[key].Table is not { } list) yield break;
            for (var i = 0; !list[i].IsNone; i++) yield return list[i].Int;
        }
    }

    void monsterEnter(Proto80400111 news)
    {
        foreach (var entry in news.ai_list)
        {
            if (entry.ai_id == Own?.roleId) continue;
            var record = Describe(entry);
            // Players and gatherable things are made at once, as is everybody on the crowded map;
            // the rest wait, and are made only if they have hp when their turn comes. The type
            // asked for is the one Describe settled on, so allies whom it turned into AI_COLLECT
            // don't wait either.
            if (record is UsData player) All.addUser(player);
            else if (Own?.scene_id == CrowdedMap || record.monster_type == AnKind.AI_COLLECT) All.addAnimal(record);
            else All.addNewObj(record);
        }
    }

    /// <summary>
    /// Builds the whole record from the news and the table row. The order matters: the name must be
    /// settled before a camp is appended, and the type from the server is set before an ally's
    /// replaces it.
    /// </summary>
    AnData Describe(MapAI entry)
    {
        var id = entry.ai_sort.ToString(CultureInfo.InvariantCulture);
        var row = PackConfig.getThingConfig(id);
        // Only a warning: the monster is still described from the news.
        if (row == null) Log.Warn($"no table knows the monster {id}");
        AnData record = AsPlayer(entry, JsonUtil.getString(row, "style")) is { } player
            ? player : new MonsterData { kind = AnKind.MONSTER, category = AnCategory.MONSTER };
        (record.cid, record.roleId, record.monster_type, record.state2) = (id, entry.ai_id, entry.ai_type, entry.object_state);
        (record.px, record.py, record.dir, record.spd) = (entry.pixel_x, entry.pixel_y, entry.toward, entry.speed / 100f);
        (record.hp, record.maxHp, record.lvl) = (entry.ai_blood, entry.max_blood, entry.show_lv);
        (record.scene_id, record.camp_id) = (entry.scene_id, entry.camp);
        // A name that AsPlayer found in _names goes before the one in the table.
        if (string.IsNullOrEmpty(record.nickname)) record.nickname = JsonUtil.getString(row, "name");
        record.userstate.SetState(entry.object_state);
        // Whoever is of the own camp gets another type than the server's: a player's on the
        // friends' map, a gatherable thing's elsewhere.
        if (Own is { } own && own.camp_id == entry.camp) record.monster_type = own.scene_id == FriendsMap ? AnKind.AI_USER : AnKind.AI_COLLECT;
        // Asks for the server's type, not the one just replaced: an ally keeps its real blood,
        // while a thing to gather has 1 of 1 whatever was sent.
        if (entry.ai_type == AnKind.AI_COLLECT) record.hp = record.maxHp = 1;
        // Camp 1 takes text 202786, camp 3 takes 202788; camp 0 and those above 3 add nothing.
        if (Own?.scene_id == CampMap && entry.camp is > 0 and <= Camps) record.nickname += LanUtil.getValue(FirstCampName - 1 + (int)entry.camp);
        foreach (var buff in entry.state_list) record.addBuffData(buff);
        return record;
    }

    /// <summary>Some monsters are dressed as players: "gender,weapon,fashion,mount,wings", then a title and a form if they have them.
    /// Null for all others.</summary>
    UsData? AsPlayer(MapAI entry, string? style)
    {
        // What is no number becomes 0 and keeps its place: "1,200,x,7,9" gives 1, 200, 0, 7, 9. A
        // monster without a style yields a single part, too few to be a player.
        var parts = (style ?? "").Split(',').Select(static part => int.TryParse(part, CultureInfo.InvariantCulture, out var number) ? number : 0).ToArray();
        if (parts.Length < 5) return null;
        // The nickname stays null if the server named no such group, and Describe then takes the
        // table's. Without a seventh part ares is 0.
        var record = new UsData
        {
            gender = parts[0], category = AnCategory.USER, kind = AnKind.USER, nickname = _names.GetValueOrDefault(entry.ai_id / NameGroup),
            style = new() { shenbin = parts[1], is_horse = 1, fashion = parts[2], mount = parts[3], wings = parts[4], ares = parts.ElementAtOrDefault(6) },
        };
        if (parts.Length > 5) record.titles = [new(parts[5]) { state = 1 }];
        record.setAresStyle();
        return record;
    }

    // ---- who goes

    static void thingDisappear(Proto80400104 news)
    {
        foreach (var id in news.mover_list)
        {
            // What it has struck still feels it.
            Creature(id)?.OnAttack();
            // Must follow OnAttack, since the thing can't be found or used once it is disposed of.
            // It also drops a record that still waits, and spares the own role.
            All.removeThing(id);
            PlayerData.getInstance().showingList.Remove(id);
        }
    }

    /// <summary>The server names all monsters that it still has.</summary>
    static void rThingList(proto50400208 news)
    {
        var known = news.mon_list.ToHashSet();
        // Goes through a copy, because removeThing changes the dictionary. Only things of type
        // AI_MONSTER are checked, so allies with a replaced type stay, and so do records that
        // still wait.
        foreach (var thing in All.getAllThings().Values.ToArray())
            if (thing.data is { monster_type: AnKind.AI_MONSTER } record && !known.Contains(record.roleId)) All.removeThing(record.roleId);
    }

    /// <summary>Players who are too far away to be seen.</summary>
    static void rPlayerPosUpdate(Proto80400205 news)
    {
        // The new map replaces the old one whole: whoever isn't in this news is no longer known by
        // place. If an id comes twice, the last entry counts.
        Dictionary<long, SimpleUserData> players = [];
        foreach (var player in news.player_plist)
            players[player.player_id] = new() { player_id = player.player_id, pos_x = player.pos_x, pos_y = player.pos_y, war_state = player.war_state };
        All.SimpleUserMap = players;
    }

    // ---- who looks different

    void onMonsterNameUpdate(proto81503103 news)
    {
        foreach (var entry in news.name_list)
        {
            // Kept for those of the group who come later; below, the one with this very id is
            // renamed at once, whether it stands or waits.
            _names[entry.mon_id / NameGroup] = entry.name;
            if (All.getThingById(entry.mon_id) is { data: { } record } thing)
            {
                // Before refreshName, as the scripts were handed this record and no name is passed
                // along.
                record.nickname = entry.name;
                thing.refreshName();
            }
            else if (All.getInDelayList(entry.mon_id) is { } waiting) waiting.nickname = entry.name;
        }
    }

    static void onTitleUpdate(Proto80400119 news)
    {
        if (All.getReadyThing(news.role_id) is not UserPlayer { IsOwn: false, usData: { } record } player) return;
        record.titles = [.. news.title_list.Select(static id => new TitleVo(id) { state = 1 })];
        player.updateTitle();
    }

    static void rPlayerPicUpdate(proto51407016 news)
    {
        // Only the record changes; nothing is redrawn.
        if (All.getReadyThing(news.id) is UserPlayer { usData: { } record }) record.picture = news.picture;
    }

    static void onStyleUpdate(Proto80400120 news)
    {
        if (All.getReadyThing(news.role_id) is not UserPlayer { usData: { } record } player) return;
        // Set before the branches, so that the speed counts even where the look isn't touched.
        record.spd = news.speed / 100f;
        // The old style must be held before the record gets the new one. A missing style is
        // replaced by an empty one, so that the parts can be compared.
        var (old, style) = (record.style ?? new(), news.player_style ?? new());
        // Another form changes the whole look, so the single parts aren't compared. For a swimmer
        // the form is only noted in the record.
        if (old.ares != style.ares)
        {
            record.style = style;
            record.setAresStyle();
            if (player.curSwimState == 0) player.Transform();
            MsgUtil.callFunc("Ares_Update");
            return;
        }
        // Read before the style is replaced and again after it: a difference means that the new
        // style leads to another body.
        var model = record.modelSrc;
        record.style = style;
        // Who has another form, or swims, wears nothing that could be seen.
        if (style.ares != 0 || player.curSwimState == 1) return;
        Dress(player, old, style, model != record.modelSrc);
        if (player.IsOwn) MsgUtil.callFunc("Equip_cloth_Update");
    }

    static void Dress(UserPlayer player, MapPlayerStyle old, MapPlayerStyle style, bool isOtherModel)
    {
        // A new body brings all that hangs on it.
        if (isOtherModel || old.fashion != style.fashion) player.RenewBody();
        else
        {
            if (old.mount != style.mount) player.updateMount();
            if (old.wings != style.wings) player.initWing();
            if (old.shenbin != style.shenbin) player.initWeapons();
            if (old.fazhen != style.fazhen) player.updateFaZhen();
        }
        // Compared in either case, even right after RenewBody, unlike mount, wings, weapons and
        // fazhen above.
        if (old.foot != style.foot) player.updateSpoor();
        if (old.jingling != style.jingling) player.updateJingLing();
        if (old.shjl != style.shjl) player.updateJingLing2();
        if (old.fabao != style.fabao) player.updateFabao();
        if (old.jq != style.jq) player.updateJianQi();
        player.updatePet();
    }
}
