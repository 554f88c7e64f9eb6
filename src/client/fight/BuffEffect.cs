namespace Lanternway.Client.Fight;

/// <summary>What is seen of a buff. Whoever wears it keeps it, and ends it with the buff.</summary>
public sealed class BuffEffect(string eId, EffectManager home) : BaseEffect(eId)
{
    protected override void returnToPool() => home.returnBuffEffect(this);
}
