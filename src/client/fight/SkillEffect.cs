namespace Lanternway.Client.Fight;

/// <summary>An effect that the manager shows, ends and keeps for the next time.</summary>
public sealed class SkillEffect(string eId, EffectManager home) : BaseEffect(eId)
{
    protected override void returnToPool() => home.returnSkillEffect(this);
}
