/*
 * Chooses whether InputField shows its text or dots that can't be copied.
 */
namespace Lanternway.Engine;

public enum InputType { Standard, Password }
