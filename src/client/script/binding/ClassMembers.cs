/*
 * Resolves a name that a script uses on a class or object to a Member: a fixed value, a getter and
 * setter, or a call to a group of overloads. Of keeps one instance for each type, and Find answers
 * from that instance's cache. On a miss Make collects the reflected members through Behind,
 * without those that Fence refuses, and the kind of the first decides how the Member is built. A
 * name that isn't found is cached too, so an answer once given stays.
 */
using System.Reflection;
using Lanternway.Engine;

namespace Lanternway.Client.Script;

/// <summary>The public members of a class by name. Each is made ready when a script first names it, once for all states.</summary>
sealed class ClassMembers
{
    /// <summary>
    /// FlattenHierarchy adds the public static members of base classes, which reflection leaves out
    /// otherwise.
    /// </summary>
    const BindingFlags OfClass = BindingFlags.Public | BindingFlags.Static | BindingFlags.FlattenHierarchy;
    const BindingFlags OfObject = BindingFlags.Public | BindingFlags.Instance;

    static readonly Dictionary<Type, ClassMembers> Known = [];
    /// <summary>
    /// A class's Number is its index here, so entries may only be added at the end, never removed
    /// or moved.
    /// </summary>
    static readonly List<ClassMembers> ByNumber = [];

    // Scripts may go on calling these, or setting them, but there is nothing left for them to do.
    static readonly HashSet<string> Idle =
    [
        "AnimalPlayer.PlayDeadSound", "AnimalPlayer.resetCamp", "AnimalPlayer.resetHandPos", "AudioManager.msgOver", "AudioManager.playSceneSound",
        "ChatData.addChatMsg", "ChatData.checkMax", "ChatUtil.joinTeam", "EffectUitl.resetShader", "EffectUitl.ReSetBodyUIShader", "Follower.updateFaZhen", "Follower.updateWing",
        "HookControl.resetHookTime", "HookControl.startProtecte", "Pet.hideTalk", "Pet.talk", "PlayerPanel.guide", "RolePlayer.fightControl",
        "SchedulePanel.dispose", "SettingWindow.InitResolution", "SkillItem.showEffect", "Thing.initThingHeight", "ThingData.map_jump_state",
        "ThingData.scale", "ThingData.state", "ThingPlayer.getResidueData", "ThingPlayer.initShadow", "ThingUtil.addPet", "UserPlayer.curFightState",
        "UserPlayer.curMapForcetate", "UserPlayer.curMapJumpState", "UserPlayer.curState", "UserPlayer.updateLuomo", "UserState.SetPlayer",
        "WorldMapUtil.config",
    ];

    /// <summary>
    /// Gives no results to Lua; its First also serves OfProperty as a setter that does nothing.
    /// </summary>
    static readonly Member Nothing = new("method", new LuaNative(static _ => 0));

    readonly Type _type;
    readonly Dictionary<(string, bool), Member?> _members = [];

    ClassMembers(Type type)
    {
        (_type, Number) = (type, ByNumber.Count);
        ByNumber.Add(this);
        var constructors = type.IsAbstract ? [] : type.GetConstructors().Where(Fence.LetsThrough).ToArray();
        // A class is called with its table first.
        if (constructors.Length > 0) Constructor = new(new Overloads(constructors, 2).Call);
    }

    public int Number { get; }
    public LuaNative? Constructor { get; }

    public static ClassMembers Of(Type type) => Known.TryGetValue(type, out var known) ? known : Known[type] = new(type);
    public static ClassMembers At(int number) => ByNumber[number];

    /// <summary>Null when the class has no such member for scripts.</summary>
    public Member? Find(string name, bool isStatic) =>
        _members.TryGetValue((name, isStatic), out var member) ? member : _members[(name, isStatic)] = Make(name, isStatic);

