/*
 * Lays out a card about one skill. Take has to run before createChildren: it stores the record and
 * settles the height, and createChildren sizes the frame by that and fills it. Levels picks the
 * two lines on the present level and the next step, while Picture, Text and Paragraph place the
 * parts at fixed spots measured from the top left corner.
 */
using System.Globalization;
using Lanternway.Client.Fight;
using Lanternway.Client.UI;
using Lanternway.Engine;

namespace Lanternway.Client.Hud;

/// <summary>Tells what a skill does, what its next level does, and what the role needs for that. A tap closes it.</summary>
public sealed class SkillTipsPopup : QueuingWindow
{
    // Without a next level there is less to tell.
    const int Width = 420, Height = 500, LastHeight = 280;
    const int LastLevel = 102801, NeedsLevel = 102802, NextLevel = 102803, Level = 42, NotLearned = 200290, Closed = 100823, OpensAt = 201157,
        LearnsAt = 201016, GrowsAt = 201017;

    // Their levels come with the stars.
    const int FirstOfStars = 3108, SecondOfStars = 3118;

    SkillVO? vo;

    public SkillTipsPopup()
    {
        setSize(Width, Height);
        (isClickClose, showClose, showBg) = (true, false, false);
        titleSpriteHeight = 0;
    }

    protected override void Take(object? data)
    {
        vo = data as SkillVO;
        // The height drops from 500 to 280, also when the data is no skill at all.
        if (string.IsNullOrEmpty(vo?.nextDes)) setSize(Width, LastHeight);
    }

    protected override void createChildren()
    {
        base.createChildren();
        z = -1000;
        var frame = UICreate.createUISprite(content, "dikuang5");
        frame.Pivot = Pivot.TopLeft;
        frame.Node.LocalPosition = default;
        frame.SetSize(w, h);
        // Without a record the frame stays empty.
        if (vo is not { } skill) return;

        Picture("skill_bg", 1);
        Picture(skill.skill_icon ?? "", 2).Node.Name = "skillicon";
        var (level, next) = Levels(skill);
        var name = Text(skill.name, 134, -47, "#d79bf2");
        // The level stands at 259 or further right: a name 140 wide pushes it to 134 + 156 = 290,
        // so that the two don't overlap.
        Text(level, 134 + Math.Max(125, name.PrintedSize.X + 16), -47, "#d79bf2");
        Text(next, 134, -79, "#e5d9c8");
        UICreate.createUISprite(content, "split_bg", 210, -120).SetSize(360, 3);
        Paragraph(skill.des, -146);
        // Has to be the same test as in Take, since what follows starts at -290, below the edge of
        // the low card.
        if (string.IsNullOrEmpty(skill.nextDes)) return;
        Text(LanUtil.getValue(NextLevel), 29, -290, "#cbb20e");
        Paragraph(skill.nextDes, -320);
    }

    Sprite Picture(string name, int depth)
    {
        var picture = UICreate.createUISprite(content, name, 70, -63);
        picture.Depth = depth;
        // The background at depth 1 keeps its own size; the icon above it is brought to 73 by 73.
        if (depth > 1) picture.SetSize(73, 73);
        return picture;
    }

    Label Text(string? text, float x, float y, string color)
    {
        var label = UICreate.createLabel(content, text ?? "", x, y);
        label.Color = FontConfig.getColor(color);
        return label;
    }

    void Paragraph(string? text, int y)
    {
        var label = Text(text, 29, y, "#f3eee9");
        (label.Pivot, label.Overflow, label.Spacing) = (Pivot.TopLeft, LabelOverflow.ResizeHeight, new(0, 5));
        // The width of 362 is where lines break; the height may grow with the text. The position
        // is set again after the change of pivot.
        label.SetSize(362, 120);
        label.Node.LocalPosition = new(29, y, 0);
    }

    /// <summary>The level, and what the next one takes.</summary>
    static (string Level, string Upgrade) Levels(SkillVO skill)
    {
        var level = skill.lvl.ToString(CultureInfo.InvariantCulture) + LanUtil.getValue(Level);
        var isOfStars = skill.id is FirstOfStars or SecondOfStars;
        // The order of the cases matters: a locked ordinary skill is told as not learned before
        // its next level is looked at.
        if (!isOfStars && !skill.isOpen) return (LanUtil.getValue(NotLearned), Fill(OpensAt, skill.need_lvl));
        if (skill.next_skill_id == 0) return (level, LanUtil.getValue(LastLevel));
        if (!isOfStars) return (level, Fill(NeedsLevel, skill.nextUpgradeLv));
        var stars = SkillConfig.xhSkill();
        // For the two skills of the stars, the record in SkillDataCenter decides whether they are
        // open, not the one that was handed in.
        if (SkillDataCenter.instance.getSkillData(skill.id) is { isOpen: true })
            return (level, stars.TryGetValue(skill.next_skill_id, out var next) ? Fill(GrowsAt, next) : LanUtil.getValue(Closed));
        // Not yet open, it is looked up under its own skill_id, whereas an open one is looked up
        // under next_skill_id. Without an entry the line stays empty.
        return (LanUtil.getValue(NotLearned), stars.TryGetValue(skill.skill_id, out var first) ? Fill(LearnsAt, first) : "");
    }

    static string Fill(int text, int number) => LanUtil.getValue(text).Replace("{0}", number.ToString(CultureInfo.InvariantCulture));
}
