namespace Lanternway.Client.Things;

/// <summary>How fast a follower goes: quicker once it is far behind, until it is near again.</summary>
sealed class Pursuit
{
    /// <summary>Usual and hurried, in world units a second.</summary>
    public float Usual, Hurried;

    /// <summary>How near it has to come to take its time again, and how far behind it begins to hurry.</summary>
    public float Near, Far;

    public float Speed { get; set; } = 0.2f;

    public float At(float distance)
    {
        if (Speed == Hurried) return Speed = distance <= Near + 1 ? Usual : Hurried;
        if (Speed == Usual && distance >= Far) Speed = Hurried;
        return Speed;
    }
}
