/*
 * Tells Grid whether a line of cells runs across or down.
 */
namespace Lanternway.Engine;

public enum GridArrangement { Rows, Columns }
