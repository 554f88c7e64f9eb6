using System.Numerics;

namespace Lanternway.Engine;

/// <summary>A finger on the screen, or the mouse with its main button held. The mouse and the first finger are number 0. Pixels, y upward.</summary>
public readonly record struct Touch(long Finger, TouchPhase Phase, Vector2 Position, Vector2 Delta);
