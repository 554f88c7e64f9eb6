namespace Lanternway.Client.Things;

/// <summary>Whether a creature fights, gathers strength or collects. Its body hears of each change.</summary>
public sealed class UserState
{
    uint _state;

    /// <summary>Weapons come into the hand or go onto the back.</summary>
    public Action? Changed { get; set; }

    public uint GetState() => _state;

    public void SetState(uint state)
    {
        if (state == _state) return;
        _state = state;
        Changed?.Invoke();
    }

    public void AddState(ObjState bits)
    {
        if (!CurrentHaveState(bits)) SetState(_state | (uint)bits);
    }

    /// <summary>One of these bits is enough.</summary>
    public bool CurrentHaveState(ObjState bits) => (_state & (uint)bits) != 0;
    public bool InFightState() => CurrentHaveState(ObjState.COMBAT);
    public bool InXuLiState() => CurrentHaveState(ObjState.READY);
    public bool InCollectState() => CurrentHaveState(ObjState.COLLECT);
}
