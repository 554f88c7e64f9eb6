/*
 * Checks the fault number CreateRole gives a role name, its filter on each typed character, and
 * the way ModelRotation wraps its angle.
 */
using System.Numerics;
using Lanternway.Engine;
using Xunit;

namespace Lanternway.Tests.Entry;

public sealed class RoleTests : GameTest
{
    [Theory]
    [InlineData("", "", 107478)]
    [InlineData("  ", "", 107478)]
    [InlineData("燈下看河人", "", 0)]
    [InlineData("燈下看河的人", "", 100687)]
    [InlineData("abcdefghijk", "", 100687)]
    [InlineData("a\\b", "a\\b", 100686)]
    public void A_name_is_looked_at_before_it_is_sent(string name, string suggested, int fault) => Assert.Equal(fault, CreateRole.FaultOf(name, suggested));

    [Fact]
    public void Only_letters_digits_and_characters_can_be_typed() =>
        Assert.Equal("aZ9一龥", string.Concat("aZ9一龥 é_😀龦\\".Select(static c => CreateRole.OnRoleNameValidate("", 0, c)).Where(static c => c != 0)));

    [Fact]
    public void A_model_turned_past_its_beginning_goes_on_from_the_end()
    {
        var rotation = new Node("model").Add<ModelRotation>();
        rotation.setRotation(new Vector3(10, 5, 0));
        // The start is 5. The first turn drops below zero and lands on 360 itself, not on a
        // remainder; the turn back passes 360 and lands on 0.
        rotation.Turn(3);
        Assert.Equal(360, rotation.rotationY);
        rotation.Turn(-1);
        Assert.Equal(0, rotation.rotationY);
    }
}
