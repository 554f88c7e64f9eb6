namespace Lanternway.Engine;

/// <summary>How a quad's picture is shown.</summary>
[Flags]
enum WidgetLook : uint
{
    Plain = 0,

    /// <summary>Without colour.</summary>
    Grey = 8,

    /// <summary>Cut to the circle that fits the picture.</summary>
    Circle = 16,
}
