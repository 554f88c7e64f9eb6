namespace Lanternway.Client.Things;

/// <summary>The grade that a player has reached, and what its row tells.</summary>
public sealed class GodStatusData
{
    public int ID { get; set; }
    public string Name { get; set; } = "";
    public int Level { get; set; }
    public int Fighting { get; set; }
    public int TitleID { get; set; }

    public void SetID(int id)
    {
        (ID, Name, Level) = (id == 0 ? 1 : id, GodStatusUtil.getName(id), GodStatusUtil.getLevel(id));
        (Fighting, TitleID) = (GodStatusUtil.getFight(id), GodStatusUtil.getTitleID(id));
        AppFacade.getInstance().SendNotification(NotiConst.R_GODSTATUS_ID);
    }
}
