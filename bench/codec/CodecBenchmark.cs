/*
 * Compares two codecs on three sample messages: ours writes the bytes, Google.Protobuf reads them,
 * and its own writing must give the same bytes before anything is measured. Compare then yields
 * four figures for a message, the time and the allocation of encoding and of decoding, with the
 * rival's value as the limit. Run spreads these into a list, so no figure is printed until all
 * three messages are done.
 */
using Google.Protobuf;
using Lanternway.Proto;

namespace Lanternway.Bench.Codec;

/// <summary>The codec against Google.Protobuf, over the same schema and the same bytes.</summary>
public sealed class CodecBenchmark : IBenchmark
{
    const string Rival = "Google.Protobuf";

    public string Name => "codec";

    public IEnumerable<Figure> Run() =>
    [
        .. Compare("move of 20 steps", Samples.Move(20), Common.Proto10400109.Parser),
        .. Compare("push of 50 monsters", Samples.Monsters(50), Common.Proto80400111.Parser),
        .. Compare("own role's record", Samples.Role(), Common.Proto80400101.Parser),
    ];

    static IEnumerable<Figure> Compare<TOurs, TTheirs>(string name, TOurs ours, MessageParser<TTheirs> parser)
        where TOurs : ProtoMessage, new()
        where TTheirs : IMessage<TTheirs>
    {
        byte[] body = ours.Serialize();
        var theirs = parser.ParseFrom(body);
        // Times are comparable only if both do the same work, so a difference of a single byte
        // ends the whole group.
        if (!theirs.ToByteArray().AsSpan().SequenceEqual(body))
            throw new InvalidDataException($"The two codecs write {name} differently");

        Action encodeOurs = () => ours.Serialize();
        Action encodeTheirs = () => theirs.ToByteArray();
        Action decodeOurs = () => ProtoFactory.Instance.Deserialize<TOurs>(body);
        Action decodeTheirs = () => parser.ParseFrom(body);
        // One call for all four, so that they take turns within a run; the results keep the order
        // of the arguments.
        double[] times = Measure.Nanoseconds(encodeOurs, encodeTheirs, decodeOurs, decodeTheirs);
        yield return new Figure($"encode {name}", times[0], "ns", Rival, times[1]);
        yield return new Figure($"decode {name}", times[2], "ns", Rival, times[3]);
        yield return new Figure("  bytes made by encoding", Measure.AllocatedBytes(encodeOurs), "bytes", Rival,
            Measure.AllocatedBytes(encodeTheirs));
        yield return new Figure("  bytes made by decoding", Measure.AllocatedBytes(decodeOurs), "bytes", Rival,
            Measure.AllocatedBytes(decodeTheirs));
    }
}
