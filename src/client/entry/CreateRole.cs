using Lanternway.Client.Platform;
using Lanternway.Client.Sound;
using Lanternway.Client.World;
using Lanternway.Engine;
using Lanternway.Proto;

namespace Lanternway.Client.Entry;

/// <summary>The panel of the roles: the account's own to choose from, and the two kinds of which a new one can be made.</summary>
public sealed class CreateRole : Component
{
    const int MAX_NAME_LEN = 10, MostRoles = 4;

    /// <summary>Seconds before the server is asked again to make a role, or to let one in.</summary>
    const float Pause = 3;

    /// <summary>Fixed steps.</summary>
    const int Patience = 150;

    /// <summary>How far the account's best role must have come for one more, by the number of roles there are.</summary>
    static readonly Dictionary<int, (int Level, int Text)> Conditions = new() { [2] = (220, 107470), [3] = (250, 107504) };

    RoleChoice? _choice;
    RoleMaking? _making;
    CreateRoleModel _stage = null!;
    string _randomName = "";
    double _lastTime = double.NegativeInfinity;

    /// <summary>The kind that is shown: 1 or 2; -1 before the first one. It is also the sex.</summary>
    public int gender { get; private set; } = -1;

    /// <summary>The roles are shown, not the making of one.</summary>
    public bool isSelect { get; private set; }

    static ServerProxy Proxy => ServerProxy.Current!;
    static Proto50600101 Listed => Proxy.RoleList;

    // ---- coming and going

    protected override void OnEnabled()
    {
        Build();
        ConfigManager.getInstance().initCreateRoleConfig();
        ActivityIndicatorPrefab.Hide();
        _lastTime = double.NegativeInfinity;
        _randomName = _making!.Name.Value = "";
        gender = -1;
        _choice!.Fill(Listed.role_list, Listed.role_id, MostRoles);
        onSelectOrCreate(Listed.role_list.Count > 0);
        SDKInfo.SetLocation(1);
    }

    void Build()
    {
        if (_choice != null) return;
        var sheet = new Sheet(Node, Loginregister.atlas);
        _choice = new(sheet.Above("selectGo", 100)) { Picked = selectedRole, AddAsked = onCreate };
        _making = new(sheet.Above("createGo", 100)) { CareerPicked = careerChange, NameAsked = onRandom };
        _making.Name.Submitted = _ => onStart(null);
        var common = sheet.Above("common", 101);
        common.Button("back_btn", 582, 282, onBack).Node.Add(new Edge(1, 1));
        common.Start(452, -262, onStart).Node.Add(new Edge(1, -1));
        _stage = Scenes.Find("role stage")!.Get<CreateRoleModel>()!;
        var bars = sheet.Above("bars", 60);
        Bar(bars, 1);
        Bar(bars, -1);
        // Whoever pulls at the empty middle turns the model.
        var middle = sheet.Above("middle", 90).Box("turn", 0, 0, 640, 620, default);
        middle.Node.Add<BoxCollider>().Size = new(640, 620, 0);
        EventListener.Get(middle.Node).Dragged += (_, x, _) => _stage.Turn(x);
    }

    /// <summary>A black bar at the upper or the lower edge, as in a film. What can be pressed keeps clear of it.</summary>
    static void Bar(Sheet sheet, int side)
    {
        const float Height = 32;
        sheet.At(0, side, "bar").Box("bar", 0, side * (MapConfig.DEFAULT_HEIGHT - Height) / 2, 4000, Height, new(0, 0, 0, 1));
    }

    /// <summary>To the servers.</summary>
    internal void Leave()
    {
        Motion.Go(Node);
        _stage.setEnable(false);
        Motion.Come(Proxy.Servers.Node);
        AudioUtil.playBeginBgMusic();
    }

