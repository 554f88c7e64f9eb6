/*
 * Pins down the order in which MsgUtil calls the listeners of an event, how changes during a call
 * take effect, and what unSerialize gives for empty bodies. A, B and C only write their letters,
 * so the content of _heard is the order of the calls.
 */
using Lanternway.Proto;
using Xunit;

namespace Lanternway.Tests;

public sealed class MsgUtilTests : GameTest
{
    readonly List<string> _heard = [];

    void A(object? _) => _heard.Add("A");
    void B(object? _) => _heard.Add("B");
    void C(object? _) => _heard.Add("C");

    [Fact]
    public void The_last_one_to_listen_is_called_first_and_twice_is_once()
    {
        var first = MsgUtil.addEventListener("event", A);
        MsgUtil.addEventListener("event", B);
        Assert.Equal(first, MsgUtil.addEventListener("event", A));
        Assert.NotEqual(first, MsgUtil.addEventListener("other", A));
        MsgUtil.callFunc("event");
        Assert.Equal(["B", "A"], _heard);
    }

    [Fact]
    public void Listeners_may_come_and_go_while_they_are_called()
    {
        MsgUtil.addEventListener("event", A);
        MsgUtil.addEventListener("event", B);
        MsgUtil.addEventListener("event", _ =>
        {
            // A has not been reached yet and is skipped at once, while C has to wait for the next
            // call. That one runs C, then this listener, whose second adding of C changes nothing,
            // then B.
            MsgUtil.removeEventListener("event", A);
            MsgUtil.addEventListener("event", C);
        });
        MsgUtil.callFunc("event");
        Assert.Equal(["B"], _heard);
        MsgUtil.callFunc("event");
        Assert.Equal(["B", "C", "B"], _heard);
    }

    [Fact]
    public void A_failing_listener_is_logged_and_the_others_are_called()
    {
        MsgUtil.addEventListener("event", A);
        MsgUtil.addEventListener("event", static _ => throw new InvalidOperationException("broken"));
        MsgUtil.callFunc("event");
        Assert.Equal(["A"], _heard);
        Assert.Contains("broken", Assert.Single(Troubles));
    }

    [Fact]
    public void A_body_that_does_not_decode_gives_nothing()
    {
        // An empty body is a valid message with every field at its default, so null comes only
        // from the unknown type name.
        Assert.NotNull(MsgUtil.unSerialize<Proto50600101>([]));
        Assert.Null(MsgUtil.unSerialize([], "Proto99999999"));
    }
}
