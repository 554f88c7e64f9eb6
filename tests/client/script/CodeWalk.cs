/*
 * Reads the compiled instructions of the game's assemblies and follows calls from given methods,
 * breadth first, reporting each chain that ends in files, the network, processes, native code or
 * reflection. Tables of overrides and callbacks are built once and shared; the queue and the
 * record of visited methods belong to one walk. Follow takes a method from the queue, After names
 * what it may lead to, and Add queues what is new unless a door stops it. Unmet is complete only
 * once the sequence from Follow has been read to its end.
 */
using System.Buffers.Binary;
using System.Diagnostics;
using System.Net;
using System.Net.Http;
using System.Net.Sockets;
using System.Reflection;
using System.Reflection.Emit;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using Lanternway.Engine;
using Lanternway.Proto;

namespace Lanternway.Tests.Script;

/// <summary>Goes from method to method through the game's compiled code, to all that may be called: overrides, listeners and what waits, too.</summary>
/// <param name="doors">What it doesn't look into: methods, as "Class.Method", and whole classes.</param>
sealed class CodeWalk(HashSet<string> doors)
{
    /// <summary>
    /// Only code in these three assemblies is walked through. A call to any other assembly is
    /// judged by LeadsOut and not entered.
    /// </summary>
    static readonly Assembly[] Own = [typeof(LuaBinder).Assembly, typeof(Node).Assembly, typeof(ProtoMessage).Assembly];

    /// <summary>
    /// Static fields are set in the order they are written, and the tables below read Types and
    /// Codes while they are built. Moving either below them would leave it null at that moment.
    /// </summary>
    static readonly Type[] Types = [.. Own.SelectMany(static assembly => assembly.GetTypes())];

    /// <summary>
    /// The key is the instruction's value as a short, so two-byte codes, which begin with 0xFE,
    /// have negative keys. Code builds its keys in the same way.
    /// </summary>
    static readonly Dictionary<short, OpCode> Codes = typeof(OpCodes).GetFields(BindingFlags.Public | BindingFlags.Static)
        .Select(static field => (OpCode)field.GetValue(null)!).ToDictionary(static code => code.Value);

    static readonly ILookup<MethodBase, MethodBase> Overrides = FindOverrides().ToLookup(static pair => pair.Base, static pair => pair.Own);

    // Whoever calls a callback of a kind may call any that was made of that kind.
    static readonly ILookup<Type, MethodBase> Callbacks = FindCallbacks().ToLookup(static pair => pair.Kind, static pair => pair.Method);

    /// <summary>
    /// Maps each method found to the one it was first reached from, null for a start. It serves
    /// both as the list of what has been seen and as the trail that Way goes back along.
    /// </summary>
    readonly Dictionary<MethodBase, MethodBase?> _from = [];
    readonly Queue<MethodBase> _next = [];
    readonly HashSet<string> _met = [];

    /// <summary>Doors that it never came to.</summary>
    public IEnumerable<string> Unmet => doors.Except(_met);

    /// <summary>The ways from these methods to the machine.</summary>
    public IEnumerable<string> Follow(IEnumerable<MethodBase> starts)
    {
        // This is an iterator: nothing is added or walked until the caller begins to read the
        // results.
        foreach (var start in starts) Add(start, null);
        while (_next.TryDequeue(out var at))
        {
            // A native method has no body to follow, so the way to it is reported here, when its
            // turn comes.
            if (at.Attributes.HasFlag(MethodAttributes.PinvokeImpl)) yield return Way(at);
            foreach (var next in After(at))
                if (Own.Contains(next.Module.Assembly)) Add(next, at);
                else if (LeadsOut(next)) yield return $"{Way(at)} > {Name(next)}";
        }
    }

    void Add(MethodBase method, MethodBase? from)
    {
        // Brought to its generic definition first, so that a method used with several type
        // arguments is walked once.
        method = Plain(method);
        // Doors are checked before anything is recorded, so a start can be stopped by one, too.
        // The outermost class counts: lambdas and state machines, which stand in nested classes,
        // are covered by a door for the class around them.
        if (doors.TryGetValue(Name(method), out var door) || doors.TryGetValue(Outer(method.DeclaringType!).Name, out door)) _met.Add(door);
        else if (_from.TryAdd(method, from)) _next.Enqueue(method);
    }