    /// <summary>From the making of a role to the roles, if there are any, and from there to the servers.</summary>
    public void onBack(Node? _)
    {
        AudioUtil.playBeginClickBtnSound();
        if (!isSelect && Listed.role_list.Count > 0)
        {
            onSelectOrCreate(true);
            return;
        }
        Proxy.BackToServers();
    }

    // ---- the two views

    public void onSelectOrCreate(bool isSelect)
    {
        this.isSelect = isSelect;
        if (isSelect) Motion.Go(_making!.Node); else Motion.Go(_choice!.Node);
        Motion.Come(isSelect ? _choice!.Node : _making!.Node);
        _stage.isStand = isSelect;
        Show(isSelect ? _choice!.Selected!.Role.faction : Random.Shared.Next(1, 3));
        _stage.setEnable(true);
    }

    void Show(int career)
    {
        gender = career;
        _stage.onChangeShow(career);
        if (isSelect) return;
        _making!.Show(career);
        Proxy.getRandomName(career);
    }

    void selectedRole(CareerSelectItem role)
    {
        AudioUtil.playBeginClickTabSound();
        Show(role.Role.faction);
    }

    void careerChange(int career)
    {
        AudioUtil.playBeginClickBtnSound();
        if (career != gender) Show(career);
    }

    /// <summary>To the making of one more role, if the best one has come far enough.</summary>
    public void onCreate(Node? _)
    {
        AudioUtil.playBeginClickBtnSound();
        var roles = Listed.role_list;
        if (Conditions.TryGetValue(roles.Count, out var condition) && roles.Max(static role => role.level) <= condition.Level)
            Tell.Notice(Lang.getValue(condition.Text));
        else onSelectOrCreate(false);
    }

    // ---- the name

    public void onRandom(Node? _)
    {
        AudioUtil.playBeginClickTabSound();
        Proxy.getRandomName(gender);
    }

    /// <summary>The server's proposal.</summary>
    public void setRandomName(string name)
    {
        _randomName = name;
        if (_making != null) _making.Name.Value = name;
    }

    /// <summary>Lets letters, digits and Chinese characters into a name; 0 drops the character.</summary>
    public static char OnRoleNameValidate(string text, int position, char character) =>
        char.IsAsciiLetterOrDigit(character) || character is >= '\u4E00' and <= '\u9FA5' ? character : '\0';

    /// <summary>The number of the text that says what is wrong with a name; 0 for a good one.</summary>
    /// <param name="suggested">The server's own proposal, which needs no look at unwanted words.</param>
    internal static int FaultOf(string text, string suggested)
    {
        var name = text.Replace(" ", "");
        if (name.Length == 0) return 107478;
        if (LanUtil.getStrLen(name) > MAX_NAME_LEN) return 100687;
        return name.Contains('\\') || text != suggested && IsUnwanted(name) ? 100686 : 0;
    }

    // Until the words are loaded, the server's judgement has to do.
    static bool IsUnwanted(string name) =>
        ConfigManager.getInstance().getMiniJson("role") != null && FilterText.GetInstance().IsInvalid(name, true, FilterText.ROLE);

    // ---- into the game

    public void onStart(Node? _)
    {
        AudioUtil.playBeginClickBtnSound();
        var name = _making!.Name.Value;
        if (!isSelect && FaultOf(name, _randomName) is not 0 and var fault)
        {
            Tell.Notice(Lang.getValue(fault));
            return;
        }
        if (Clock.Real - _lastTime < Pause) return;
        _lastTime = Clock.Real;
        ActivityIndicatorPrefab.Show(Node, Lang.getValue(107505), Patience);
        // A slow server would take a second press for a second role.
        if (Proxy.IsOnItsWay) return;
        if (isSelect)
        {
            Proxy.login(_choice!.Selected!.Role.id);
            return;
        }
        SDKInfo.SetLocation(2);
        Proxy.createRole(name, gender);
    }

    /// <summary>The server has refused: the next try need not wait.</summary>
    internal void Ready() => _lastTime = double.NegativeInfinity;
}
