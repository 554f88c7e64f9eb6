using System.Drawing;
using System.Numerics;

namespace Lanternway.Client.World;

/// <summary>Which part of a flat map the screen shows, in world units on the map's plane.</summary>
public sealed class SceneRange
{
    /// <summary>Who is looked at; a little below the picture's middle.</summary>
    public Vector2 viewVec { get; set; }

    public static RectangleF map => new(0, 0, MapConfig.width, MapConfig.height);

    // Scripts may name another size than the screen's. Its lines of sight meet the ground at a slant.
    static SizeF Size => new((MapConfig.M_width > 0 ? MapConfig.M_width : MapConfig.V_width) / MapData._3DTo2DImgRate,
        (MapConfig.M_height > 0 ? MapConfig.M_height : MapConfig.V_height) / MapData._3DTo2DImgRate / (float)MapConfig.CAM_SIN);

    /// <summary>The picture's middle, so far ahead of whom it shows.</summary>
    static float Ahead => -MapConfig.CAM_DIFF_Z / MapData._3DTo2DImgRate;

    public RectangleF viewRange => new(new PointF(viewVec.X - Size.Width / 2, viewVec.Y + Ahead - Size.Height / 2), Size);

    /// <summary>Where one may look without seeing past the map's edge.</summary>
    public static RectangleF cameraRange => new(Size.Width / 2, Size.Height / 2 - Ahead, Math.Max(0, map.Width - Size.Width), Math.Max(0, map.Height - Size.Height));
}
