/*
 * Tests the schema generator's error messages and the message classes that ProtoFactory lists. The
 * round trip walks Classes, so a class that is added is tested without further work: Fill gives
 * its fields values, FieldNumbers reads the keys straight from the bytes, and Json has the
 * decoding tool show the content. The alias protogen keeps the generator's types apart from those
 * of the other assemblies.
 */
extern alias protogen;

using System.Collections;
using Lanternway.Proto;
using Xunit;

namespace Lanternway.Tests;

/// <summary>What holds for every class of the schema.</summary>
public class ClassTests
{
    [Theory]
    [InlineData("  obj_ib: the thing", "ProtoPairObj has no field to explain in \"obj_ib: the thing\"")]
    [InlineData("Proto10400109 step", "\"step\" is no field: it wants a name, a colon and a type")]
    [InlineData("Proto10400109 step:in32", "step of Proto10400109: there is no type \"in32\"")]
    [InlineData("Proto10400109 step:int32 step:int32", "Proto10400109 has two fields step")]
    [InlineData("ProtoPairObj step:int32", "ProtoPairObj is there already, in line 2")]
    [InlineData("proto10400108", "proto10400108 has the number of Proto10400108 in line 3")]
    public void A_slip_in_the_schema_is_told_with_its_line(string slip, string told)
    {
        var (schema, errors, before) = (Path.GetTempFileName(), new StringWriter(), Console.Error);
        try
        {
            File.WriteAllText(schema, $"# Pairs\nProtoPairObj obj_id:int32\n{(slip[0] == ' ' ? "" : "Proto10400108 event:ProtoPairObj*")}\n{slip}\n");
            // Console.Error belongs to the whole process, so the old writer has to be put back
            // even when an assertion fails.
            Console.SetError(errors);
            Assert.Equal(1, protogen::Lanternway.Protogen.Generator.Run([schema, schema + ".cs"]));
            Assert.Equal($"{schema}(4): error : {told}", errors.ToString().Trim());
        }
        finally
        {
            Console.SetError(before);
            File.Delete(schema);
        }
    }

    [Fact]
    public void Every_class_survives_a_round_trip()
    {
        foreach (var known in ProtoFactory.Instance.Classes)
        {
            var message = ProtoFactory.Instance.create_instance(known.Name)!;
            int seed = 0;
            Fill(message, ref seed);
            byte[] body = message.Serialize();
            // The bytes must hold the fields in the order of the class's description, each number
            // once.
            Assert.Equal(known.Fields.Select(field => field.Number), FieldNumbers(body));

            var read = ProtoFactory.Instance.Deserialize(known.Name, body);
            Assert.Equal(Json(known.Name, body), Json(known.Name, read.Serialize()));
            Assert.Equal(body, read.Serialize());

            // A message that was reset must write the same bytes as a new one.
            read.reset();
            Assert.Equal(ProtoFactory.Instance.create_instance(known.Name)!.Serialize(), read.Serialize());
        }
    }

    [Fact]
    public void Random_bytes_decode_as_any_class()
    {
        // The fixed seed gives the same bytes in each run, so a failure can be repeated.
        var random = new Random(20180323);
        var body = new byte[200];
        foreach (var known in ProtoFactory.Instance.Classes)
            for (int round = 0; round < 20; round++)
            {
                random.NextBytes(body);
                // Small keys, so that the class's own fields are met.
                for (int i = 0; i < body.Length; i += 3) body[i] &= 0x7F;
                // The length runs from 0 to 199, so a body may be empty or break off within a
                // field. Nothing is compared: the test fails only if reading or writing throws.
                ProtoFactory.Instance.Deserialize(known.Name, body.AsSpan(0, random.Next(body.Length))).Serialize();
            }
    }

    // Every field gets a value of its own, so that two that change places are noticed.
    static void Fill(ProtoMessage message, ref int seed)
    {
        foreach (var info in message.Class.Fields)
        {
            var field = message.Field(info.Number);
            // The count goes up before it is used, so no number is 0. Odd values turn negative
            // further down: 1 becomes -1 and 2 stays 2.
            int value = ++seed;
            if (info.IsList) FillList(field, ref seed);
            else
                switch (info.Type)
                {
                    case ProtoType.Float: field.Float = value + 0.5f; break;
                    case ProtoType.String: field.Text = $"text {value}"; break;
                    case ProtoType.Bytes: field.Bytes = [1, (byte)value]; break;
                    // This always goes down into the inner message, so a schema whose message
                    // contained itself would never come to an end here.
                    case ProtoType.Message: Fill(field.Message, ref seed); break;
                    case ProtoType.Bool: field.Integer = 1; break;
                    default: field.Integer = value % 2 == 0 ? value : -value; break;
                }
        }
    }

    /// <summary>
    /// Adds a single entry, because FieldNumbers would report a second text or message as the same
    /// number again.
    /// </summary>
    static void FillList(ProtoField field, ref int seed)
    {
        IList list = field.List;
        switch (field.Info.Type)
        {
            case ProtoType.Int32: list.Add(++seed); break;
            // The minus binds before the shift: 3 becomes -3 * 2^33 = -25,769,803,776, which would
            // not survive being cut to 32 bits.
            case ProtoType.Int64: list.Add(-(long)++seed << 33); break;
            case ProtoType.String: list.Add($"text {++seed}"); break;
            default: Fill(field.AddMessage(), ref seed); break;
        }
    }

    static string Json(string name, byte[] body) =>
        Tools.Messages("decode", $"{name} {Convert.ToHexString(body)}").Answers[0];

    // Walks the keys without the codec's help.
    static IEnumerable<int> FieldNumbers(byte[] body)
    {
        for (int at = 0; at < body.Length;)
        {
            // The key holds the field number above three bits of wire type: 18 is field 2 with
            // wire type 2.
            long key = Varint(body, ref at);
            yield return (int)(key >> 3);
            switch (key & 7)
            {
                case 0: Varint(body, ref at); break;
                // The call has to stand on the left. It moves at past the length before at is read
                // for the sum; with += the old value would be read first and the bytes of the
                // length lost.
                case 2: at = (int)Varint(body, ref at) + at; break;
                case 5: at += 4; break;
                default: Assert.Fail($"wire type {key & 7}"); break;
            }
        }
    }

    /// <summary>
    /// Reads seven bits from each byte, the lowest first, until a byte is below 0x80: AC 02 gives
    /// 44 + (2 &lt;&lt; 7) = 300. A number that breaks off runs past the array and throws.
    /// </summary>
    static long Varint(byte[] body, ref int at)
    {
        long value = 0;
        for (int shift = 0; ; shift += 7)
        {
            byte next = body[at++];
            value |= (long)(next & 0x7F) << shift;
            if (next < 0x80) return value;
        }
    }
}
