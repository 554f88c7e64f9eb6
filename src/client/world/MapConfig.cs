using System.Numerics;
using Lanternway.Client.UI;
using Lanternway.Engine;

namespace Lanternway.Client.World;

/// <summary>The measures of the screen, of the camera and of the current map. Scripts read and write the public fields.</summary>
public static class MapConfig
{
    /// <summary>The camera's tilt in degrees, and what follows from it.</summary>
    public static int CAM_ANGLE = 35;
    public static double CAM_ANGLE_R = CAM_ANGLE * Math.PI / 180;
    public static double CAM_SIN = Math.Sin(CAM_ANGLE_R);
    public static float CAM_TAN = (float)Math.Tan(CAM_ANGLE_R);
    public static int CAM_OFFSET_Y = -400, CAM_OFFSET_Z = 376;
    public static int CAM_DIFF_Z = (int)(CAM_OFFSET_Y / Math.Tan(CAM_ANGLE_R) + CAM_OFFSET_Z);

    /// <summary>The size that the interface is designed for.</summary>
    public static int DEFAULT_WIDTH = 1280, DEFAULT_HEIGHT = 720;
    public static int DEFAULT_H_WIDTH = DEFAULT_WIDTH / 2, DEFAULT_H_HEIGHT = DEFAULT_HEIGHT / 2;

    // Maps as pictures cut into slices: scripts lay out their small maps by these.
    public static float sliceWidth = 272, sliceHeight = (float)(272 / CAM_SIN);
    public static int imageRow = 20, imageCol = 20, screenImageRow, screenImageCol, M_width, M_height;
    public static bool isInitMap;
    public static double cellLen;

    /// <summary>What the screen shows, in interface units.</summary>
    public static int V_width { get => Sizes.Width; set => Sizes.Width = value; }
    public static int V_height { get => Sizes.Height; set => Sizes.Height = value; }

    /// <summary>The largest box of 16 to 9 in it.</summary>
    public static int bgWidth = 30, bgHeight = 30;
    public static Vector2 displayOffset;

    const float WideScreen = 1.77f;
    const float BoxAspect = 1.7778f;

    /// <summary>The current map in map pixels and in world units, and its cells in world units.</summary>
    public static int width2D { get; private set; }
    public static int height2D { get; private set; }
    public static float width { get; private set; }
    public static float height { get; private set; }
    public static float cellWidth { get; private set; } = 1;
    public static float cellHeight { get; private set; } = 1;

    /// <summary>Fits the interface to the screen: wide screens keep its height, narrower ones its width.</summary>
    public static void updateScreen()
    {
        var (screenWidth, screenHeight) = (Display.Width, Display.Height);
        Sizes.Ratio = (float)screenWidth / screenHeight >= WideScreen ? (float)screenHeight / DEFAULT_HEIGHT : (float)screenWidth / DEFAULT_WIDTH;
        V_width = (int)(screenWidth / Sizes.Ratio);
        V_height = (int)(screenHeight / Sizes.Ratio);
        screenImageRow = (int)Math.Ceiling((double)V_height / sliceHeight);
        screenImageCol = (int)Math.Ceiling((double)V_width / sliceWidth);
        var isWider = (float)V_width / V_height > BoxAspect;
        bgWidth = isWider ? (int)(V_height * BoxAspect) : V_width;
        bgHeight = isWider ? V_height : (int)(V_width / BoxAspect);
    }

    public static void updateMapData(MapData map)
    {
        (width2D, height2D) = (map.gridWidth2D, map.gridHeight2D);
        (width, height) = (map.gridWidth3D, map.gridHeight3D);
        (cellWidth, cellHeight) = (map.cellWidth3D, map.cellHeight3D);
    }

    /// <summary>Radians in whole degrees.</summary>
    public static int getDirectionByRadians(double radians) => (int)MathUtil.getAngle(radians);

    /// <summary>Where to look from one point to another: -180 to 180, 0 along x and 90 along y.</summary>
    public static int getDirectionByXY(double x1, double y1, double x2, double y2) =>
        getDirectionByRadians(MathUtil.getRadiansByXY(x1, y1, x2, y2));

    public static int getDirectionByPoint(Vector2 p1, Vector2 p2) => getDirectionByXY(p1.X, p1.Y, p2.X, p2.Y);
}