    string Way(MethodBase end)
    {
        List<string> way = [];
        // Goes from the end back to the start, then turns the list round. As the walk is breadth
        // first, this is a chain with the fewest steps.
        for (var at = end; at != null; at = _from[at]) way.Add(Name(at));
        way.Reverse();
        return string.Join(" > ", way);
    }

    static string Name(MethodBase method) => $"{Outer(method.DeclaringType!).Name}.{method.Name}";
    static Type Outer(Type type) => type.DeclaringType is { } outer ? Outer(outer) : type;

    /// <summary>Files, the network, processes, native code and reflection.</summary>
    static bool LeadsOut(MethodBase method)
    {
        var type = method.DeclaringType!;
        // Which members count depends on the namespace. In System.IO, for example, a StreamReader
        // made from a path leads out, as its first parameter is a string, but one made from a
        // stream doesn't.
        return type.Namespace switch
        {
            "SDL" => type.Name == "SDL3",
            "SkiaSharp" => Array.Exists(method.GetParameters(), static parameter => parameter.Name is "path" or "filename" && parameter.ParameterType == typeof(string)),
            "System.IO" => type == typeof(File) || type == typeof(Directory) || type == typeof(RandomAccess) || type.IsAssignableTo(typeof(FileSystemInfo))
                || type == typeof(FileStream) || method.IsConstructor && type != typeof(StringReader) && !type.IsAssignableTo(typeof(Exception))
                && method.GetParameters() is [{ ParameterType: var first }, ..] && first == typeof(string),
            "System.Net" => type == typeof(Dns),
            "System.Net.Http" => type.IsAssignableTo(typeof(HttpMessageInvoker)) && !method.IsConstructor,
            "System.Net.Sockets" => type == typeof(Socket) || type == typeof(TcpClient) || type == typeof(UdpClient),
            "System.Net.NetworkInformation" => true,
            "System.Diagnostics" => type == typeof(Process),
            "System.Runtime.InteropServices" => type == typeof(NativeLibrary),
            "System.Reflection" => method.Name is "Invoke" or "GetValue" or "SetValue" || method.Name.StartsWith("Load", StringComparison.Ordinal),
            "System" => method.Name is "CreateDelegate" or "DynamicInvoke"
                || type == typeof(Environment) && method.Name is "Exit" or "FailFast" or "GetEnvironmentVariable",
            _ => false,
        };
    }

    // ---- what comes after a method

    static IEnumerable<MethodBase> After(MethodBase method)
    {
        // Using a class may run its static constructor first, so that is reached along with the
        // method.
        if (method.DeclaringType!.TypeInitializer is { } first) yield return first;
        // A call names the base or interface method, but any of its overrides may be the one that
        // runs.
        foreach (var other in Overrides[method]) yield return other;
        // Code that waits, or gives one thing after the other, stands in a class of its own.
        if (method.GetCustomAttribute<StateMachineAttribute>() is { } machine)
            yield return machine.StateMachineType.GetMethod("MoveNext", BindingFlags.Instance | BindingFlags.NonPublic)!;
        foreach (var (_, called) in Code(method))
        {
            if (called == null) continue;
            // A delegate's Invoke has no instructions to read, so every method that was made into
            // that kind of delegate takes its place.
            if (called.Name == "Invoke" && called.DeclaringType!.IsSubclassOf(typeof(Delegate)))
                foreach (var callback in Callbacks[Plain(called.DeclaringType)]) yield return callback;
            else yield return called;
        }
    }

    static IEnumerable<(Type Kind, MethodBase Method)> FindCallbacks()
    {
        foreach (var method in Types.SelectMany(Methods))
        {
            // A delegate is made by two instructions in a row: one loads the method's pointer, the
            // next constructs the delegate. The pointer is therefore remembered for one
            // instruction only. Other assemblies' delegate kinds, such as Action, are left out,
            // but Code also names the method where its pointer is loaded, so the walk reaches it
            // from there.
            MethodBase? pointer = null;
            foreach (var (code, named) in Code(method))
            {
                if (pointer != null && code == OpCodes.Newobj && Plain(named!.DeclaringType!) is var kind && kind.Assembly == typeof(LuaBinder).Assembly)
                    yield return (kind, pointer);
                pointer = code == OpCodes.Ldftn || code == OpCodes.Ldvirtftn ? named : null;
            }
        }
    }

