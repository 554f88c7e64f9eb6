/*
 * Runs short lines of Lua against the game's classes and compares what each gives, as text, with
 * what it should give. The test starts a game in play, imports the classes that the lines name,
 * sets one large number as a global, and then goes through the table from top to bottom. The lines
 * share one Lua state and one game, so what a line leaves behind is there for those after it: the
 * enumerator over RedDotDic finds the key "a" because an earlier line has set it.
 */
using Lanternway.Client.Hud;
using Lanternway.Engine;
using Lanternway.Proto;
using Xunit;

namespace Lanternway.Tests.Script;

/// <summary>What becomes of a value on its way between the game and its scripts, in play.</summary>
public sealed class CrossingTests
{
    /// <summary>A line that gives something, and what it gives as text.</summary>
    static readonly (string Line, string Gives)[] Lines =
    [
        // Records of the game's, which no script could import.
        ("local t = HookControl.Instance.walkTargetData t.posx, t.taskType = 12, 3 return t.posx + t.posy + t.map_id + t.kind + t.targetId + t.spType + t.taskType", "15"),
        ("return PlayerData.getInstance().flyTargetData.map_id", "0"),
        ("local ac = GlobalVar.player.ac ac:setActionState(3, true, true, true, true, true, true, -1) return ac:isDoingAction(3) and #ac.states > 3", "true"),
        ("local ac = GlobalVar.player.ac ac:disableActionState(3) return ac:isDoingAction(3)", "false"),
        ("return GlobalVar.player.data.userstate:InFightState()", "false"),
        ("return UsData().godStatusData.Level", "0"),
        ("local pet = PetData(1, 2, 3, 4, 5) pet.weapon_shape, pet.wing_shape = 3, 4 return pet.weaponData.lvl + pet.wingData.lvl", "7"),
        // Messages' records, alone, in lists, and by a path.
        ("return LuaUtil.genPropertyInfoList({ { type = 3, value = 4 } })[0].value", "4"),
        ("return LuaUtil.getMiniObject(LuaUtil.genPropertyInfoList({ { type = 3, value = 4 } }), '0.value')", "4"),
        ("local e = EquipVO('0', 1, 0) e.append_list = { { type = 1 }, { type = 2 } } e.append_list[1].value = 5 return #e.append_list + e.append_list[1].value", "7"),
        ("local e = EquipVO('0', 1, 0) e.refine_lists, e.gem_list = {}, {} return #e.refine_lists + #e.gem_list", "0"),
        // Tables become what is wanted, or it is told what is wrong with them.
        ("local u = UpdateVO('x') u.uList = { { id = 7 } } return u.uList[0].id", "7"),
        ("UpdateVO('x').uList = { { idd = 7 } }", "has no member idd"),
        ("UpdateVO('x').uList = { 7 }", "7 should be ItemUpdate"),
        ("return LuaList(1, { 1, 2, 3 }).size .. LuaList(2, { 'a', 5 }):getValue(1)", "35"),
        ("local list = LuaList(1, {}) list:add(4) return list.size", "1"),
        ("return LanUtil.formateStr(LuaUtil.transToList('a{1}', 'b')) .. LanUtil.formateStr('a{x}', { x = '1' }) .. LanUtil.formateStr('a{1}', { 2 })", "aba1a2"),
        // Dictionaries of all kinds.
        ("local d = SkillDataCenter.instance.RedDotDic d:set_Item('a', true) return tostring(d:get_Item('a')) .. tostring(d:ContainsKey('b')) .. d.Count", "truefalse1"),
        ("local d = PlayerData.getInstance().chatData.voiceDic d:set_Item('a', 'xyz') return #d:get_Item('a')", "3"),
        ("return GlobalVar.player.data.hurtsMe.Count .. tostring(GlobalVar.player.data.hurtsMe:ContainsKey(5))", "0false"),
        ("return GlobalVar.player.data.proDic:ContainsKey(1)", "true"),
        ("local d = SkillDataCenter.instance.RedDotDic local i = d:GetEnumerator() i:MoveNext() return i.Current.Key", "a"),
        // Numbers that this Lua can't hold.
        ("return id + 1", "9007199254740995"),
        ("return id % 10 .. ' ' .. id - id .. ' ' .. -id", "4 0 -9007199254740994"),
        ("return id * 2 == id + id and id / 2 > 0", "true"),
        ("return string.format('%d|%5s|%.0f|%d%%', id, 'a', 2, 3) .. ('%d'):format(id)", "9007199254740994|    a|2|3%9007199254740994"),
        // No arguments, and what is only given back.
        ("return LuaManager.instance:playLua('core', 'tostring_nothing', nil)", "nil"),
        ("local hit, ground = Util.GetGroundByScreenPoint(Vector2(640, 360), nil, 500) return hit == (ground.y ~= 0 or ground.x ~= 0)", "true"),
        ("return #select(1, Util.CalcCameraCornersByDistance(Node('eye'):Add(Camera), 5))", "4"),
        // What can't be set is told, and the script goes on.
        ("GlobalVar.player = nil return GlobalVar.player ~= nil", "true"),
        ("UrlManager.serverRes = true UrlManager.serverRes = false return UrlManager.serverRes", "false"),
        ("GlobalVar.hooking = true local on = GlobalVar.hooking GlobalVar.hooking = false return tostring(on) .. tostring(GlobalVar.hooking)", "truefalse"),
    ];

    /// <summary>
    /// Mismatches are gathered and told together at the end, so one wrong line doesn't hide the
    /// others.
    /// </summary>
    [Fact]
    public void Values_cross_as_scripts_expect()
    {
        // The play comes first, since the Lua state is taken from LuaManager after it and has to
        // last until the final line.
        using var play = new Play();
        var lua = LuaManager.instance.Lua!;
        // The lines use these classes by their bare names. A new line that needs another class has
        // to have its name added here, unless the scripts know it already.
        lua.Run("""
            for _, name in ipairs({ 'HookControl', 'PlayerData', 'GlobalVar', 'PetData', 'UsData', 'LuaUtil', 'EquipVO', 'UpdateVO', 'LuaList', 'LanUtil', 'SkillDataCenter',
              'LuaManager', 'Util', 'Node', 'Camera', 'UrlManager' }) do import(name) end
            """);
        // This is 9007199254740994. From 2^53 on, a double holds only even whole numbers, so id +
        // 1, which should end in 995, would be rounded if it were ever turned into one. The
        // remainder by 10 is 4 for the same number.
        lua.Globals.Set("id", (1L << 53) + 2);
        var wrong = new List<string>();
        foreach (var (line, gives) in Lines)
        {
            string? given;
            // The line becomes the body of a function, so it may have its own locals and
            // statements before its return. An error's message takes the place of the result,
            // which lets the table expect errors too.
            try { given = lua.Run($"return tostring((function() {line} end)())").Text; }
            catch (LuaException e) { given = e.Message; }
            // Fewer than ten characters have to match exactly, so that "0" isn't found in some
            // longer number. From ten on it is enough that the text contains them, because an
            // error says more than the part in the table: "has no member idd" may have anything
            // around it. A null never matches.
            if (given != gives && (gives.Length < 10 || given?.Contains(gives) != true)) wrong.Add($"{line}\n    {given} instead of {gives}");
        }
        Assert.True(wrong.Count == 0, string.Join("\n", wrong));
    }
}
