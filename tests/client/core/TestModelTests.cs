/*
 * Checks that TestModel shows a node's place as text and writes typed numbers back to it on each
 * tick.
 */
using System.Numerics;
using Lanternway.Engine;
using Xunit;

namespace Lanternway.Tests;

public sealed class TestModelTests : GameTest
{
    [Fact]
    public void A_model_follows_what_is_typed_and_ignores_what_is_no_number()
    {
        // Places are rounded, halves to the even number (2.5 to 2, 3.5 to 4), while the angle 30.9
        // is cut to 30.
        var node = new Node("model") { LocalPosition = new(2.5f, 3.5f, -1), LocalEuler = new(0, 30.9f, 0) };
        var editor = TestModel.get(node);
        Loop.Tick(1);
        Assert.Equal(("2", "4", "-1", "30"), (editor.x, editor.y, editor.z, editor.ry));

        (editor.x, editor.scale2) = ("7", "1.5");
        Loop.Tick(1);
        (editor.x, editor.scale2) = ("7a", "");
        Loop.Tick(1);
        Assert.Equal((new Vector3(7, 4, -1), new Vector3(1.5f)), (node.LocalPosition, node.LocalScale));

        TestModel.get(new Node("other"));
        Assert.False(editor.Enabled);
    }
}
