/*
 * Tries the game's classes in the ways that other servers' scripts use them. The first test runs a
 * table of Lua lines in one shared game and compares their results as text; the others drive the
 * role and a flight directly from C#, stepping the game or the run until something has happened.
 * Since the lines share their game, each finds the settings, level and timers that earlier ones
 * have left.
 */
using Lanternway.Client.Gallery;
using Lanternway.Engine;
using Lanternway.Proto;
using Xunit;

namespace Lanternway.Tests.Script;

/// <summary>What other servers' scripts do with the game's classes, in play.</summary>
public sealed class KnownNamesTests
{
    /// <summary>A line that gives something, and what it gives as text.</summary>
    static readonly (string Line, string Gives)[] Lines =
    [
        // Steps of a chain that nobody knows are left out; a person's number may be long.
        ("return ArriveActionVo.create('fly,1;talk,7').next", "nil"),
        ("return ArriveActionVo.create('foo')", "nil"),
        ("return ArriveActionVo.create('talk,9007199254').range", "1.5"),
        // Sizes aren't levels.
        ("SettingWindow.SetResolution(1280, 720) return PlayerData.getInstance().qualityLevel", "3"),
        ("SettingWindow.SetResolution(9) return PlayerData.getInstance().qualityLevel", "-1"),
        ("SettingWindow.ResetResolution(nil) return PlayerData.getInstance().qualityLevel", "3"),
        ("return Node('settings'):Add(SettingWindow):onClean()", "nil"),
        ("WorldMapUtil.moveTo({ sceneId = 10001, thingId = 0, absolute = { x = 58, y = 34 } }) return WorldMapUtil.endVo ~= nil and GlobalVar.player.isMove", "true"),
        ("local pet = Pet() pet:attack() return pet:getRunDis(nil)", "4"),
        ("local spirit = FaQiObject() spirit:genNextTime() return spirit:getRunDis()", "3"),
        ("return Follower().isShow", "true"),
        ("local part = OtherBase(Node('hand')) return part:getModelName() .. part.now_scale.x .. tostring(part:getEffects())", "1nil"),
        ("PlayerData.getInstance():setNoMoreValue('buy', 1) return PlayerData.getInstance():getNoMoreValue('buy')", "true"),
        ("return GlobalVar.player.data.replace_style", "nil"),
        ("local record = GlobalVar.player.data record.map_jump_state = 1 return record.map_jump_state", "0"),
        ("return DragList.SCROLL_PAGE_SPEED .. tostring(#ChatUtil.reg > 30) .. tostring(FpsPanel.isShow) .. type(UIModelTexture.count)", "3truefalsenumber"),
        ("OutLog.isNotPrintAndRecord = false OutLog.isNotPrintAndRecord = true return OutLog.isNotPrintAndRecord", "true"),
        ("return require('cjson_safe').decode('{') == nil and require('cjson_safe').decode('[7]')[1]", "7"),
        ("return IDragAbleImage ~= nil and AudioManager.GetAudioItem(1, true) ~= nil and AudioClipCompressor.Codec ~= nil", "true"),
        ("return GlobalVar.player.fightControl.HaveSkill", "false"),
        ("local role = GlobalVar.player role.curFightState, role.curState, role.curSwimState = 1, 1, 0 return role.curState", "2"),
        // A role that a script has grown uses its skills, and one that it holds up waits with them.
        ("GlobalVar.player.data.lvl = 30 return SkillDataCenter.instance:getSkillData(3107).isOpen", "true"),
        ("local fight = GlobalVar.player.fightControl fight.nextAttackTime = Clock.Real + 9 return fight:useSkill(3101, 0, false, true, true)", "4"),
        ("GlobalVar.player:dead() return PlayerData.getInstance().selectedId", "0"),
    ];

