using Lanternway.Proto;
using Xunit;

namespace Lanternway.Tests;

public class WireTests
{
    [Fact]
    public void CoordinatesAreAlwaysWritten()
    {
        Assert.Equal("0D0000C03F15000000C0", Hex(new ProtoCoord { pixel_x = 1.5f, pixel_y = -2 }));
        Assert.Equal("220A0D000000001500000000", Hex(new ProtoMonster()));
    }

    static string Hex(ProtoMessage message) => Convert.ToHexString(message.Serialize());
}
