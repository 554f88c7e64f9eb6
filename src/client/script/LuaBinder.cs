/*
 * Decides which .NET classes the scripts can reach. Three lists of names and a table of special
 * cases are joined by Names, and Collect matches them once, by reflection, against the public
 * classes of the game's and the engine's assemblies. The result is kept in two forms: by name, for
 * imports and Find, and by type, for IsExported. Seen builds on the second to choose the type
 * under which a script meets an object whose own class may not be exported.
 */
using System.Collections;
using Lanternway.Engine;
using Lanternway.Proto;

namespace Lanternway.Client.Script;

/// <summary>The classes that scripts may use. A script makes one visible by importing it; all others are out of reach.</summary>
public static class LuaBinder
{
    /// <summary>
    /// Names splits this at any white space, so line breaks and order don't matter. An entry has to
    /// equal the class's plain name, case included, without a namespace. An entry that matches no
    /// class does no harm: it just turns up in Missing.
    /// </summary>
    const string OfGame = """
        ActionControl ActionState ActivityIcon AnCategory AnData AnimalPlayer AnimationListener AnimatorControl AnKind
        ArriveActionVo AudioClipCompressor AudioManager AudioUtil BandMode BaseUpdateVO BuffVo Button ButtonGroup
        ChatData ChatInfoVO ChatMsgData ChatSendVO ChatUtil CameraViewHandle CheckBox ComboBox ComboBoxListItem ComboxBoxListData CommonEnterTestUtil
        ConfigManager ContainerUtil CoolDownVO CostItem CountDownText CustomInlayButton DataUtils Direction2D DisplayObject DragList DragListCell
        DragListScale EffectUitl EquipVO EscortObj EscortObjData ExpPanel FaQiObject FightControl FilterText Follower
        FontConfig FpsPanel GameWorld GlobalVar HookControl HreflLabel IDragAbleImage IFollower Image ImageButtonTest
        IPlayerEqu ITabbed IToolVO Joystick LanUtil ListCell LogManager Lua_DragListCell LuaList LuaManager LuaUtil
        LuaWindow MainPanel MainShowHideData MainWinUtil MapConfig MapConfigData MenuShowManager MingRenFight
        ModelPlayer ModelRotation ModuleConfig MoneyData MonsterData Mount MsgPacket MsgUtil MyUISettings
        NewBieBehaviour NewBieButton NewBieUtil NewBieVo NewBieWindow NumberBtnInput NumberImage NumTextInput OperateAlert OtherBase OutLog
        PackConfig PackInfoVO ParamStruct PathMoveEx Pet PetData PlayerData PlayerPanel Popup PopupUtil ProgressBar PropsVO
        Proto_MapPlayerStyle ProtolBuffer RedTipsConfig RoleData RoleDefine RoleDevelopData RolePlayer SchedulePanel ScreenLongPress
        ScrollContainer SequenceUtil ServerConfig SettingWindow ShakeUtil SimpleBg SimpleButton SkillConst SkillDataCenter SkillItem SkillVO Spoor StringCache
        Style StyleData TabButton TabItem TaskConfig TestModel TextInput Thing ThingData ThingPlayer ThingUtil TimeTransform
        TipsData Title TitleVo ToolBaseVO ToolVO TopRightPanel TweenUtil TypeWord UIAtlasImage UIAtlasSimpleBg UICreate UIEffect
        UIEvent UIModelTexture UISpriteWithClick UpdateConfig UpdateReBgWindow UpdateVO UrlManager UsData UserPlayer UserState Util VIPSprite
        Weapon Window Wing WinParam WorldMapUtil ZhanliItem
        """;

    /// <summary>
    /// The grouping is for the reader only. Collect searches both assemblies for every name, so a
    /// game class called Camera would be taken here before the engine's.
    /// </summary>
    const string OfEngine = """
        Node Component App Display Clock Quality ShadowQuality Environment3D StoredSettings Scenes SceneLoad Bundle
        WebRequest Camera CameraClear Visual MeshRenderer SkinnedRenderer Material Mesh Texture RenderTexture
        Animator AnimatorState AnimationClip Particles Trail SoundClip SoundSource Microphone Collider BoxCollider
        MeshCollider Input Key Touch TouchPhase
        """;

