/*
 * Gives each snippet its own Lua state with a few engine types bound to it and a live node as the
 * global `node`. The snippet may end in a Lua error or with no value, and anything else fails the
 * test. Then frames run and the node is destroyed, so whatever was left in the tree also has to
 * bear being used and taken down.
 */
using Lanternway.Engine;
using Xunit;

namespace Lanternway.Tests.Script;

/// <summary>Native code trusts what it is told, and a tree that holds itself has no end: whoever asks for such things gets an error, or nothing.</summary>
public sealed class TrustTests : GameTest
{
    [Theory]
    [InlineData("return Texture('x', 250, 250, ('a'):rep(1000)):Scaled(250, 250).Pixels")]
    [InlineData("local t = Texture('x', 1, 1) t:SetPixels(250, 250, 'abcd') return t:ToJpeg(90)")]
    [InlineData("return Texture('x', 65536, 65536)")]
    [InlineData("return Mesh('x', {}, { 0, 1, 2000000000 })")]
    [InlineData("local child = Node('child', node) return node:Copy(child)")]
    [InlineData("return node:Copy(node)")]
    [InlineData("SoundSource():Destroy()")]
    [InlineData("local sound = node:Add(SoundSource) return Node('other'):Add(sound)")]
    [InlineData("node:Add(SoundSource):CallLater(nil, 1)")]
    [InlineData("node:Add(SoundSource):CallEvery(nil, 0, 1)")]
    [InlineData("EventListener.Get(node).Scrolled = function() error('x') end node:Add(BoxCollider).Size = Vector3(9999, 9999, 1)")]
    public void A_script_that_asks_for_harm_gets_an_error_or_nothing(string code)
    {
        using var lua = new LuaState(static _ => null);
        foreach (var name in new[] { "Node", "Texture", "Mesh", "SoundSource", "EventListener", "BoxCollider" }) LuaBinder.Bind(lua, name);
        var root = UIRoot.Make();
        var node = new Node("node", root.Node);
        lua.Globals.Set("node", node);
        try { Assert.True(lua.Run(code).IsNone); }
        catch (LuaException) { }
        // The wheel turns in the middle of the screen, where the last snippet has put a huge
        // collider with a listener that raises an error. This happens outside the try block, so
        // the game itself has to deal with that error.
        Input.Add(new(InputKind.Wheel, new(Display.Width / 2f, Display.Height / 2f), Wheel: 1));
        Loop.Tick(60);
        node.Destroy();
        // One more frame runs after the destruction, so that what is left to do about the node is
        // done within the test.
        Loop.Tick(1);
    }
}
