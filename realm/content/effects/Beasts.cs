namespace Lanternway.Content.Effects;
static class Beasts { public static readonly (string Name, Func<Effect> Make)[] All = []; public static Effect Portal() => new(); }
