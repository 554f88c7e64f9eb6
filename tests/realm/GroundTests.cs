using System.Buffers.Binary;
using System.Numerics;
using System.Text;
using Lanternway.Proto;
using Xunit;

namespace Lanternway.Tests;

/// <summary>Moves are checked against the published map: two halves of land with a river between them.</summary>
public class GroundTests
{
    const int Map = 7, Size = 40;

    [Fact]
    public async Task Nobody_walks_through_a_river_but_a_jump_crosses_it()
    {
        var clock = new HeldClock();
        await using var realm = await PracticeRealm.Start(options => options with { Clock = clock });
        realm.Publish("configs/entry_map.lua", Encoding.UTF8.GetBytes("""{ "7": { "path": 7, "area": "16,20,3" } }"""));
        realm.Publish("maps/s7/s7.mpt", River());
        using var player = await Player.Enter(realm.Server, "anna");
        player.Say(10400108);
        Assert.Equal(new Vector2(16, 20), player.At);

        (Vector2 To, bool Fits)[] steps =
        [
            (new(17, 20), true),
            (new(18.3f, 20), true), // the edge of a triangle may cut a cell's corner
            (new(19.5f, 20), false), // into the water
            (new(23, 20), false), // across it
            (new(18, 39), false), // too far
            (new(17, 21), true),
        ];
        foreach (var (to, fits) in steps)
        {
            var before = player.At;
            player.Walk(to);
            if (fits) continue;
            var placed = await player.Hear<Proto50400109>();
            Assert.Equal(before, new Vector2(placed.pixel_x, placed.pixel_y));
            player.Stand(before);
        }
        Assert.Empty(player.Kept<Proto50400109>());

        player.Say(new proto10400205 { type = 1, pos = new ProtoCoord { pixel_x = 20, pixel_y = 21 } });
        await player.Hear<Proto50400109>(); // nobody lands in the water
        player.Say(new proto10400205 { type = 1, pos = new ProtoCoord { pixel_x = 25, pixel_y = 21 } });
        player.Walk(new Vector2(26, 21));
        player.Say(new proto10600106());
        await player.Hear<proto50600106>();
        Assert.Empty(player.Kept<Proto50400109>());

        player.Say(new proto10400205 { type = 1, pos = new ProtoCoord { pixel_x = 36, pixel_y = 21 } });
        Assert.Equal(26, (await player.Hear<Proto50400109>()).pixel_x); // nobody leaps on while still in the air
    }

    /// <summary>Cells of one unit; columns 18 to 22 are blocked.</summary>
    static byte[] River()
    {
        var file = new byte[54 + Size * Size + 8];
        short[] header = [30, 30, Size, Size, Size * 30, Size * 30];
        for (int i = 0; i < header.Length; i++) BinaryPrimitives.WriteInt16BigEndian(file.AsSpan(2 * i), header[i]);
        for (int i = 0; i < Size * Size; i++) file[54 + i] = (byte)(i % Size is >= 18 and < 23 ? 1 : 1 << 4);
        return file;
    }
}