    /// <summary>
    /// The order of the table counts. The quality level goes from 3 to -1 and is reset to 3 by the
    /// third of its lines, and the last line of all kills the player, so one that needs a living
    /// role belongs before it.
    /// </summary>
    [Fact]
    public void Lines_of_other_servers_scripts_do_what_they_say()
    {
        using var play = new Play();
        var lua = LuaManager.instance.Lua!;
        // Puts the classes where the lines can name them; a line with a class that is new to the
        // table needs it added here.
        lua.Run("""
            for _, name in ipairs({ 'ArriveActionVo', 'SettingWindow', 'PlayerData', 'Node', 'WorldMapUtil', 'GlobalVar', 'Pet', 'FaQiObject', 'Follower', 'OtherBase',
              'DragList', 'ChatUtil', 'FpsPanel', 'UIModelTexture', 'OutLog', 'IDragAbleImage', 'AudioManager', 'AudioClipCompressor',
              'SkillDataCenter', 'Clock' }) do import(name) end
            """);
        var wrong = new List<string>();
        foreach (var (line, gives) in Lines)
        {
            string? given;
            // Wrapped in a function so that a line may have several statements, with tostring
            // making nil and truth values comparable as text.
            try { given = lua.Run($"return tostring((function() {line} end)())").Text; }
            catch (LuaException e) { given = e.Message; }
            // Has to match exactly. An error's message stands in for the result and so shows up in
            // the list of what is wrong.
            if (given != gives) wrong.Add($"{line}\n    {given} instead of {gives}");
        }
        Assert.True(wrong.Count == 0, string.Join("\n", wrong));
        // A line can give the right text and still leave a fault in the log, which this catches.
        Assert.Empty(play.Faults);
    }

    [Fact]
    public void A_buff_that_a_script_takes_off_leaves_nothing_behind_and_a_new_form_waits_for_the_blow()
    {
        const int small = 103, sortOfSmall = 3, plain = 3101;
        using var play = new Play();
        Play.Role.addOneBuff(new() { type = small });
        Assert.Equal(0.7f, Play.Role.now_scale.X, 0.01f);
        // Takes buffs off by their sort, 3, and not by the type, 103, with which this one was
        // added.
        AppFacade.getInstance().SendNotification("REMOVE_BUFF_SORT", sortOfSmall);
        // The scale has to be exactly 1 again, and the list empty: the effect and the record go
        // together.
        Assert.Equal((1, 0), (Play.Role.now_scale.X, Play.Role.Data.buffDataList.Count));

        var foe = play.Spawn(20014);
        Play.Role.fightControl.useSkill(plain, foe.data!.roleId, false, true, true);
        // The new form must arrive in the middle of a blow, so the game runs on until one has
        // begun.
        play.Until(static () => Play.Role.anData!.attacking != null);
        Assert.Equal(1, Play.Role.curFightState);
        LoneConnection.Receive(new Proto80400120 { role_id = Play.Role.Data.roleId, speed = 500, player_style = new() { ares = 1 } });
        // Still loaded right after the message: the change of form is put off while the blow
        // lasts.
        Assert.Equal(Thing.Loaded, Play.Role.loadState);
        // Leaving the loaded state shows that the new form is being fetched after all, so it was
        // delayed and not dropped.
        play.Until(static () => Play.Role.loadState != Thing.Loaded);
    }

    [Fact]
    public void The_last_speed_of_a_flight_goes_on()
    {
        var flight = new ParabolaRun(new(0, 1, 0), new(12, 0), [6], [new(0, 45), new(5000, 30)]);
        // Has to come before the first step. After that, each call of RuneItem moves the flight on
        // and gives false once it is over.
        flight.StartRun();
        var steps = 0;
        while (flight.RuneItem()) steps++;
        // The bounds are wide because only the rough length matters: a flight that stopped early
        // would fall below 60 steps, and one that crawled would exceed 100.
        Assert.InRange(steps, 60, 100); // some 12 units at 4 to 5 a second
    }
}
