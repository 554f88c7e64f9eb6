namespace Lanternway.Client.Role;

/// <summary>Whether somebody may be attacked, and if not, why.</summary>
public enum SkillTargetType
{
    /// <summary>It may be attacked.</summary>
    None,

    /// <summary>A friend, somebody whom nobody attacks, or protected by what the role has resolved.</summary>
    FriendTarget,
    Dead,

    /// <summary>One of its buffs protects it.</summary>
    CanNotBeAttacked,

    /// <summary>A player where nobody fights.</summary>
    SafeArea,

    /// <summary>Something to collect that nobody wants now.</summary>
    CollectTarget,

    /// <summary>The skill does good.</summary>
    Beneficial,

    /// <summary>The server forbids this role to attack monsters of its kind.</summary>
    ForbidAttack,

    /// <summary>A player whom the scene protects.</summary>
    PK,
    SpecialCanNotBeAttacked,
}
