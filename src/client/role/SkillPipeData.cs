using Lanternway.Client.Fight;

namespace Lanternway.Client.Role;

/// <summary>A skill that waits to be used, or is in the middle of its combination.</summary>
/// <param name="target">Whom it was meant for; 0 for nobody yet.</param>
/// <param name="auto_">The role fights by itself.</param>
/// <param name="outrange">The role may set out for a target that is still to be found.</param>
public sealed class SkillPipeData(SkillVO skill, long target, bool auto_, bool outrange)
{
    public int SkillID { get; } = skill.id;
    public int SkillMaxStep { get; } = skill.max_step;

    /// <summary>The next step of the combination, from 1.</summary>
    public int SkillStep { get; private set; } = 1;
    public long TarID { get; private set; } = target;
    public bool Auto { get; } = auto_;
    public bool FindWhenOutRange { get; } = outrange;

    /// <summary>The step has been played. After the last one the skill leaves the queue.</summary>
    public void IncreaseSetp(FightSkillPipe queue)
    {
        if (SkillStep >= SkillMaxStep) queue.RemoveSkill(SkillID);
        else SkillStep++;
    }

    public void ResetSetp() => SkillStep = 1;
    public void ResetTarGet(long id) => TarID = id;
}
