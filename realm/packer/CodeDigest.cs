/*
 * Computes a SHA-256 over the compiled code of a class and of the classes in this assembly that it
 * reaches; Kitchen mixes it into its cache keys. Of starts from the outermost class, Whole follows
 * the Uses of each Reading, and the Read overloads turn members and instructions into text. Note
 * writes down each name met and decides whether its class is to be followed. Results stay in two
 * concurrent dictionaries, so recipes cooking side by side can share one instance.
 */
using System.Buffers.Binary;
using System.Collections.Concurrent;
using System.Reflection;
using System.Reflection.Emit;
using System.Security.Cryptography;
using System.Text;

namespace Lanternway.Packer;

/// <summary>What a class does, in bytes that change when that code does: all classes that it reaches, and nothing
/// else, so that work on one subject leaves the others' results in the cache.</summary>
public sealed class CodeDigest
{
    /// <summary>
    /// Digest covers one outermost class with its nested ones; Uses names the other classes to
    /// visit and leaves out the class itself.
    /// </summary>
    sealed record Reading(byte[] Digest, IReadOnlyCollection<Type> Uses);

    const BindingFlags All = BindingFlags.DeclaredOnly | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.Instance | BindingFlags.Static;

    /// <summary>
    /// Keyed by the opcode's value as a short. Two-byte codes start with 0xFE and so become
    /// negative: 0xFE01 is -511.
    /// </summary>
    static readonly Dictionary<short, OpCode> Codes = typeof(OpCodes).GetFields(BindingFlags.Public | BindingFlags.Static)
        .Select(field => (OpCode)field.GetValue(null)!).ToDictionary(code => code.Value);

    readonly ConcurrentDictionary<Type, Reading> _read = [];
    readonly ConcurrentDictionary<Type, byte[]> _whole = [];

    public byte[] Of(Type type) => _whole.GetOrAdd(Outer(type), Whole);

    byte[] Whole(Type start)
    {
        // The set ends cycles: if A and B use each other, each is read once, and both get the same
        // digest.
        var (seen, open) = (new HashSet<Type> { start }, new Stack<Type>([start]));
        while (open.TryPop(out var type))
            foreach (var used in _read.GetOrAdd(type, Read).Uses)
                if (seen.Add(used)) open.Push(used);
        using var hash = IncrementalHash.CreateHash(HashAlgorithmName.SHA256);
        // Sorted by name, since the order of the walk must not show in the result. Each class seen
        // has also been popped and read, so the lookup finds it.
        foreach (var type in seen.OrderBy(type => type.FullName, StringComparer.Ordinal)) hash.AppendData(_read[type].Digest);
        return hash.GetHashAndReset();
    }

    /// <summary>A class counts with all classes inside it: lambdas and iterators live there.</summary>
    static Type Outer(Type type)
    {
        // Arrays, references and pointers count as what they hold.
        if (type.HasElementType) return Outer(type.GetElementType()!);
        while (type.DeclaringType is { } outer) type = outer;
        // Box<int> and Box<string> share one body of code, so both count as Box<>; Note records
        // their arguments separately.
        return type.IsConstructedGenericType ? type.GetGenericTypeDefinition() : type;
    }

    static Reading Read(Type type)
    {
        var (text, uses) = (new StringBuilder(type.FullName), new HashSet<Type>());
        Read(type, text, uses);
        uses.Remove(type);
        return new(SHA256.HashData(Encoding.UTF8.GetBytes(text.ToString())), uses);
    }

    static void Read(Type type, StringBuilder text, HashSet<Type> uses)
    {
        if (type.BaseType is { } parent) Note(parent, text, uses);
        foreach (var field in type.GetFields(All)) Note(field.FieldType, text.Append(field.Name), uses);
        // Constructors are added because GetMethods leaves them out, and field initialisers are
        // compiled into them. Methods without a body, such as abstract ones, are passed over.
        foreach (var method in type.GetMethods(All).Cast<MethodBase>().Concat(type.GetConstructors(All)))
            if (method.GetMethodBody()?.GetILAsByteArray() is { } body)
                Read(method, body, text.Append('\n').Append(method), uses);
        // Nested classes go into the same text and the same set, so a changed lambda changes the
        // digest of the class around it.
        foreach (var inner in type.GetNestedTypes(All)) Read(inner, text.Append('\n').Append(inner.Name), uses);
    }

