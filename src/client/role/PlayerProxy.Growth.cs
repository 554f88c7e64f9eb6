/*
 * Takes in the server's news of money, attributes, skills and experience. Each handler stores the
 * values first and then tells the scripts or listeners by name only, without passing the values,
 * so storing must stay ahead of telling. HearGrowth connects the handlers when the proxy is
 * registered.
 */
using System.Globalization;
using Lanternway.Client.Fight;
using Lanternway.Client.Network;
using Lanternway.Client.UI;
using Lanternway.Proto;

namespace Lanternway.Client.Role;

// How the role grows: the numbers that the scripts read from its record.
public sealed partial class PlayerProxy
{
    /// <summary>
    /// Ids of texts: the first is a pattern with places {0} to {2}, the second is put in at {1}.
    /// </summary>
    const int Gain = 201022, Experience = 102232;

    void HearGrowth()
    {
        Messages.Hear<Proto81407000>(moneyUpdate);
        Messages.Hear<Proto81407001>(attributeUpdate);
        Messages.Hear<Proto81407002>(skillUpdate);
        Messages.Hear<Proto81407003>(expUpdate);
    }

    static void moneyUpdate(Proto81407000 news)
    {
        var money = Role.moneyData;
        money.setMoneyNum(MoneyConfig.COPPER, news.copper);
        money.setMoneyNum(MoneyConfig.DIAMOND, news.diamond);
        money.setMoneyNum(MoneyConfig.BIND_DIADMOND, news.diamond_b);
        money.setMoneyNum(MoneyConfig.HONOR, news.honor);
        MsgUtil.callFunc("MoneyUpdate");
        MsgUtil.callFunc("updateRoleInfo");
    }

    static void attributeUpdate(Proto81407001 news)
    {
        // The old force is kept because the record is overwritten next. The scripts hear "forceUp"
        // after any difference, a fall as well as a rise.
        var before = Role.force;
        Role.force = news.player_property.force;
        Role.setPropertyList(news.player_property.attrs);
        if (news.player_property.god_status is not 0 and var grade) Role.Reach(grade);
        if (Role.force != before) MsgUtil.callFunc("forceUp");
        MsgUtil.callFunc("updateRoleInfo");
    }

    static void skillUpdate(Proto81407002 news)
    {
        // Taken in first, since PrepareEffects goes through the skill centre's list.
        SkillDataCenter.instance.Take(news.skill_list);
        PrepareEffects();
        HookControl.Instance.ResetSkillOrder();
        AppFacade.getInstance().SendNotification(NotiConst.UPDATE_SKILL);
    }

    static void expUpdate(Proto81407003 news)
    {
        // With a rate, the gain is the new total less the one on record, so Role.exp may only be
        // set further down: 1000 on record and 1300 in the news give 300. Without a rate, add_exp
        // is used as it comes.
        var gain = news.rate != 0 ? news.exp - Role.exp : news.add_exp;
        if (news is not { rate: 0, exp: 0 }) OperateAlert.show(GainText(gain, news.rate), "shijiandi", 3, 1.5f);
        if (gain > 0 && RolePlayer.Own is { } role) role.addFightText(TextTweenDefine.HIT, gain, TextTweenDefine.EXP_SOURCE, role);
        Role.exp = news.exp;
        Role.moneyData.setMoneyNum(MoneyConfig.EXP, news.exp);
        MsgUtil.callFunc("ExpUpdate");
    }

    static string GainText(long gain, int rate)
    {
        var text = LanUtil.getValue(Gain).Replace("{0}", FontConfig.PROP_COLORS[1]).Replace("{1}", LanUtil.getValue(Experience))
            .Replace("{2}", gain.ToString(CultureInfo.InvariantCulture));
        // The division drops the remainder: a rate of 1250 is shown as 12%, one below 100 as 0%.
        return rate != 0 ? $"{text}[008f07]（+{rate / 100}%）" : text;
    }

    /// <summary>The first blow of a fight would come without its trail if that had to be loaded then.</summary>
    static void PrepareEffects()
    {
        // Steps count from 1 up to and including max_step, with up to three effects each; empty
        // names are skipped.
        foreach (var skill in SkillDataCenter.instance.curList)
            for (var step = 1; step <= skill.max_step; step++)
                foreach (var effect in (ReadOnlySpan<string?>)[skill.getActionEffect(step), skill.getTargetEffect(step), skill.getInjuryEffect(step)])
                    if (!string.IsNullOrEmpty(effect)) EffectManager.prepare(effect);
    }
}
