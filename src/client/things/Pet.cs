using System.Globalization;
using System.Numerics;
using Lanternway.Client.Fight;
using Lanternway.Client.World;
using Lanternway.Engine;

namespace Lanternway.Client.Things;

/// <summary>Runs after its master, strikes whom that fights, and strolls about when there is nothing to do.</summary>
public class Pet : Follower
{
    /// <summary>Its id is its master's, less this.</summary>
    const int BelowMaster = 2000;

    /// <summary>How near it comes to whom it fights.</summary>
    const float Reach = 7;

    /// <summary>Seconds for which it stays where it is: after it came, after each rest or stroll, and after a blow.</summary>
    const float FirstRest = 10, Rest = 6, RestOfFight = 5;

    /// <summary>Where it appears beside its master: three units away.</summary>
    static readonly Vector2 Beside = new(2.1213202f);

    /// <summary>Units that it stays beside others. Players look from the south, so that it needs more of them behind or before.</summary>
    const float Room = 1.1f;
    static readonly Vector2 Depth = new(1, 0.6f);

    Vector2? _stroll;
    double _restsUntil = Clock.Game + FirstRest;
    ThingPlayer? _struck;

    public Pet() => (rang1, rang2) = (4, 9);

    /// <summary>Whether the own role is in a fight.</summary>
    public static Func<bool> IsRoleFighting { get; set; } = static () => false;

    /// <summary>Asks the server for a blow of the own role's pet.</summary>
    public static Action<AttackVO> Strikes { get; set; } = static _ => { };

    bool IsOfRole => data is PetData record && record.master_id == PlayerData.getInstance().data?.roleId;

    // ---- record and body

    /// <summary>Becomes the pet that a player's look names.</summary>
    public void setData(UsData owner)
    {
        var kind = owner.style?.pet ?? 0;
        data = new PetData(RoleDefine.TYPE_PET, 1, 0, 0, 0)
        {
            roleId = owner.roleId - BelowMaster, master_id = owner.roleId, beast_id = kind, cid = kind.ToString(CultureInfo.InvariantCulture),
            category = AnCategory.MOUNTS, kind = AnKind.PET, nickname = "", style = owner.style,
            spd = owner.spd, hp = 1, maxHp = 1, px = owner.px, py = owner.py, dir = Random.Shared.Next(360),
        };
        InitStylePos();
    }

    protected override void initData(ThingData record)
    {
        base.initData(record);
        if (record is PetData pet) (norSpeed, accSpeed) = (pet.spd, pet.spd * 1.5f);
    }

    public override void initTitle() { }

    public override void InitStylePos()
    {
        _stroll = null;
        if (Master is { } master) setPosPoint(master.currentPoint.X + Beside.X, master.currentPoint.Y + Beside.Y, 0);
        callLua("InitStylePos");
    }

    public override void HideStyle() => callLua("HideStyle");

    // ---- whom it follows

    /// <summary>Whom it fights: the own role's pet whoever that has chosen, others whom they have just struck.</summary>
    AnimalPlayer? Foe
    {
        get
        {
            var foe = !IsOfRole ? Clock.Game < _restsUntil ? _struck : null
                : IsRoleFighting() ? ThingUtil.instance.getThingById(PlayerData.getInstance().selectedId) : null;
            return foe is AnimalPlayer { IsAlive: true, anData.canBeAttacked: true } creature ? creature : null;
        }
    }

    public bool isfight() => Foe != null;

    /// <summary>Its master has walked off, and it goes along.</summary>
    internal void LetGo() => _struck = null;

    public ThingPlayer? getFollowTarget() => Foe ?? Master;

    /// <summary>How far away whom it follows may be. Once it runs it comes nearer than that.</summary>
    public float getRunDis(ThingPlayer? target) => target != null && target == Foe ? Reach : state == MOVE ? rang1 / 2 : rang1;

    private protected override int MovingAction => AnConst.WALK;

