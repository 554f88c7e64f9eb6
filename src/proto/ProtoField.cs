using System.Collections;
using System.Globalization;
using System.Runtime.CompilerServices;

namespace Lanternway.Proto;

/// <summary>
/// One field of one message, for code that knows the class only by name. Each view fits some types and throws
/// <see cref="InvalidOperationException"/> for the others.
/// </summary>
public readonly ref struct ProtoField
{
    readonly ref byte _place;

    internal ProtoField(ProtoFieldInfo info, ref byte place)
    {
        Info = info;
        _place = ref place;
    }

    public ProtoFieldInfo Info { get; }

    /// <summary>A whole number or a bool (0 or 1). Setting keeps the low bits that the field holds.</summary>
    public long Integer
    {
        get => Single switch
        {
            ProtoType.Int32 => As<int>(),
            ProtoType.UInt32 => As<uint>(),
            ProtoType.Int64 or ProtoType.UInt64 => As<long>(),
            ProtoType.Bool => As<bool>() ? 1 : 0,
            _ => throw Mismatch(),
        };
        set
        {
            switch (Single)
            {
                case ProtoType.Int32 or ProtoType.UInt32: As<int>() = (int)value; break;
                case ProtoType.Int64 or ProtoType.UInt64: As<long>() = value; break;
                case ProtoType.Bool: As<bool>() = value != 0; break;
                default: throw Mismatch();
            }
        }
    }

    public float Float
    {
        get => Single == ProtoType.Float ? As<float>() : throw Mismatch();
        set
        {
            if (Single != ProtoType.Float) throw Mismatch();
            As<float>() = value;
        }
    }

    public string Text
    {
        get => Single == ProtoType.String ? As<string>() ?? "" : throw Mismatch();
        set
        {
            if (Single != ProtoType.String) throw Mismatch();
            As<string>() = value;
        }
    }

    public byte[]? Bytes
    {
        get => Single == ProtoType.Bytes ? As<byte[]?>() : throw Mismatch();
        set
        {
            if (Single != ProtoType.Bytes) throw Mismatch();
            As<byte[]?>() = value;
        }
    }

    /// <summary>The nested record. It is always there: fill it in place.</summary>
    public ProtoMessage Message => Single == ProtoType.Message ? As<ProtoMessage>() : throw Mismatch();

    /// <summary>Whatever it holds.</summary>
    public object? Value => Info.IsList ? List : Info.Type switch
    {
        ProtoType.Float => Float,
        ProtoType.String => Text,
        ProtoType.Bytes => Bytes,
        ProtoType.Message => Message,
        ProtoType.Bool => Integer != 0,
        _ => Integer,
    };

    /// <summary>
    /// The list itself: a <c>List&lt;int&gt;</c>, <c>List&lt;long&gt;</c>, <c>List&lt;string&gt;</c> or a list of
    /// records, to which <see cref="AddMessage"/> adds.
    /// </summary>
    public IList List => Info.IsList ? As<IList>() : throw Mismatch();

    /// <summary>Adds a new record to a list of records and returns it for filling.</summary>
    public ProtoMessage AddMessage()
    {
        if (!Info.IsList || Info.Type != ProtoType.Message) throw Mismatch();
        var record = ProtoFactory.Instance.create_instance(Info.Record)!;
        List.Add(record);
        return record;
    }

    internal void Reset()
    {
        if (Info.IsList)
        {
            if (Info.Type == ProtoType.Message)
                foreach (ProtoMessage? element in List) element?.Dispose();
            List.Clear();
            return;
        }
        switch (Info.Type)
        {
            case ProtoType.Float: Float = 0; break;
            case ProtoType.String: Text = ""; break;
            case ProtoType.Bytes: Bytes = null; break;
            case ProtoType.Message: ResetMessage(); break;
            default: Integer = 0; break;
        }
    }

    void ResetMessage()
    {
        ref var message = ref As<ProtoMessage?>();
        if (message != null) message.reset();
        else message = ProtoFactory.Instance.create_instance(Info.Record);
    }

    ProtoType Single => Info.IsList ? 0 : Info.Type;

    ref T As<T>() => ref Unsafe.As<byte, T>(ref _place);

    InvalidOperationException Mismatch() =>
        new(string.Create(CultureInfo.InvariantCulture, $"Field {Info.Name} holds {Info.TypeText}"));
}
