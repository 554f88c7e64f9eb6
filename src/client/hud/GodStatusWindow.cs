/*
 * Tells the role's grade and what the next one needs, with a tile below for each grade from the
 * second up. createChildren draws this once from the player data and then registers the window as
 * a mediator; a later R_GODSTATUS_ID comes through Handle to the same onGodStatusInfo, which
 * throws the drawing away and builds it anew. OnDestroyed ends the registration.
 */
using System.Globalization;
using System.Numerics;
using Lanternway.Client.Things;
using Lanternway.Client.UI;
using Lanternway.Engine;

namespace Lanternway.Client.Hud;

/// <summary>The ladder of grades: which one the role has, what the next one needs, and the others.</summary>
public sealed class GodStatusWindow : Window, IMediator
{
    const int Title = 102100, NeedsLevel = 102101, NeedsPower = 102102, Here = 102103, AtTop = 102104;
    const int Row = 780, Upper = -165, Lower = -365, Standing = -40;
    const int TenThousand = 10000;

    /// <summary>The first grade is everybody's.</summary>
    const int First = 2;

    static readonly Vector4 Missing = new(0.72f, 0.72f, 0.72f, 1);

    Node? _tiles;

    public GodStatusWindow() => setSize(960, 540);

    public IReadOnlyCollection<string> Interests => [NotiConst.R_GODSTATUS_ID];

    /// <summary>
    /// The notification's body isn't read. The grade comes from the player data, which has to be up
    /// to date before this is sent.
    /// </summary>
    public void Handle(Notification notification) => onGodStatusInfo();

    protected override void createChildren()
    {
        base.createChildren();
        setTitle(LanUtil.getValue(Title));
        onGodStatusInfo();
        AppFacade.getInstance().RegisterMediator(this);
    }

    void onGodStatusInfo()
    {
        // Text and tiles all hang on this one node, so destroying it clears the whole drawing; on
        // the first call there is none yet.
        _tiles?.Destroy();
        _tiles = new("tiles", content);
        // A role without data, or with an ID of 0, counts as having grade 1.
        var reached = Math.Max(1, PlayerData.getInstance().data?.godStatusData.ID ?? 0);
        Tell(_tiles, reached);
        // The first grade gets no tile, so there is one fewer than there are grades: with 9 of
        // them, i runs from 0 to 7 for grades 2 to 9. Max keeps an empty ladder from asking for -1
        // tiles.
        foreach (var (i, (isUpper, x)) in TileRows.Lay(Math.Max(0, GodStatusUtil.getCount() - 1), Row).Index())
            AddTile(_tiles, First + i, x + w / 2, isUpper ? Upper : Lower, reached >= First + i);
    }

    void Tell(Node parent, int grade)
    {
        // Only below the top is there a grade + 1 to look up, so the top has a text of its own.
        // {0}, the present grade, is filled in afterwards for both.
        var text = grade < GodStatusUtil.getCount()
            ? LanUtil.getValue(Here).Replace("{1}", GodStatusUtil.getName(grade + 1)).Replace("{2}", Text(GodStatusUtil.getLevel(grade + 1)))
                .Replace("{3}", Text(GodStatusUtil.getFight(grade + 1) / TenThousand))
            : LanUtil.getValue(AtTop);
        var label = UICreate.createLabel(parent, text.Replace("{0}", GodStatusUtil.getName(grade)), fontSize: 20);
        (label.Pivot, label.Depth, label.Color) = (Pivot.Center, 5, FontConfig.getColor("#f4e6c6"));
        label.Node.LocalPosition = new(w / 2, Standing, 0);
    }

    static string Text(int number) => number.ToString(CultureInfo.InvariantCulture);

    static void AddTile(Node parent, int grade, int x, int y, bool isReached)
    {
        var tile = new Node("item" + grade, parent) { LocalPosition = new(x, y, 0) };
        // Multiplying by ones leaves the sprites as they are; grades not yet reached are dimmed to
        // grey.
        var color = isReached ? Vector4.One : Missing;
        var frame = UICreate.createUISprite(tile, "head_kuang", 0, 35);
        (frame.Depth, frame.Color) = (2, color);
        var name = UICreate.createLabel(tile, GodStatusUtil.getName(grade), fontSize: 28);
        (name.Pivot, name.Depth, name.Color) = (Pivot.Center, 5, FontConfig.getColor(isReached ? "#f0d18a" : "#b7a58a"));
        name.Node.LocalPosition = new(0, 35, 0);
        var paper = UICreate.createUISprite(tile, "tmdi", 0, -45);
        (paper.Depth, paper.Color) = (1, color);
        paper.SetSize(172, 60);
        Line(paper.Node, NeedsLevel, GodStatusUtil.getLevel(grade), 13);
        // Power is given in ten thousands, and the whole-number division drops the rest: 125000 is
        // shown as 12.
        Line(paper.Node, NeedsPower, GodStatusUtil.getFight(grade) / TenThousand, -13);
    }

    static void Line(Node paper, int text, int number, int y)
    {
        var label = UICreate.createLabel(paper, LanUtil.getValue(text).Replace("{0}", Text(number)), fontSize: 20);
        (label.Pivot, label.Depth, label.Color) = (Pivot.Center, 5, FontConfig.getColor("#3a2a20"));
        label.Node.LocalPosition = new(0, y, 0);
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        // Left registered, the window would still be told of new grades and would build tiles in
        // content that is gone.
        AppFacade.getInstance().RemoveMediator(this);
    }
}
