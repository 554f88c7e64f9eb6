using System.Numerics;

namespace Lanternway.Engine;

/// <summary>Something that the player did, in the order in which it was done.</summary>
/// <param name="Position">Pixels, y upward.</param>
/// <param name="Finger">0 the mouse's main button or the first finger, 1 and up more fingers, -2 and -3 the right and middle buttons.</param>
/// <param name="Text">The text typed, or the text being composed.</param>
/// <param name="IsRepeat">Of a key: it is still held. Of a press: it makes a double click with the one before.</param>
/// <param name="Start">Of a composition: where its caret stands. Of candidates: the one selected.</param>
public readonly record struct InputEvent(InputKind Kind, Vector2 Position = default, long Finger = 0, Key Key = Key.None,
    KeyModifiers Modifiers = KeyModifiers.None, string Text = "", int Start = 0, int Length = 0, float Wheel = 0,
    IReadOnlyList<string>? Candidates = null, bool IsRepeat = false);
