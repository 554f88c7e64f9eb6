/*
 * Sends rays straight down and checks which collider answers, at what height, and which is left
 * out by its layer, by Enabled or by an inactive node. One test uses boxes, the other a mesh of
 * ground. Both cast without a tick in between, so a change to a node or collider has to count at
 * once.
 */
using System.Numerics;
using Lanternway.Engine;
using Xunit;

namespace Lanternway.Tests;

public sealed class PhysicsTests : IDisposable
{
    public void Dispose() => Loop.Reset();

    /// <summary>
    /// Starts at height 20, so Distance is 20 less the height of the hit: 14 for a top at 6.
    /// </summary>
    static bool Down(float x, float z, int mask, out RayHit hit) => Physics.Raycast(new(new(x, 20, z), -Vector3.UnitY), 50, mask, out hit);

    [Fact]
    public void The_nearest_enabled_box_on_the_layers_asked_for_is_hit()
    {
        var low = new Node("low") { LocalPosition = new(0, 1, 0) };
        low.Add(new BoxCollider { Center = new(0, 0.75f, 0), Size = new(1.5f) });
        var high = new Node("high") { LocalPosition = new(0, 5, 0), LocalScale = new(2), LocalEuler = new(0, 45, 0), Layer = 3 };
        var collider = high.Add<BoxCollider>();

        Assert.True(Down(0, 0, ~0, out var hit));
        Assert.Equal("high", hit.Node.Name);
        Assert.Equal((6f, 14f), (MathF.Round(hit.Point.Y, 3), MathF.Round(hit.Distance, 3)));
        Assert.True(Vector3.Distance(Vector3.UnitY, hit.Normal) < 1e-4);
        Assert.True(Down(1.3f, 0, 1 << 3, out _));      // only the turned box reaches this far
        // Turned by 45 degrees, the box of half width 1 reaches 1.41 along x, but only 0.71 on
        // both axes at once.
        Assert.False(Down(1.3f, 1.3f, ~0, out _));
        Assert.True(Down(0, 0, 1, out hit) && hit.Node == low);
        collider.Enabled = false;
        Assert.True(Down(0, 0, ~0, out hit) && hit.Node == low);
        low.Active = false;
        Assert.False(Down(0, 0, ~0, out _));
    }

    [Fact]
    public void Uneven_ground_answers_everywhere_with_its_height()
    {
        const int size = 40;
        static float Height(float x, float z) => MathF.Sin(x) + 0.1f * z;
        var positions = new List<Vector3>();
        var indices = new List<int>();
        for (var z = 0; z <= size; z++)
            for (var x = 0; x <= size; x++)
            {
                positions.Add(new(x, Height(x, z), z));
                var a = z * (size + 1) + x;
                if (x < size && z < size) indices.AddRange([a, a + size + 1, a + 1, a + 1, a + size + 1, a + size + 2]);
            }
        var mesh = new Mesh("ground");
        mesh.SetTriangles([.. positions], [.. indices]);
        var ground = new Node("ground") { Layer = Physics.GroundLayer, LocalPosition = new(-10, -2, 0) };
        ground.Add(new MeshCollider { Mesh = mesh });
        for (var z = 0; z < size; z++)
            for (var x = 0; x < size; x++)
            {
                // On corners and edges, where rays like to slip through, and inside a face.
                Assert.True(Down(x - 10, z, Physics.GroundMask, out var hit), $"no ground at {x}, {z}");
                // The ground is shifted by (-10, -2, 0), so a ray at x - 10 meets column x, 2
                // lower than Height says.
                Assert.Equal(Height(x, z) - 2, hit.Point.Y, 3);
                Assert.True(Down(x - 9.7f, z + 0.2f, Physics.GroundMask, out _));
            }
        // The ground ends at x = 30. The next ray is above it but asks for layer 0 alone.
        Assert.False(Down(40, 0, Physics.GroundMask, out _));
        Assert.False(Down(0, 5, 1, out _));
    }
}
