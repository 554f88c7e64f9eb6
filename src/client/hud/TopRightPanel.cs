/*
 * Keeps the icons in three rows and lays each row out from the right. The constructor adds the
 * table's entries whose client_show is 1; addIcon and removeIcon change that later and lay out the
 * row they touched. An icon that level, map or server rule out stays in its row, only inactive, so
 * updateIcon has to run when one of these changes. Folding leaves the icons alone and slides whole
 * rows.
 */
using Lanternway.Client.Things;
using Lanternway.Client.UI;
using Lanternway.Engine;

namespace Lanternway.Client.Hud;

/// <summary>The icons in the upper right that open windows, in up to three rows, and the button that folds them away.</summary>
public sealed class TopRightPanel
{
    const int LINE_X = -180, LINE1_Y = 32, LINE2_Y = -41, LINE3_Y = -114;

    /// <summary>Where folded rows wait, out of sight.</summary>
    const int FoldedX = 800;

    const int Step = 75;
    const float FoldTime = 0.5f;

    sealed record Row(Node Node, int Y)
    {
        /// <summary>
        /// In the order of adding; resortList sorts anew each time.
        /// </summary>
        public readonly List<TopRightIcon> Icons = [];
    }

    readonly Row[] _rows;
    readonly SimpleButton closeBtn;

    public TopRightPanel(Node? parent)
    {
        content = new("topRightPanel", parent);
        _rows = [NewRow("funcIconPanel", LINE1_Y), NewRow("activityIconPanel", LINE2_Y), NewRow("thirdIconPanel", LINE3_Y)];
        closeBtn = UICreate.createSimpleButton(content, "tb2_you", -117.26f, 33.27f);
        closeBtn.addClickFuntion(onCloseClick);
        foreach (var id in JsonUtil.getKeys(TopRightIconData.Table))
            if (JsonUtil.getInt(TopRightIconData.Table, id + ".client_show") == 1) addIcon(JsonUtil.ToInt(id));
    }

    public Node content { get; }

    Row NewRow(string name, int y) => new(new(name, content) { LocalPosition = new(LINE_X, y, 0) }, y);

    static TopRightIconAllData State => PlayerData.getInstance().topRightData;

    /// <summary>
    /// A pos of 1 gives index 0 and 2 gives 1; 0, 3 or 7 gives 2.
    /// </summary>
    Row RowOf(TopRightIconData data) => _rows[data.pos is 1 or 2 ? data.pos - 1 : 2];

    public void setLocation(float x, float y, float z = 0) => content.LocalPosition = new(x, y, z);

    // ---- icons

    public void addIcon(int iconId, int act_id = 0)
    {
        // An id stands only once across all rows, so adding it again changes nothing.
        if (findIcon(iconId) != null) return;
        var data = new TopRightIconData(iconId);
        var row = RowOf(data);
        row.Icons.Add(new(row.Node, data));
        resortList(row.Icons);
    }

    public void removeIcon(int iconId)
    {
        if (findIcon(iconId) is not { } icon) return;
        var row = RowOf(icon.data);
        row.Icons.Remove(icon);
        icon.dispose();
        resortList(row.Icons);
    }

    public TopRightIcon? findIcon(int iconId) => _rows.SelectMany(static row => row.Icons).FirstOrDefault(icon => icon.data.id == iconId);

    /// <summary>The role has another level, or stands on another map.</summary>
    public void updateIcon()
    {
        foreach (var row in _rows) resortList(row.Icons);
    }

    /// <summary>Those that are there stand side by side.</summary>
    static void resortList(List<TopRightIcon> icons)
    {
        // Three visible icons stand at 0, -75 and -150, the lowest sort_index furthest right. A
        // hidden one leaves no gap, and equal indices keep their order of adding.
        var x = 0;
        foreach (var icon in icons.OrderBy(static icon => icon.data.sort_index))
        {
            var isThere = IsThere(icon.data);
            icon.content.Active = isThere;
            if (!isThere) continue;
            icon.setLocation(x, 0);
            x -= Step;
        }
    }

    /// <summary>
    /// Without role data no icon is there. A level equal to lv is enough.
    /// </summary>
    static bool IsThere(TopRightIconData icon) =>
        PlayerData.getInstance().data is { } role && role.lvl >= icon.lv && !icon.blackList.Contains(role.scene_id) && State.getCanServerOpen(icon.id);

    /// <summary>
    /// For an id without an icon nothing is remembered: one added later starts without its dot.
    /// </summary>
    public void onShowheidRedDot(int id, bool bl) => findIcon(id)?.setRedDotEnable(bl);

    // ---- folding

    void onCloseClick(Node node)
    {
        State.setPlayerShowState(!State.showState);
        updateShowState();
    }

    public void updateShowState()
    {
        closeBtn.SpriteName = State.showState ? "tb2_you" : "tb2_zuo";
        // Rows move between x -180 and 800 and keep their own height; the button isn't in a row,
        // so it stays within reach.
        foreach (var row in _rows) TweenPosition.Start(row.Node, FoldTime, new(State.showState ? LINE_X : FoldedX, row.Y, 0));
    }
}
