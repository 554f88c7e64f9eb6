using System.Numerics;
using System.Runtime.InteropServices;

namespace Lanternway.Engine;

/// <summary>A corner as the card gets it.</summary>
[StructLayout(LayoutKind.Sequential)]
struct WidgetVertex
{
    /// <summary>Pixels from the bottom left, and the depth from -1 to 1.</summary>
    public Vector3 Position;
    public Vector2 Uv;
    public uint Color;

    /// <summary>What can be seen, in whole pixels: left, bottom, right, top.</summary>
    public short ClipLeft, ClipBottom, ClipRight, ClipTop;

    /// <summary>Pixels over which the picture fades inside the clip's edge.</summary>
    public byte SoftX, SoftY;

    /// <summary>1 shows the picture in grey.</summary>
    public byte Gray;
    readonly byte _unused;
}
