namespace Lanternway.Engine;

/// <summary>What a dragged panel does when it is let go: nothing, run on, or run on and spring back into bounds.</summary>
public enum DragEffect { None, Momentum, MomentumAndSpring }
