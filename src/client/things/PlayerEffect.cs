using Lanternway.Engine;

namespace Lanternway.Client.Things;

/// <summary>An effect that stays on a body for as long as its creature wants it.</summary>
/// <param name="owner">The body.</param>
public sealed class PlayerEffect(PlayerEffectData data, Node owner) : OtherBase(owner)
{
    public const int LUOMO_EFFECT = 1, SWORD_EFFECT = 2, BOSS_EFFECT = 3, NPC_EFFECT = 4, SWIM_EFFECT = 5, TASK_EFFECT = 6, TASK_EFFECT_FINISH = 61,
        LVUP_EFFECT = 7, RIDE_EFFECT = 8, XULI_EFFECT = 9, RUSH_EFFECT = 10, JUMP_EFFECT = 11, JUMP_EFFECT1 = 10;

    int _state;

    public PlayerEffectData data { get; } = data;

    public override string? getModelName() => data.fileName;
    public override string getFilePath() => UrlManager.ModelPath(data.fileName ?? "", data.typeString ?? "");

    private protected override void Arrive() => updateState(_state);

    /// <summary>Puts it where it belongs on a rider (1), or on somebody on foot (0).</summary>
    public void updateState(int rideState)
    {
        _state = rideState;
        if (gameObject is not { } model) return;
        var (place, turn, bone) = data.getPosData(rideState);
        if (bone is { Length: > 0 } && effectParent is { } body && ContainerUtil.findBoneTransform(body, bone) is { } found) model.SetParent(found);
        (model.LocalPosition, model.LocalEuler) = (place, turn);
    }
}
