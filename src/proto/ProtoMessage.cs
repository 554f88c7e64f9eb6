using System.Runtime.CompilerServices;

namespace Lanternway.Proto;

/// <summary>
/// The base of every record and message. The generated classes have one plain public field per field of the schema,
/// under its own name; a class is at its defaults when it is made: 0, false, "", an empty list, a record at its
/// defaults, and null for bytes.
/// </summary>
/// <remarks>
/// Code that knows a class only by name, such as the scripts' bridge, reaches the fields without reflection:
/// <code>
/// var message = ProtoFactory.Instance.create_instance("Proto10400109");
/// foreach (var info in message.Class.Fields) ...              // name, number, type, list or not, in wire order
/// message.Field(2).Integer = 90;                              // toward
/// message.Field(1).AddMessage().Field(1).Float = 12.5f;       // step_list[0].pixel_x
/// </code>
/// </remarks>
public abstract class ProtoMessage : IDisposable
{
    [ThreadStatic] static ProtoWriterStream? _writer;

    public abstract ProtoClass Class { get; }

    /// <summary>Writes the fields, last one first (see <see cref="ProtoWriterStream"/>).</summary>
    public abstract void Serialize(ProtoWriterStream to);

    /// <summary>Reads the fields over what is there.</summary>
    protected internal abstract void ReadFields(ref ProtoReaderStream from);

    private protected abstract ref byte Place(int number);

    public byte[] Serialize()
    {
        var writer = _writer ??= new ProtoWriterStream();
        writer.Clear();
        Serialize(writer);
        return writer.Written.ToArray();
    }

    /// <summary>Resets the message, then reads a body. No body is invalid; what is missing keeps its default.</summary>
    public void Deserialize(ReadOnlySpan<byte> body)
    {
        reset();
        Read(ProtoReaderStream.Again(body));
    }

    /// <summary>The same for scripts, which can't hold a span.</summary>
    public void Deserialize(byte[]? body) => Deserialize(body.AsSpan());

    /// <summary>Field <paramref name="number"/>, counted from 1 as on the wire.</summary>
    public ProtoField Field(int number) => new(Class.Fields[number - 1], ref Place(number));

    /// <summary>
    /// Back to the defaults. Lists and nested records stay the same objects; the records of a list are reset too, so
    /// copy what has to outlive the message.
    /// </summary>
    public void reset()
    {
        int count = Class.Fields.Count;
        for (int number = 1; number <= count; number++) Field(number).Reset();
    }

    /// <summary>Resets the message, which stays usable.</summary>
    public void Dispose() => ProtoFactory.Instance.recycle_instance(Class.Name, this);

    /// <summary>Reads a body into a message that is new.</summary>
    internal void Read(ReadOnlySpan<byte> body) => Read(new ProtoReaderStream(body));

    void Read(ProtoReaderStream reader)
    {
        ReadFields(ref reader);
        if (reader.IsShortened) ProtoFactory.Shortened(this);
    }

    private protected static ref byte At<T>(ref T field) => ref Unsafe.As<T, byte>(ref field);
}
