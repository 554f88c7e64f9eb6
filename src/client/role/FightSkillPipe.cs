namespace Lanternway.Client.Role;

/// <summary>The skills that the player wants to use next, each of them once.</summary>
public sealed class FightSkillPipe
{
    readonly List<SkillPipeData> _waiting = [];

    public bool HaveSkill() => _waiting.Count > 0;

    /// <param name="fifo">At the end, or where it stands already; otherwise at the head.</param>
    public void InSkill(int id, SkillPipeData entry, bool fifo)
    {
        var at = _waiting.FindIndex(known => known.SkillID == id);
        if (fifo)
        {
            if (at < 0) _waiting.Add(entry);
        }
        else if (at != 0)
        {
            RemoveSkill(id);
            _waiting.Insert(0, entry);
        }
    }

    /// <summary>The next one, which stays; null for none.</summary>
    public SkillPipeData? OutSkill() => _waiting.Count > 0 ? _waiting[0] : null;

    public void RemoveSkill(int id) => _waiting.RemoveAll(entry => entry.SkillID == id);
    public void ClearSkillPipe() => _waiting.Clear();
}
