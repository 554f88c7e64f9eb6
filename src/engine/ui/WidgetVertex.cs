using System.Numerics;
using System.Runtime.InteropServices;

namespace Lanternway.Engine;

/// <summary>A corner of a widget's quad. <see cref="Look"/> holds the place of its picture in the low three bits and the
/// <see cref="WidgetLook"/> above them.</summary>
[StructLayout(LayoutKind.Sequential)]
struct WidgetVertex(Vector3 position, Vector2 uv, uint color, uint look)
{
    public Vector3 Position = position;
    public Vector2 Uv = uv;
    public uint Color = color;
    public uint Look = look;
}
