/*
 * Names the choices for Quality.Shadows, which starts out as Soft.
 */
namespace Lanternway.Engine;

public enum ShadowQuality { Off, Plain, Soft }