    static IEnumerable<(MethodBase Base, MethodBase Own)> FindOverrides()
    {
        foreach (var type in Types.Where(static type => !type.IsInterface))
        {
            foreach (var method in Methods(type).OfType<MethodInfo>().Where(static method => method.IsVirtual))
                if (method.GetBaseDefinition() is var origin && origin != method && Own.Contains(origin.Module.Assembly)) yield return (Plain(origin), method);
            // Classes with open type parameters give only their virtual methods, not what they
            // implement of interfaces.
            if (type.ContainsGenericParameters) continue;
            foreach (var side in type.GetInterfaces().Where(static side => Own.Contains(side.Assembly)))
            {
                var map = type.GetInterfaceMap(side);
                // The two arrays run side by side: the method at i in the one is implemented by
                // the method at i in the other.
                for (var i = 0; i < map.InterfaceMethods.Length; i++) yield return (Plain(map.InterfaceMethods[i]), map.TargetMethods[i]);
            }
        }
    }

    static IEnumerable<MethodBase> Methods(Type type)
    {
        // DeclaredOnly lists each method under the class that declares it and not again under
        // those that inherit it.
        const BindingFlags all = BindingFlags.Instance | BindingFlags.Static | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;
        return type.GetMethods(all).Concat<MethodBase>(type.GetConstructors(all));
    }

    // As they are written, without the types that they are used with.
    static MethodBase Plain(MethodBase method) => method.Module.ResolveMethod(method.MetadataToken)!;
    static Type Plain(Type type) => type.IsGenericType ? type.GetGenericTypeDefinition() : type;

    // ---- compiled code

    /// <summary>Its instructions, each with the method that it names. A class whose field is named may have to be begun first.</summary>
    static IEnumerable<(OpCode Code, MethodBase? Named)> Code(MethodBase method)
    {
        // Abstract and native methods have no body and give nothing.
        if (method.GetMethodBody()?.GetILAsByteArray() is not { } bytes) yield break;
        for (var i = 0; i < bytes.Length;)
        {
            // 0xFE announces a second byte: FE 06 becomes 0xFE06, the instruction ldftn.
            var code = Codes[bytes[i] == 0xFE ? (short)(0xFE00 | bytes[++i]) : bytes[i]];
            i++;
            yield return (code, code.OperandType is OperandType.InlineMethod or OperandType.InlineField
                ? Resolve(method, BinaryPrimitives.ReadInt32LittleEndian(bytes.AsSpan(i))) : null);
            // The length must be exact, or the next operand byte would be read as an instruction.
            // A switch holds a count and that many targets of 4 bytes each: with 3 targets, 4 + 4
            // * 3 = 16.
            i += code.OperandType switch
            {
                OperandType.InlineNone => 0,
                OperandType.ShortInlineBrTarget or OperandType.ShortInlineI or OperandType.ShortInlineVar => 1,
                OperandType.InlineVar => 2,
                OperandType.InlineI8 or OperandType.InlineR => 8,
                OperandType.InlineSwitch => 4 + 4 * BinaryPrimitives.ReadInt32LittleEndian(bytes.AsSpan(i)),
                _ => 4,
            };
        }
    }

    static MethodBase? Resolve(MethodBase from, int token)
    {
        // Within generic code a token may refer to type parameters, which can be resolved only
        // with the arguments of the class and method around it.
        var ofClass = from.DeclaringType!.IsGenericType ? from.DeclaringType.GetGenericArguments() : null;
        var ofMethod = from.IsGenericMethod ? from.GetGenericArguments() : null;
        return from.Module.ResolveMember(token, ofClass, ofMethod) switch
        {
            MethodBase method => method,
            FieldInfo { IsStatic: true, DeclaringType: { } type } when Own.Contains(type.Assembly) => type.TypeInitializer,
            _ => null,
        };
    }
}
