using System.Numerics;

namespace Lanternway.Engine;

/// <summary>A corner of a widget's shape.</summary>
/// <param name="At">In the widget's units.</param>
/// <param name="Uv">In units of the picture's pixels, from its top left.</param>
/// <param name="Color">Red in the lowest byte, multiplied by alpha.</param>
record struct ShapeCorner(Vector2 At, Vector2 Uv, uint Color);