    /// <summary>
    /// Enums such as Pivot or Easing need an entry of their own, like classes; exporting the class
    /// that uses them doesn't bring them along.
    /// </summary>
    const string OfToolkit = """
        Widget WidgetBounds Sprite SlicedSprite SpriteKind FillDirection Label LabelOverflow LabelEffect
        TextAlignment TextureView Atlas AtlasSprite Font Panel PanelQueue Pivot UICamera UIRoot EventListener Grid
        GridArrangement DragPanel DragEffect DragContents ScrollBar SpringPanel CenterOnChild Slider Toggle
        InputField InputType PressScale Tweener TweenStyle Easing TweenAlpha TweenPosition TweenRotation TweenScale
        TweenWidth
        """;

    // Those that are not found by their name alone.
    static readonly Dictionary<string, Type> Others = new()
    {
        ["Proto_MapPlayerStyle"] = typeof(MapPlayerStyle),
        ["Object"] = typeof(object),
        ["String"] = typeof(string),
        ["Type"] = typeof(Type),
        ["Enum"] = typeof(Enum),
        ["Delegate"] = typeof(Delegate),
        ["Hashtable"] = typeof(Hashtable),
        ["IEnumerator"] = typeof(IEnumerator),
        ["Dictionary"] = typeof(Dictionary<string, object>),
        ["Log"] = typeof(Log),
    };

    /// <summary>
    /// Has to stay below Others: static fields are initialised from top to bottom, and Collect
    /// copies Others.
    /// </summary>
    static readonly Dictionary<string, Type> Exported = Collect();
    /// <summary>
    /// Built from Exported, so it has to follow it. It holds typeof(object) too, through the name
    /// "Object", which Seen has to allow for.
    /// </summary>
    static readonly HashSet<Type> ExportedTypes = [.. Exported.Values];

    /// <summary>Every name that scripts may import, whether the class is there yet or not.</summary>
    public static IEnumerable<string> Names => $"{OfGame} {OfEngine} {OfToolkit}".Split((char[]?)null, StringSplitOptions.RemoveEmptyEntries)
        .Concat(Others.Keys).Distinct();

    /// <summary>Names whose classes don't exist yet.</summary>
    public static IEnumerable<string> Missing => Names.Where(static name => !Exported.ContainsKey(name));

    /// <summary>Makes a class visible to a state's scripts, once. A name that isn't exported only leaves a line in the log.</summary>
    public static void Bind(LuaState lua, string? name) => lua.Classes.Import(name);

    /// <summary>
    /// Null for a name that isn't listed as well as for one that is listed but has no class.
    /// </summary>
    internal static Type? Find(string name) => Exported.GetValueOrDefault(name);
    /// <summary>
    /// Compares the exact type: a class derived from an exported one doesn't count, nor does a
    /// Dictionary with other type arguments than string and object.
    /// </summary>
    internal static bool IsExported(Type type) => ExportedTypes.Contains(type);

    /// <summary>What scripts see of an object of a type: the nearest base that is exported, a record as it is, or else an interface.</summary>
    internal static Type Seen(Type type)
    {
        // Stops short of object, which is exported itself and would otherwise end every search
        // before records and interfaces had their turn. An Action, for instance, goes up through
        // MulticastDelegate to Delegate and is seen as that. An interface has no base type, hence
        // the test for null.
        for (var at = type; at != null && at != typeof(object); at = at.BaseType)
            if (IsExported(at)) return at;
        // An unexported iterator ends up here and is seen as IEnumerator. GetInterfaces promises
        // no order, so a type with several exported interfaces may be seen as any of them.
        return Fence.IsRecord(type) ? type : type.GetInterfaces().FirstOrDefault(IsExported) ?? typeof(object);
    }

    /// <summary>
    /// TryAdd keeps the first type found for a name, so Others wins over the game, and the game
    /// over the engine. Nested classes are passed over because their plain name could be mistaken
    /// for that of a top-level class.
    /// </summary>
    static Dictionary<string, Type> Collect()
    {
        // A copy, because Names still reads the keys of Others. Exported is null while this runs,
        // so nothing called from here may use Find or Missing.
        var found = new Dictionary<string, Type>(Others);
        var wanted = Names.ToHashSet();
        // A name that both have is the game's.
        foreach (var type in typeof(LuaBinder).Assembly.GetExportedTypes().Concat(typeof(Node).Assembly.GetExportedTypes()))
            if (!type.IsNested && wanted.Contains(type.Name)) found.TryAdd(type.Name, type);
        // Names without a class are simply absent, which is how Missing recognises them.
        return found;
    }
}