    public override void frameScript()
    {
        base.frameScript();
        if (state == MOVE) hideEffect();
        if (!ac.getCanDoAction(AnConst.CAN_MOVE)) return;
        var foe = Foe;
        if ((foe ?? Master) is not { } target) return;
        var distance = Vector2.Distance(currentPoint, target.currentPoint);
        if (distance > getRunDis(target))
        {
            _stroll = null;
            moveToPoint(distance, target.currentPoint);
        }
        else if (_stroll == null && (WayAside(Master) ?? WayAside(foe)) is { } aside) moveToPoint(Room, aside);
        else if (foe != null)
        {
            _stroll = null;
            Stop();
            attack();
        }
        else if (Clock.Game > _restsUntil && target.curAction == AnConst.STAND) Idle(target);
        else Stop();
    }

    /// <summary>To the left or right of somebody who stands where it does; null when they are clear of each other.</summary>
    Vector2? WayAside(ThingPlayer? other)
    {
        if (other == null || other.curAction == AnConst.WALK) return null;
        var way = currentPoint - other.currentPoint;
        if ((way * Depth).Length() >= Room) return null;
        var aside = currentPoint + new Vector2(way.X < 0 ? -Room : Room, 0);
        return MapUtil.canWalk(aside.X, aside.Y) ? aside : null;
    }

    void Stop()
    {
        state = STAND;
        if (curAction == AnConst.WALK) forceUpdate(AnConst.STAND, true);
    }

    // ---- strolls

    void Idle(ThingPlayer master)
    {
        if (_stroll != null)
        {
            RunCirclePos(master);
            return;
        }
        Stop();
        _restsUntil = Clock.Game + Rest;
        GetRandMove(master);
    }

    /// <summary>Chooses where to stroll, unless it has done so.</summary>
    public void GetRandMove(ThingPlayer master)
    {
        if (_stroll != null) return;
        var (sin, cos) = MathF.SinCos(Random.Shared.NextSingle() * MathF.Tau);
        var next = master.currentPoint + rang1 * new Vector2(cos, sin);
        if (MapUtil.canWalk(next.X, next.Y)) _stroll = next;
    }

    /// <summary>One step of its stroll.</summary>
    public void RunCirclePos(ThingPlayer master)
    {
        if (_stroll is not { } place) return;
        var way = place - currentPoint;
        var step = getSpeed(1) * (float)Clock.Step;
        if (way.Length() > step)
        {
            direction = MapConfig.getDirectionByPoint(currentPoint, place);
            place = currentPoint + Vector2.Normalize(way) * step;
            if (curAction != AnConst.WALK) forceUpdate(AnConst.WALK);
        }
        else
        {
            _stroll = null;
            _restsUntil = Clock.Game + Rest;
            Stop();
        }
        setPosPoint(place.X, place.Y, 0);
    }

    // ---- fights

    /// <summary>The last of its skills that is ready; null for none.</summary>
    public static SkillVO? getSkill() => SkillDataCenter.instance.petSkill.FindLast(static skill => skill.canUse);

    /// <summary>Asks for a blow at whom it fights. It is seen when the server tells of it.</summary>
    public void attack()
    {
        if (!IsOfRole || Foe is not { } foe || getSkill() is not { } skill) return;
        skill.updateUseTime(Clock.Real);
        Strikes(new()
        {
            attacker_type = AttackVO.BY_PET, skillData = skill, target = foe.data!.roleId, targetType = foe.data.monster_type,
            targetPoint = foe.currentPoint, angle = (int)foe.direction,
        });
    }

    public override void attack(AttackVO blow, bool force)
    {
        base.attack(blow, false);
        OnAttack(); // the server tells of it when it lands
        state = FIGHT;
        _restsUntil = Clock.Game + RestOfFight;
        _struck = ThingUtil.instance.getThingById(blow.target);
        ShowFire();
    }

    // ---- the light of its weapon

    /// <summary>Parts of the effect that burn.</summary>
    static readonly int[] Flames = [0, 2];

    /// <summary>Begins anew with each blow.</summary>
    void ShowFire()
    {
        if (weapon.OrNone()?.content is not { Children.Count: > 2 } effect) return;
        foreach (var flame in Flames)
        {
            effect.Children[flame].Active = false;
            effect.Children[flame].Active = true;
        }
    }

    public void hideEffect()
    {
        if (weapon.OrNone()?.content is not { } effect) return;
        foreach (var part in effect.Children) part.Active = false;
    }
}
