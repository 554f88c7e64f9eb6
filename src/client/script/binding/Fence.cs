using System.Collections;
using System.Numerics;
using System.Reflection;
using Lanternway.Engine;

namespace Lanternway.Client.Script;

/// <summary>What scripts see of the classes they may use. They come over the network, so whatever isn't let through here isn't there.</summary>
static class Fence
{
    // Of the classes that lead to the machine, or guard the update, scripts see only these members. Those with "=" can be set, too.
    static readonly Dictionary<Type, HashSet<string>> Named = new()
    {
        [typeof(App)] = Names("TargetFrameRate= DataPath PersistentPath MemoryMegabytes IsQuitting Quit OpenUrl CollectGarbage"),
        [typeof(Display)] = Names("Width Height PixelDensity RefreshRate IsFullScreen="),
        [typeof(Clock)] = Names("StepsPerSecond Step Real Game Delta Scale= BetweenSteps Steps Frames"),
        [typeof(Input)] = Names("Touches Presses Pointer PointerDelta IsPointerDown IsHeld WasPressed"),
        [typeof(Log)] = Names("Info Warn Error"),
        [typeof(Microphone)] = Names("IsRecording Start Stop"),
        [typeof(Scenes)] = Names("Active All IsDefined Load Get SetActive Unload Keep Find AllRoots"),
        [typeof(WebRequest)] = Names("Get Address IsDone Error Progress Bytes Text Dispose"),
        [typeof(Type)] = Names("Name FullName"),
        [typeof(Delegate)] = Names("DynamicInvoke"),
        [typeof(LuaManager)] = Names("""
            instance luaLoadedState= loadLuaScript getLuaBytes onDoingLua addPreLoaded buildLua init playLua callCore getFunction getTable
            createLuaTable getLuaTraceback reload dispose
            """),
        [typeof(UrlManager)] = Names("""
            serverRes= serverRootPath= FIX_RESOURCE ModelPath ModuleAtlasPath GetAudioPath getTypeByPlatForm GetMapPath GetConfigPath GetImagesPath
            GetMptPath getUrl GetServerFilePath GetPlistPath getNewTime ResourcesRootPath getLocalResourcePath GetPath GetInlayFilePath
            GetRealResourcesRootPath isNewestFileInInlay getHeadPath toLowerTemp ReadResKey ResDecryptEx
            """),
    };

    // These call private methods by their names.
    static readonly HashSet<(Type, string)> Shut = [(typeof(Node), nameof(Node.Send)), (typeof(Node), nameof(Node.Broadcast))];

    // Besides the game's own types, the exported ones, and what is copied.
    static readonly HashSet<Type> Common =
    [
        typeof(void), typeof(object), typeof(string), typeof(decimal), typeof(DateTime), typeof(TimeSpan), typeof(Array),
        typeof(IEnumerable), typeof(IEnumerator), typeof(ICollection), typeof(IList), typeof(IDictionary),
        typeof(IEnumerable<>), typeof(IEnumerator<>), typeof(ICollection<>), typeof(IReadOnlyCollection<>), typeof(IList<>), typeof(IReadOnlyList<>),
        typeof(List<>), typeof(Dictionary<,>), typeof(IDictionary<,>), typeof(IReadOnlyDictionary<,>), typeof(KeyValuePair<,>), typeof(HashSet<>),
        typeof(Dictionary<,>.Enumerator),
        typeof(Nullable<>), typeof(ValueTuple<,>), typeof(ValueTuple<,,>), typeof(ValueTuple<,,,>),
        typeof(Action), typeof(Action<>), typeof(Action<,>), typeof(Action<,,>), typeof(Action<,,,>),
        typeof(Func<>), typeof(Func<,>), typeof(Func<,,>), typeof(Func<,,,>),
    ];

    static readonly Dictionary<Type, bool> Crossing = [];

    static HashSet<string> Names(string names) => [.. names.Split((char[]?)null, StringSplitOptions.RemoveEmptyEntries)];

    public static bool LetsThrough(MemberInfo member) => IsNamed(member) && member switch
    {
        // A callback of a class itself is how one part of the game reaches another, and outlives the scripts.
        PropertyInfo { GetMethod.IsStatic: true } callback when callback.PropertyType.IsSubclassOf(typeof(Delegate)) => false,
        // Accessors go with their property; only keys of a dictionary can't be had in another way.
        MethodInfo method when method.IsSpecialName && method.Name is not ("get_Item" or "set_Item") => false,
        MethodInfo method when IsRecord(method.ReflectedType!) && !IsOfInterface(method) => false,
        MethodBase method => CanCall(method),
        FieldInfo field => MayCross(field.FieldType),
        PropertyInfo property => MayCross(property.PropertyType),
        _ => false,
    };

    /// <summary>Whether a type is plain data, which scripts get from the game without knowing its class: they see its fields and properties,
    /// and what an exported interface has. Of a dictionary they see all.</summary>
    public static bool IsRecord(Type type) => type.IsVisible && !type.IsInterface && !LuaBinder.IsExported(type) && (type.IsGenericType
        ? type.GetGenericTypeDefinition() is var kind && (kind == typeof(Dictionary<,>) || kind == typeof(KeyValuePair<,>))
        : IsOfGame(type));

    static bool IsOfGame(Type type) => type.Assembly == typeof(Fence).Assembly || type.Assembly == typeof(Proto.ProtoMessage).Assembly;

    static bool IsOfInterface(MethodInfo method) => method.ReflectedType!.IsGenericType
        || method.ReflectedType.GetInterfaces().Any(side => LuaBinder.IsExported(side) && side.GetMember(method.Name).Length > 0);

    /// <summary>Whether scripts may set a property or field that they see.</summary>
    public static bool LetsSet(MemberInfo member) =>
        !Named.TryGetValue(member.ReflectedType!, out var names) || names.Contains(member.Name + "=");

    static bool IsNamed(MemberInfo member)
    {
        if (Named.TryGetValue(member.ReflectedType!, out var names)) return names.Contains(member.Name) || names.Contains(member.Name + "=");
        return !Shut.Contains((member.DeclaringType!, member.Name));
    }

    static bool CanCall(MethodBase method) =>
        (method is not MethodInfo { ReturnType: { } result } || MayCross(result))
        && method.GetParameters().All(static parameter => MayCross(MethodCompiler.Plain(parameter)))
        && (!method.IsGenericMethodDefinition || method.GetGenericArguments().Length == 1);

    static bool MayCross(Type type)
    {
        if (Crossing.TryGetValue(type, out var may)) return may;
        return Crossing[type] = type switch
        {
            { IsByRef: true } or { IsPointer: true } or { IsFunctionPointer: true } or { IsByRefLike: true } => false,
            { IsGenericParameter: true } => true,
            { IsArray: true } => MayCross(type.GetElementType()!),
            { IsGenericType: true } when !type.IsGenericTypeDefinition =>
                MayCross(type.GetGenericTypeDefinition()) && type.GetGenericArguments().All(MayCross),
            _ => type.IsPrimitive && type != typeof(nint) && type != typeof(nuint) || Common.Contains(type) || LuaBinder.IsExported(type)
                || type.Namespace == typeof(Vector3).Namespace || type.Namespace?.StartsWith("Lanternway.", StringComparison.Ordinal) == true,
        };
    }
}
