/*
 * Builds the view for making a role and shows what belongs to the chosen kind. The constructor
 * lays out three groups, at the left, the right and the lower right. Pressing a kind or the dice
 * only reports to the owner through the callbacks; the view itself changes when Show is called,
 * and until then no kind is marked and the skills have no text.
 */
using System.Globalization;
using System.Numerics;
using Lanternway.Client.Platform;
using Lanternway.Engine;

namespace Lanternway.Client.Entry;

/// <summary>The kinds of roles on the left, what the chosen one can do on the right, and below that its name.</summary>
sealed class RoleMaking
{
    /// <summary>
    /// The place in this list plus 1 is the number of the career. It is longer than _kinds, so an
    /// index into it doesn't always fit there.
    /// </summary>
    static readonly (Vector2 Place, string Picture)[] Careers = [(new(-540, 200), "gender_1"), (new(-510, 5), "gender_2"), (new(-540, -190), "zanweikaifang")];
    static readonly Vector4 Faded = new(0.62f, 0.62f, 0.66f, 1);

    /// <summary>
    /// Four numbers in a row belong to each: 3105 to 3108 for the first and 3115 to 3118 for the
    /// second.
    /// </summary>
    readonly RoleListData[] _kinds = [new(1, 3105), new(2, 3115)];
    readonly Sprite[] _careers = new Sprite[Careers.Length];
    readonly Sprite _mark;
    readonly (Sprite Icon, Label Text)[] _skills = new (Sprite, Label)[4];

    public RoleMaking(Sheet sheet)
    {
        Node = sheet.Node;
        var careers = sheet.At(-1, 1, "careers");
        _mark = careers.Sprite("xuanzhong", 0, 0, 1);
        for (var i = 0; i < Careers.Length; i++) _careers[i] = Career(careers, i);
        Skills(sheet.At(1, 1, "skills"));
        Name = NameField(sheet.At(1, -1, "name"));
    }

    public Node Node { get; }
    public InputField Name { get; }
    /// <summary>
    /// An initializer sets the callbacks after the constructor has built the buttons, so these look
    /// them up when pressed and not before.
    /// </summary>
    public Action<int>? CareerPicked { get; init; }
    public Action<Node?>? NameAsked { get; init; }

    Sprite Career(Sheet sheet, int index)
    {
        var ((x, y), picture) = ((Careers[index].Place.X, Careers[index].Place.Y), Careers[index].Picture);
        var name = string.Create(CultureInfo.InvariantCulture, $"career_{index + 1}");
        // Nobody can be the third one yet.
        var sprite = index < 2 ? sheet.Button(name, x, y, _ => CareerPicked?.Invoke(index + 1)) : sheet.Sprite(name, x, y, 2);
        sheet.Sprite(picture, x, y - 88, 3);
        return sprite;
    }

    void Skills(Sheet sheet)
    {
        const float Left = 452, Middle = 52, Step = 80;
        sheet.Sprite("bg2", Left, Middle, 0);
        sheet.Sprite("skill_title", Left, Middle + 158, 1);
        for (var i = 0; i < _skills.Length; i++)
        {
            // From the top down the four rows lie at 150, 70, -10 and -90.
            var y = Middle + 98 - i * Step;
            sheet.Sprite("base_bg_small", Left - 114, y, 1, 62, 62);
            // The first kind's icon only fills the place; Show sets icon and text together.
            _skills[i].Icon = sheet.Sprite(SkillOf(_kinds[0], i), Left - 114, y, 2, 58, 58);
            var text = _skills[i].Text = sheet.Text("", Left - 72, y, 18, Sheet.Paper, Pivot.Left);
            text.Spacing = new(0, 5);
        }
    }

    InputField NameField(Sheet sheet)
    {
        const float X = 452, Y = -184;
        sheet.Sprite("input_bg", X, Y, 1, 325, 70);
        var field = sheet.Field("txtInput", X - 138, Y, 216, 36, 26);
        (field.Placeholder, field.CharacterLimit, field.Check) = (EntryTexts.RoleName, 10, CreateRole.OnRoleNameValidate);
        sheet.Button("dice", X + 118, Y, node => NameAsked?.Invoke(node), depth: 3);
        return field;
    }

    /// <summary>
    /// The same number names the icon and the text, so for the second kind index 3 gives "3118" for
    /// both.
    /// </summary>
    static string SkillOf(RoleListData kind, int index) => StringCache.getInstance().getNumStr(kind.lanIndex + index);

    /// <summary>Shows a kind of role: 1 or 2.</summary>
    public void Show(int career)
    {
        // Takes only 1 and 2. A 3 would still move the mark and then fail at _kinds[2], and a 0
        // fails at the mark.
        foreach (var kind in _kinds) kind.selected = kind.id == career;
        // The third picture has no entry in _kinds, so the length is checked first and it stays
        // faded.
        for (var i = 0; i < _careers.Length; i++) _careers[i].Color = i < _kinds.Length && _kinds[i].selected ? Vector4.One : Faded;
        // Mark and pictures were made on the same sheet, so their local positions can be compared
        // directly.
        _mark.Node.LocalPosition = _careers[career - 1].Node.LocalPosition;
        for (var i = 0; i < _skills.Length; i++)
        {
            var skill = SkillOf(_kinds[career - 1], i);
            (_skills[i].Icon.SpriteName, _skills[i].Text.Text) = (skill, Lang.getValue(skill));
        }
    }
}
