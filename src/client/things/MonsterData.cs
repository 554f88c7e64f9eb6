using System.Numerics;

namespace Lanternway.Client.Things;

/// <summary>What is known of a monster, a person or something to gather: most of it its row tells.</summary>
public sealed class MonsterData : AnData
{
    /// <summary>The tables count it in smaller units.</summary>
    const int Volume = 30;

    object? _row;
    string? _model;

    /// <summary>What its row tells; null before it has one.</summary>
    public MonsterVO? vo { get; private set; }

    /// <summary>Somebody gathers it.</summary>
    public bool underCollect;

    public override string? cid
    {
        get => base.cid;
        set
        {
            base.cid = value;
            (_row, vo) = value == null ? (null, null) : (PackConfig.getThingConfig(value), MonsterVO.getVO(value));
        }
    }

    public override string? nickname
    {
        get => base.nickname ??= vo?.nickname;
        set => base.nickname = value;
    }

    public override string? effect { get => vo?.effect; set => base.effect = value; }
    public override string? modelSrc { get => _model ?? vo?.modelSrc ?? srcCid; set => _model = value; }
    public override string? headSrc => vo?.headSrc;
    public override Vector3 scale => base.scale * (vo is { scale: not 0 } row ? row.scale : 1);
    public override int volume => (vo?.volume ?? 0) * Volume;
    internal override float girth => vo is { girth: > 0 } row ? row.girth : 0.7f;
    public override int life_num => vo?.life_num ?? 0;

    /// <summary>What it shows when it has nothing to do.</summary>
    public int defAction => vo?.defAction ?? 0;

    /// <summary>Seconds.</summary>
    public float collect_time => JsonUtil.getFloat(_row, "collect_time") / 1000;
    public string? descript => JsonUtil.getString(_row, "descript");
    public string? words => JsonUtil.getString(_row, "words");
    public int noAutoAttack => JsonUtil.getInt(_row, "noAutoAttack");
    public override string? material => JsonUtil.getString(_row, "material");
    public override string? deadSound => JsonUtil.getString(_row, "dead_sound");

    // The tables tell only what can't be thrown back or hurt.
    public override bool repelled => JsonUtil.getInt(_row, "repelled") == 0;
    public override bool hurt => JsonUtil.getInt(_row, "hurt") == 0;
}
