namespace Lanternway.Client.Fight;

/// <summary>What a buff does to whoever wears it.</summary>
public static class BuffConst
{
    public const int NoMove = 1, NoAttack = 2, NoSkill = 4, NoBeAttacked = 7, Transparent = 8, NoCollect = 9, ChangeBody = 10, ScaleBig = 11,
        ScaleSmall = 12, Hang = 13;
}
