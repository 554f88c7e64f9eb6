/*
 * Keeps the own role's record in step with what the server pushes about titles, marriage, sworn
 * company and whom it can't attack. Where something shows on the role, the record is written first
 * and the role then updated; while there is no role, the record still holds the value. Family news
 * is about whichever player it names, and goes into that player's own record.
 */
using Lanternway.Client.Network;
using Lanternway.Client.Things;
using Lanternway.Proto;

namespace Lanternway.Client.Role;

// What else the server tells of the role, and of other players' company.
public sealed partial class PlayerProxy
{
    void HearNews()
    {
        Messages.Hear<Proto81407004>(titlesUpdate);
        Messages.Hear<Proto81407006>(titlesDel);
        Messages.Hear<proto51407201>(rMarryInfo);
        Messages.Hear<proto81407230>(rSwornInfo);
        Messages.Hear<proto80400123>(rSceneFamilyUpdate);
        Messages.Hear<proto81407017>(static news => Role.CannotAttackList = news.cant_list);
    }

    static void titlesUpdate(Proto81407004 news)
    {
        foreach (var change in news.title_list)
        {
            // The list is merged by id: known titles get a new state and time but keep their
            // pastTime, and titles that the news leaves out stay.
            var title = Role.titles.Find(known => known.id == change.title_id);
            if (title == null) Role.titles.Add(title = new(change.title_id) { pastTime = 1 });
            (title.state, title.leftTime) = (change.state, change.finish_time);
        }
        RolePlayer.Own?.updateTitle();
        AppFacade.getInstance().SendNotification(NotiConst.UPDATE_TITLE_INFO);
        MsgUtil.callFunc("r_update_title_info");
    }

    static void titlesDel(Proto81407006 news)
    {
        Role.titles.RemoveAll(title => news.title_list.Contains(title.id));
        RolePlayer.Own?.updateTitle();
    }

    static void rMarryInfo(proto51407201 news)
    {
        Role.marryId = news.m_id;
        RolePlayer.Own?.updateMarryIcon();
    }

    static void rSwornInfo(proto81407230 news)
    {
        Role.swornPos = news.pos;
        RolePlayer.Own?.updateSwornIcon();
    }

    static void rSceneFamilyUpdate(proto80400123 news)
    {
        // News of a player who isn't ready in the scene, or has no record yet, is dropped and not
        // kept for later.
        if (ThingUtil.instance.getReadyThing(news.player_id) is not UserPlayer { usData: { } record } player) return;
        (record.familyName, record.factionId) = (news.club_name, news.club_id);
        player.updateFamilyName();
    }
}
