/*
 * Walks the types of the client assembly by reflection and fails when one names a type from a
 * later room. Used collects what a type names in its base, interfaces, fields, signatures, locals
 * and instructions, and Named decodes the instructions for it. Parts takes arrays and generics
 * apart, and RoomOf turns a namespace into a rank that can be compared. The order in Rooms is the
 * rule itself, so moving a name there changes what is allowed.
 */
using System.Reflection;
using System.Reflection.Emit;
using Lanternway.Client;
using Xunit;

namespace Lanternway.Tests;

/// <summary>The order of the game's rooms, read from what the compiler made of them.</summary>
public sealed class RoomTests
{
    /// <summary>
    /// DeclaredOnly leaves inherited members to the type that declares them, so an arrow is blamed
    /// on its source.
    /// </summary>
    const BindingFlags All = BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.Instance | BindingFlags.Static | BindingFlags.DeclaredOnly;

    /// <summary>Each room uses those before it, and never those behind.</summary>
    static readonly string[] Rooms =
        ["Core", "Resources", "Network", "Script", "Sound", "UI", "Platform", "Update", "World", "Fight", "Things", "Role", "Hud", "Entry", "Play"];

    /// <summary>
    /// The key is the signed 16-bit value, so two-byte instructions are negative: 0xFE01 is found
    /// under -511.
    /// </summary>
    static readonly Dictionary<short, OpCode> Codes = typeof(OpCodes).GetFields().Select(static field => (OpCode)field.GetValue(null)!)
        .ToDictionary(static code => code.Value);

    /// <summary>
    /// Anything outside the listed rooms gives -1, which is below every rank and so never makes a
    /// wrong arrow.
    /// </summary>
    static int RoomOf(Type type) => type.Namespace?.Split('.') is ["Lanternway", "Client", var room, ..] ? Array.IndexOf(Rooms, room) : -1;

    /// <summary>
    /// Closures and other nested types go by their outermost class, and the set in the test folds
    /// their repeats into one line.
    /// </summary>
    static string Name(Type type) => type.IsNested ? Name(type.DeclaringType!) : $"{Rooms[RoomOf(type)]}.{type.Name}";

    [Fact]
    public void No_room_uses_one_that_stands_on_it()
    {
        var wrong = new SortedSet<string>(StringComparer.Ordinal);
        foreach (var type in typeof(Game).Assembly.GetTypes())
        {
            if (RoomOf(type) is not (>= 0 and var room)) continue;
            foreach (var used in Used(type).SelectMany(Parts))
                if (RoomOf(used) > room) wrong.Add($"{Name(type)} -> {Name(used)}");
        }
        Assert.True(wrong.Count == 0, $"{wrong.Count} wrong arrows:\n{string.Join('\n', wrong)}");
    }

    /// <summary>A type, and those that it's made of.</summary>
    static IEnumerable<Type> Parts(Type? type)
    {
        // A bare type parameter has no room of its own.
        if (type == null || type.IsGenericParameter) return [];
        if (type.HasElementType) return Parts(type.GetElementType());
        return type.IsGenericType ? [type, .. type.GetGenericArguments().SelectMany(Parts)] : [type];
    }

    static IEnumerable<Type?> Used(Type type)
    {
        yield return type.BaseType;
        foreach (var one in type.GetInterfaces()) yield return one;
        foreach (var field in type.GetFields(All)) yield return field.FieldType;
        foreach (var method in type.GetMethods(All).Cast<MethodBase>().Concat(type.GetConstructors(All)))
        {
            if (method is MethodInfo { ReturnType: var answer }) yield return answer;
            foreach (var parameter in method.GetParameters()) yield return parameter.ParameterType;
            // Abstract methods have no body to read.
            if (method.GetMethodBody() is not { } body) continue;
            foreach (var local in body.LocalVariables) yield return local.LocalType;
            foreach (var member in Named(method, body.GetILAsByteArray()!))
            {
                // A type counts for itself, a method or field for the type that declares it.
                yield return member as Type ?? member.DeclaringType;
                if (member is MethodInfo { IsGenericMethod: true } call)
                    foreach (var argument in call.GetGenericArguments()) yield return argument;
            }
        }
    }

    /// <summary>The types, methods and fields that a method's instructions name.</summary>
    static IEnumerable<MemberInfo> Named(MethodBase method, byte[] code)
    {
        // Tokens in generic code may refer to type parameters, which ResolveMember can resolve
        // only with these arguments.
        var types = method.DeclaringType!.IsGenericType ? method.DeclaringType.GetGenericArguments() : null;
        var own = method.IsGenericMethod ? method.GetGenericArguments() : null;
        for (var at = 0; at < code.Length;)
        {
            var value = code[at] == 0xFE ? (short)(0xFE00 | code[at + 1]) : code[at];
            var instruction = Codes[value];
            at += instruction.Size;
            if (instruction.OperandType is OperandType.InlineMethod or OperandType.InlineField or OperandType.InlineType or OperandType.InlineTok)
                if (method.Module.ResolveMember(BitConverter.ToInt32(code, at), types, own) is { } member) yield return member;
            // A wrong width would make operand bytes pass for the next instruction. A switch holds
            // a count and then that many targets, so three targets take 4 + 12 = 16 bytes.
            at += instruction.OperandType switch
            {
                OperandType.InlineNone => 0,
                OperandType.ShortInlineBrTarget or OperandType.ShortInlineI or OperandType.ShortInlineVar => 1,
                OperandType.InlineVar => 2,
                OperandType.InlineI8 or OperandType.InlineR => 8,
                OperandType.InlineSwitch => 4 + 4 * BitConverter.ToInt32(code, at),
                _ => 4,
            };
        }
    }
}
