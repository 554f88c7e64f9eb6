using Lanternway.Proto;
using Xunit;

namespace Lanternway.Tests;

/// <summary>The bytes that the server expects and sends.</summary>
public class WireTests
{
    const string MinusOne = "ffffffffffffffffff01";

    [Theory]
    // Numbers: left out at 0, negative ones in ten bytes, unsigned ones in as few as it takes.
    [InlineData("ProtoPairObj", "{}", "")]
    [InlineData("ProtoPairObj", """{"obj_id":3,"obj_value":300}""", "080310ac02")]
    [InlineData("ProtoPairObj", """{"obj_value":-1}""", "10" + MinusOne)]
    [InlineData("ProtoPairLong", """{"obj_id":-9223372036854775808}""", "0880808080808080808001")]
    [InlineData("ProtoFightInfo", """{"object_state":2147483648}""", "188080808008")]
    [InlineData("ItemList", """{"amount":18446744073709551615}""", "10" + MinusOne)]
    [InlineData("Proto10999999", """{"msec":15217632000000}""", "0880f0b28cf2ba03")]
    [InlineData("ProtoAIllusion", """{"unlock":true}""", "1001")]
    // Floats are always there.
    [InlineData("ProtoCoord", """{"pixel_x":1.5,"pixel_y":-2}""", "0d0000c03f15000000c0")]
    [InlineData("ProtoMonster", "{}", "220a0d000000001500000000")]
    [InlineData("Proto51400326", "{}", "0d00000000")]
    // Texts and bytes.
    [InlineData("proto11501000", """{"type":1,"name":"ab"}""", "080112026162")]
    [InlineData("ProtoSession", """{"session":"灯笼 \"😀\"\n"}""", "120ee781afe7acbc2022f09f9880220a")]
    [InlineData("proto10200002", """{"tab":"v","bb_info":"00ff"}""", "0a0176120200ff")]
    // Lists: one key an element, zeros and empty texts included, records without a body not.
    [InlineData("ProtoBuffStatus", """{"prop_id_set":[0,7]}""", "28002807")]
    [InlineData("ProtoWorldBossInfo", """{"hatred_id":[5,0]}""", "18051800")]
    [InlineData("proto51401708", """{"zzvip_content":["a","",  "b"]}""", "1201611200120162")]
    [InlineData("proto51501004", """{"request":[{"player_id":5}]}""", "0a020805")]
    // Field numbers above 15 take two bytes.
    [InlineData("MapPlayer", """{"server_id":1}""", "8d0100000000" + "950100000000" + "a80101")]
    public void Bodies_hold_the_worked_bytes(string name, string json, string hex)
    {
        Assert.Equal([hex], Tools.Messages("encode", $"{name} {json}").Answers);
        Assert.Equal([json.Replace("  ", "")], Tools.Messages("decode", $"{name} {hex}").Answers);
    }

    [Theory]
    // Unknown fields of every kind.
    [InlineData("ProtoPairObj", "0001" + "1a02ffff" + "21ffffffffffffffff" + "2dffffffff" + "1007",
        """{"obj_value":7}""")]
    [InlineData("ProtoPairObj", "0a011007", """{"obj_id":1,"obj_value":7}""")] // a known field with the key of a text
    [InlineData("ProtoPairObj", "08051080", """{"obj_id":5}""")] // cut inside a number
    [InlineData("ProtoPairObj", "0885", """{"obj_id":5}""")]
    [InlineData("ProtoPairObj", "0801" + "0802", """{"obj_id":2}""")] // the last one wins
    [InlineData("ProtoPairObj", "0881808080808080808080808000", """{"obj_id":1}""")] // longer than any number
    [InlineData("ProtoWorldBossRank", "188180808010", """{"hp":1}""")] // above 32 bits
    [InlineData("ProtoAIllusion", "1002", """{"unlock":true}""")]
    [InlineData("ProtoCoord", "0d0000", "{}")]
    [InlineData("ProtoCoord", "0d0000c07f" + "150000807f", "{}")] // neither is a number
    [InlineData("ProtoCoord", "0d0000c0", "{\"pixel_x\":1.7632415E-38}")] // missing high bytes are 0
    [InlineData("ProtoSession", "0a056162", """{"account":"ab"}""")]
    [InlineData("ProtoSession", "0a" + MinusOne + "120161", """{"session":"a"}""")] // a length below 0 is empty
    [InlineData("ProtoProItem", "1202" + "0801" + "1202" + "1002", """{"pro_pair":{"obj_value":2}}""")] // not merged
    [InlineData("ProtoProItem", "1202" + "0801" + "1200", """{"pro_pair":{"obj_id":1}}""")] // the empty one is nothing
    [InlineData("ProtoPairMap", "0a020801" + "0a00" + "0a040802", """{"obj_list":[{"obj_id":1},{"obj_id":2}]}""")]
    [InlineData("proto50200003", "0a0401", """{"bb_info":"01000000"}""")] // declared bytes that don't come are 0
    [InlineData("proto50200003", "0affffffff0701", """{"bb_info":"01"}""")] // unless there are far too many
    [InlineData("proto50200003", "0a00" + "1005", """{"duartion":5}""")]
    public void No_body_is_invalid(string name, string hex, string json) =>
        Assert.Equal([json], Tools.Messages("decode", $"{name} {hex}").Answers);

    [Fact]
    public void A_missing_element_ends_a_list_of_records()
    {
        var map = new ProtoPairMap { obj_list = [new() { obj_id = 1 }, new(), null!, new() { obj_id = 3 }] };
        Assert.Equal("0a020801", map.Hex());
    }

    [Fact]
    public void A_text_that_no_honest_server_sends_loses_its_end_and_is_told_of()
    {
        var (read, told) = (new ProtoSession(), 0);
        ProtoFactory.Shortened = message =>
        {
            if (message == read) told++; // other tests read at the same time
        };
        try
        {
            foreach (var length in new[] { 1 << 14, 1 << 15 })
            {
                read = new();
                read.Deserialize(Convert.FromHexString(new ProtoSession { account = new('a', length), session = "b" }.Hex()));
                Assert.Equal((1 << 14, "b"), (read.account.Length, read.session));
            }
        }
        finally { ProtoFactory.Shortened = static _ => { }; }
        Assert.Equal(1, told);
    }

    [Fact]
    public void Missing_texts_count_as_empty()
    {
        var content = new proto51401708 { zzvip_content = [null!], nsrz_content = null! };
        Assert.Equal("1200", content.Hex());
    }
}
