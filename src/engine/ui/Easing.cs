namespace Lanternway.Engine;

/// <summary>How a change gathers way: evenly, gently at the end, gently at both ends, or past its aim and back.</summary>
public enum Easing { Linear, EaseIn, EaseOut, EaseInOut, Overshoot }
