namespace Lanternway.Proto;

/// <summary>Every message that it gives out is new. One that comes back is reset and let go: a list or the game may still hold it,
/// and whoever got it next would write over what the other reads.</summary>
sealed class ObjectPool<T> : IPool where T : ProtoMessage, new()
{
    public ProtoMessage pop() => new T();
    public void push(ProtoMessage message) => ((T)message).reset();
}