    /// <summary>Instructions name what they use by numbers that shift with every edit elsewhere; the names behind them don't.</summary>
    static void Read(MethodBase method, byte[] body, StringBuilder text, HashSet<Type> uses)
    {
        // Tokens inside generic code can refer to type parameters, and ResolveMember needs these
        // arguments to make sense of them. Constructors can't be asked for their own, hence the
        // check for MethodInfo.
        var ofType = method.DeclaringType!.IsGenericType ? method.DeclaringType.GetGenericArguments() : null;
        var ofMethod = method is MethodInfo { IsGenericMethod: true } ? method.GetGenericArguments() : null;
        for (var at = 0; at < body.Length;)
        {
            // 0xFE announces a two-byte opcode; any other first byte is the whole code.
            var code = body[at] == 0xFE ? Codes[(short)(0xFE00 | body[at + 1])] : Codes[body[at]];
            at += code.Size;
            text.Append(code.Value).Append(' ');
            var operand = body.AsSpan(at);
            var size = Size(code.OperandType, operand);
            // Strings and members go in by content or name. A signature token adds nothing, and
            // other operands, such as constants and jump distances, go in as raw bytes.
            if (code.OperandType == OperandType.InlineString)
                text.Append(method.Module.ResolveString(BinaryPrimitives.ReadInt32LittleEndian(operand)));
            else if (code.OperandType is OperandType.InlineField or OperandType.InlineMethod or OperandType.InlineTok or OperandType.InlineType)
                Note(method.Module.ResolveMember(BinaryPrimitives.ReadInt32LittleEndian(operand), ofType, ofMethod)!, text, uses);
            else if (code.OperandType != OperandType.InlineSig)
                text.Append(Convert.ToHexString(operand[..size]));
            at += size;
        }
    }

    /// <summary>
    /// Must be exact, or the loop would take operand bytes for the next opcode. A switch holds a
    /// count and then 4 bytes for each target: 3 targets make 16.
    /// </summary>
    static int Size(OperandType type, ReadOnlySpan<byte> operand) => type switch
    {
        OperandType.InlineNone => 0,
        OperandType.ShortInlineBrTarget or OperandType.ShortInlineI or OperandType.ShortInlineVar => 1,
        OperandType.InlineVar => 2,
        OperandType.InlineI8 or OperandType.InlineR => 8,
        OperandType.InlineSwitch => 4 + 4 * BinaryPrimitives.ReadInt32LittleEndian(operand),
        _ => 4,
    };

    static void Note(MemberInfo member, StringBuilder text, HashSet<Type> uses)
    {
        text.Append(member.DeclaringType).Append('.').Append(member);
        var type = Outer(member as Type ?? member.DeclaringType ?? typeof(object));
        // Classes of other assemblies aren't followed; the id of their module stands for their
        // code.
        if (type.Assembly != typeof(CodeDigest).Assembly) text.Append(type.Module.ModuleVersionId);
        // The compiler keeps the data of all classes in one; each piece is named by its content, so the name is enough.
        else if (!type.IsGenericParameter && type.Name != "<PrivateImplementationDetails>") uses.Add(type);
        // Type arguments are noted too: List<Dish> is foreign, but Dish may be a class to follow.
        if (member is MethodInfo { IsGenericMethod: true } method)
            foreach (var argument in method.GetGenericArguments()) Note(argument, text, uses);
        if (member is Type { IsConstructedGenericType: true } made)
            foreach (var argument in made.GetGenericArguments()) Note(argument, text, uses);
    }
}
