namespace Lanternway.Content.Effects;
static class Passages { public static readonly (string Name, Func<Effect> Make)[] All = []; public static Effect Portal() => new(); }
