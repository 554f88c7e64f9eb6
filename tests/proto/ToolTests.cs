/*
 * Runs the messages tool through Tools.Messages on a bad line followed by a good one and compares
 * both outputs whole, so that one error and the good line's answer are all that may come out.
 */
using Xunit;

namespace Lanternway.Tests;

/// <summary>The messages tool goes on after a bad line, and says in one line what was wrong.</summary>
public class ToolTests
{
    [Theory]
    [InlineData("encode", "Nobody {}", "Nobody: there is no such class")]
    [InlineData("encode", """ProtoPairObj {"id":1}""", "ProtoPairObj: ProtoPairObj has no field id")]
    [InlineData("encode", """ProtoPairObj {"obj_id":""", "ProtoPairObj: broken JSON at column 11")]
    [InlineData("encode", """ProtoPairObj {"obj_id":3000000000}""", "ProtoPairObj: obj_id takes int32, not 3000000000")]
    [InlineData("encode", """ProtoPairMap {"obj_list":{}}""", "ProtoPairMap: obj_list takes ProtoPairObj*, not {}")]
    [InlineData("encode", """ProtoSession {"account":"\ud800"}""",
        "ProtoSession: account takes string, not \"\\ud800\"")] // half a letter
    [InlineData("decode", "ProtoPairObj 0x", "ProtoPairObj: the body is not in hex")]
    public void A_bad_line_is_reported(string command, string line, string error)
    {
        // Both forms are the same record: key 08 is field 1 as a number and 01 its value, so
        // encode answers 0801 and decode the JSON.
        string good = command == "encode" ? """ProtoPairObj {"obj_id":1}""" : "ProtoPairObj 0801";
        var (answers, errors) = Tools.Messages(command, line, good);
        Assert.Equal([error], errors);
        Assert.Equal([command == "encode" ? "0801" : """{"obj_id":1}"""], answers);
    }
}
