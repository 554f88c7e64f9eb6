namespace Lanternway.Proto;

/// <summary>Where the messages of one class come from, and where they go back to.</summary>
interface IPool
{
    ProtoMessage pop();
    void push(ProtoMessage message);
}
