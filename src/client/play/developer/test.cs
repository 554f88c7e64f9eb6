namespace Lanternway.Client.Play.Developer;

/// <summary>What is left of an allowance that can be topped up.</summary>
sealed record @test(int id, test.State state)
{
    public enum State
    {
        HaveLeftTime,
        NoLeftTimeButCanAdd,
        NoLeftTime,
    }
}