    /// <summary>Everything that <see cref="Find"/> knows, by name and by whether it belongs to the class itself.</summary>
    public IEnumerable<(string Name, bool IsStatic)> Names() =>
        _type.GetMembers(OfClass).Select(static member => (member.Name, true))
            .Concat(_type.GetMembers(OfObject).Select(static member => (member.Name, false)))
            .Where(static member => !member.Name.Contains('.')).Distinct();

    Member? Make(string name, bool isStatic)
    {
        if (_type.IsEnum) return isStatic && Enum.TryParse(_type, name, out var value) ? new("value", value) : null;
        if (!isStatic && name == nameof(LivingExtensions.Exists) && _type.IsAssignableTo(typeof(ILiving)))
            return new("method", new LuaNative(static lua => lua.PushBool(lua.Objects.Get(1) != null)));
        var members = Behind(name, isStatic);
        // An indexer falls through to null; scripts use get_Item and set_Item instead. Idle names
        // count only where no member was found, so a real one wins.
        return members.FirstOrDefault() switch
        {
            FieldInfo field => OfField(field),
            PropertyInfo property when property.GetIndexParameters().Length == 0 => OfProperty(property),
            MethodInfo => OfMethods([.. members.OfType<MethodInfo>()], isStatic),
            null when IsIdle(name) => Nothing,
            _ => null,
        };
    }

    bool IsIdle(string name)
    {
        // The base classes are tried as well: "Thing.initThingHeight" is also idle for a class
        // derived from Thing.
        for (var type = _type; type != null; type = type.BaseType)
            if (Idle.Contains($"{type.Name}.{name}")) return true;
        return false;
    }

    /// <summary>The members that scripts reach by a name.</summary>
    internal MemberInfo[] Behind(string name, bool isStatic)
    {
        var members = Members(name, isStatic ? OfClass : OfObject);
        // What belongs to the class itself can be had through its objects, too.
        return members.Length > 0 || isStatic ? members : Members(name, OfClass);
    }

    /// <summary>An interface's objects have its bases' members and every object's too.</summary>
    MemberInfo[] Members(string name, BindingFlags flags)
    {
        // Reflection on an interface gives only what it declares itself, so its bases are searched
        // one by one, object last. The first type with a permitted match wins; overloads from
        // several types aren't merged.
        var types = _type.IsInterface ? _type.GetInterfaces().Prepend(_type).Append(typeof(object)) : [_type];
        foreach (var type in types)
            if (type.GetMember(name, flags).Where(Fence.LetsThrough).ToArray() is { Length: > 0 } members) return members;
        return [];
    }

    static Member OfField(FieldInfo field)
    {
        // A constant needs no getter: SequenceUtil.BODY becomes the value 1, and a constant of an
        // enum type its underlying number.
        if (field.IsLiteral) return new("value", field.GetRawConstantValue());
        return new("property", MethodCompiler.Getter(field), field.IsInitOnly || !Fence.LetsSet(field) ? null : MethodCompiler.Setter(field));
    }

    Member OfProperty(PropertyInfo property)
    {
        // An init accessor is public, too, but carries a required modifier on its return
        // parameter, which tells it from a real setter.
        var isSettable = Fence.LetsSet(property) && property.SetMethod is { IsPublic: true } set
            && !set.ReturnParameter.GetRequiredCustomModifiers().Any();
        return new("property", property.GetMethod is { IsPublic: true } ? MethodCompiler.Getter(property) : null,
            isSettable ? MethodCompiler.Setter(property) : IsIdle(property.Name) ? Nothing.First : null);
    }

    static Member OfMethods(MethodInfo[] methods, bool isStatic)
    {
        // For obj:f(x) the object is at index 1 and x at 2, even if Behind found f among the
        // static methods; a call on the class has x at 1.
        var native = new LuaNative(new Overloads(methods, isStatic ? 1 : 2).Call);
        // One overload with ref or out parameters marks the whole group.
        return new(methods.Any(MethodCompiler.HasOutputs) ? "methods" : "method", native);
    }
}
