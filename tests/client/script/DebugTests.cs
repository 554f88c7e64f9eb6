/*
 * Checks which typed lines the developers' panel sends as commands, and how the message trace
 * writes its entries and limits its length. Both tests go through static state: the connection's
 * Sent hook and the trace's text.
 */
using Lanternway.Client.Gallery;
using Lanternway.Proto;
using Xunit;

namespace Lanternway.Tests.Script;

/// <summary>The developers' console and its trace.</summary>
public sealed class DebugTests : GameTest
{
    /// <summary>
    /// Only the name and the first two numbers are compared. Two spaces in a row or a word for a
    /// number mean that nothing is sent.
    /// </summary>
    [Theory]
    [InlineData("level 5", "level", 5, 0)]
    [InlineData("go 10002 7 40 1 2 3", "go", 10002, 7)]
    [InlineData("die", "die", 0, 0)]
    [InlineData("level  5", null, 0, 0)]
    [InlineData("level five", null, 0, 0)]
    [InlineData("", null, 0, 0)]
    public void A_line_becomes_a_command_or_stays(string line, string? command, int first, int second)
    {
        ConnectionManager.setManager(LoneRole.InTown);
        // Stays null if nothing is sent, which the comparison turns into (null, 0, 0).
        Proto11499999? sent = null;
        LoneConnection.Sent = (_, body) => sent = MsgUtil.unSerialize<Proto11499999>(body);
        DebugPanel.Send(line);
        LoneConnection.Sent = null;
        Assert.Equal((command, first, second), (sent?.cmd_name, sent?.param1 ?? 0, sent?.param2 ?? 0));
    }

    [Fact]
    public void The_trace_keeps_the_newest_messages_and_no_secrets()
    {
        OutPutPanel.onMsg(new Proto11499999 { cmd_name = "level", param1 = 5 }, "send", "0A-FF");
        Assert.Equal("send 11499999:0 {\"cmd_name\":\"level\",\"param1\":5}\n0AFF\n", OutPutPanel.msgStr);
        // Each entry takes at least 34 characters, so a hundred exceed the 2500 that are kept.
        for (var i = 0; i < 100; i++) OutPutPanel.onMsg(new BaseCmd(10400108), "send", "00-00-00-00-00-00-00-00");
        Assert.Equal(2500, OutPutPanel.msgStr.Length);
        OutPutPanel.onMsg(new Proto10600101 { }, "send", "01");
        Assert.EndsWith("send 10600101:0 \n01\n", OutPutPanel.msgStr);
    }
}
