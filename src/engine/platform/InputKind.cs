/*
 * Tells Input.Add how to treat an event and which fields matter.
 */
namespace Lanternway.Engine;

public enum InputKind { PointerMove, PointerDown, PointerUp, Wheel, KeyDown, KeyUp, Text, Composition, Candidates }
