namespace Lanternway.Engine;

/// <summary>What a tween does at its end: stop, begin anew, or go back and forth.</summary>
public enum TweenStyle { Once, Loop, PingPong }
