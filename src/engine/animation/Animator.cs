namespace Lanternway.Engine;

/// <summary>Moves a model. The number in <see cref="Action"/> chooses its state; states can be played by name, too. It
/// never moves the model's own node, only what is below it.</summary>
public sealed class Animator : Component
{
    const float BlendTime = 0.12f;

    AnimatorState[] _states = [];
    Model? _model;
    Pose[] _now = [], _from = [];
    AnimatorState? _state;
    float _time, _blend = 1;
    int _action;
    bool _isFresh;

    public Model? Model
    {
        get => _model;
        set
        {
            _model = value;
            if (_states.Length == 0 && value != null) States = [.. value.Clips.Select(static clip => new AnimatorState(clip.Name, clip, []))];
        }
    }

    /// <summary>The nodes that move, in the order of the model's clips.</summary>
    public List<Node> Bones { get; set; } = [];

    /// <summary>The first one is where it begins, unless another claims the action.</summary>
    public AnimatorState[] States
    {
        get => _states;
        set
        {
            _states = value;
            _state = null;
        }
    }

    /// <summary>0 freezes it.</summary>
    public float Speed { get; set; } = 1;

    /// <summary>Keeps moving the bones while no camera sees them. Time and events run on in any case.</summary>
    public bool AnimatesUnseen { get; set; }

    /// <summary>The parameter "action". A new value changes to the state that answers to it, if there is one.</summary>
    public int Action
    {
        get => _action;
        set
        {
            _action = value;
            if (StateFor(value) is { } state && state != Current) Enter(state, 0, BlendTime);
        }
    }

    AnimatorState? Current => _state ??= StateFor(_action) ?? (_states.Length > 0 ? _states[0] : null);

    public string StateName => Current?.Name ?? "";

    /// <summary>Tells the state; <see cref="Play(int, float)"/> takes it.</summary>
    public int StateHash => Current?.Hash ?? 0;

    /// <summary>How often the state has been played through: 0.5 in the middle, 1 and more after its end. Loops count on.</summary>
    public float NormalizedTime => _time;

    /// <summary>Starts a state at once, anew if it is the current one. An unknown name changes nothing.</summary>
    public void Play(string state, float normalizedTime = 0) => Play(HashOf(state), normalizedTime);

    public void Play(int hash, float normalizedTime = 0)
    {
        if (Find(hash) is { } state) Enter(state, normalizedTime, Speed == 0 ? 0 : BlendTime / 2);
    }

    /// <summary>The same for a name in every run.</summary>
    public static int HashOf(string name)
    {
        var hash = 2166136261;
        foreach (var letter in name) hash = (hash ^ letter) * 16777619;
        return (int)hash;
    }

    AnimatorState? StateFor(int action)
    {
        foreach (var state in _states)
            if (Array.IndexOf(state.Actions, action) >= 0) return state;
        return null;
    }

    AnimatorState? Find(int hash)
    {
        foreach (var state in _states)
            if (state.Hash == hash) return state;
        return null;
    }

    void Enter(AnimatorState state, float time, float blend)
    {
        _state = state;
        _time = time;
        _isFresh = true;
        // Nobody has seen the pose in which it was switched on just now.
        _blend = blend > 0 && _now.Length > 0 && Clock.Frames != _enabledIn ? 0 : 1;
        if (_blend < 1) _now.AsSpan().CopyTo(_from);
        else Move();
        _blendSpeed = blend > 0 ? 1 / blend : 0;
    }
    float _blendSpeed;
    long _enabledIn = -1;

    protected internal override void OnEnabled()
    {
        _enabledIn = Clock.Frames;
        // A model that was switched off begins anew.
        _state = null;
        _time = 0;
        _blend = 1;
        _isFresh = true;
        Move();
    }

    protected internal override void OnFrame()
    {
        if (Current is not { } state) return;
        var before = _time;
        _time += Clock.Delta * Speed / state.Duration;
        _blend = MathF.Min(1, _blend + Clock.Delta * _blendSpeed);
        if (AnimatesUnseen || IsSeen()) Move();
        if (state.Events != null) Tell(state, before);
        if (state is { Next: { } next, IsLooped: false } && _state == state && _time >= 1 && Find(HashOf(next)) is { } following)
            Enter(following, 0, BlendTime);
    }

    bool IsSeen()
    {
        if (!Gpu.IsOpen) return false;
        _skin ??= Node.GetBelow<Visual>(inactiveToo: true).ToArray();
        if (_skin.Length == 0) return true;    // nothing to see may still carry a camera
        foreach (var skin in _skin)
            if (skin.SeenInFrame >= Gpu.Frames - 1) return true;
        return false;
    }
    Visual[]? _skin;

    void Tell(AnimatorState state, float before)
    {
        var isFresh = _isFresh;
        _isFresh = false;
        foreach (var (at, call) in state.Events!)
        {
            var moment = state.IsLooped ? at + MathF.Floor(before - at) + 1 : at;
            var isNow = moment > before && moment <= _time || isFresh && before == at;
            if (!isNow) continue;
            Node.Send(call);
            if (_state != state) return;    // the call began another movement
        }
    }

    /// <summary>Puts the bones where they are at this moment.</summary>
    public void Move()
    {
        if (Current?.Clip is not { } clip || Bones.Count == 0) return;
        if (_now.Length != Bones.Count) (_now, _from) = (new Pose[Bones.Count], new Pose[Bones.Count]);
        var share = _state!.IsLooped ? _time - MathF.Floor(_time) : _time;
        var between = clip.Around(share, out var a, out var b);
        if (_blend < 1) Blend(a, b, between);
        else
            for (var i = 0; i < _now.Length; i++) Pose.Mix(a[i], b[i], between, out _now[i]);
        for (var i = 0; i < _now.Length; i++)
        {
            ref var pose = ref _now[i];
            Bones[i].SetLocal(pose.Position, pose.Rotation, pose.Scale);
        }
    }

    void Blend(ReadOnlySpan<Pose> a, ReadOnlySpan<Pose> b, float between)
    {
        var share = _blend * _blend * (3 - 2 * _blend);
        for (var i = 0; i < _now.Length; i++)
        {
            Pose.Mix(a[i], b[i], between, out var pose);
            pose.Rotation = Pose.Near(pose.Rotation, _from[i].Rotation);
            Pose.Mix(_from[i], pose, share, out _now[i]);
        }
    }
}
