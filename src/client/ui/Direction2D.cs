using System.Numerics;

namespace Lanternway.Client.UI;

/// <summary>Fixed turns and places that effects, titles and scripts share. The turns are not of length 1; whoever uses one
/// makes it so.</summary>
public static class Direction2D
{
    public static Quaternion ZERO = default, BACK = new(1, 0, 0, 0), RIGHT_UP = new(0.9f, 0, 0.4f, 0), RIGHT = new(0.7f, 0, 0.7f, 0),
        RIGHT_DOWN = new(0.4f, 0, 0.9f, 0), FRONT = new(0, 0, 1, 0), LEFT_DOWN = new(0.4f, 0, -0.9f, 0), LEFT = new(0.7f, 0, -0.7f, 0),
        LEFT_UP = new(0.9f, 0, -0.4f, 0);

    /// <summary>Of the labels above heads.</summary>
    public static Quaternion TITLE_RATATION = new(0.9f, 0, 0, -0.3f);

    /// <summary>Where pooled widgets wait.</summary>
    public static Vector3 HIDE_POS = new(0, 0, -100000);

    public const int OFFSET_HEIGHT = 500;
    public static int[] towards = [0, -90, -45, 0, 45, 90, 135, 180, -135];
}
