/*
 * Follows gathering and loot from the ground to the request for it. The first test breaks off the
 * gathering of a plant and repeats it; the second sends drops with different owners and records
 * through Ear which ids the role asks for. Both let the client run in steps, since walking,
 * gathering and picking up take time.
 */
using System.Numerics;
using Lanternway.Client.Gallery;
using Lanternway.Proto;
using Xunit;

namespace Lanternway.Tests;

/// <summary>What monsters leave, and what grows: from the ground into the bag.</summary>
public sealed class LootTests
{
    const int Town = 10001, Reedling = 20011, Copper = 105001, Reedheart = 1103001;

    /// <summary>
    /// Searched anew at each use, so it turns null as soon as the plant has left the map.
    /// </summary>
    static AnimalPlayer? Plant => ThingUtil.instance.getAllThings().Values.OfType<AnimalPlayer>()
        .FirstOrDefault(static thing => thing.data is MonsterData { cid: "30002" });

    /// <summary>What the realm has put into the bag since.</summary>
    static List<int> Awards()
    {
        List<int> items = [];
        Messages.Hear<Proto81400101>(news => items.AddRange(news.adds.Select(static award => award.entry_id)));
        return items;
    }

    [Fact]
    public void Who_is_called_away_from_a_plant_gathers_it_the_next_time()
    {
        using var play = new Play();
        Play.Command("go", Town, 62, 29);
        play.Until(static () => Plant is { loadState: Thing.Loaded });
        void Gather()
        {
            Play.Role.moveTo(Plant!, ArriveActionVo.getActionVO(Plant!));
            play.Until(static () => SchedulePanel.instance != null);
        }
        Gather();
        Assert.Equal(AnConst.COLLECT, Play.Role.curAction);
        play.Step(20);
        // The stick pulls the role away in the middle of gathering. It has to go back to zero
        // afterwards, or the role would keep walking.
        Joystick.position = new(1, 0);
        play.Step(10);
        Joystick.position = Vector2.Zero;
        play.Step();
        Assert.Null(SchedulePanel.instance);
        Assert.Equal(AnConst.STAND, Play.Role.curAction);

        Gather();
        play.Until(static () => Plant == null);
        play.Step(10);
        Assert.Null(SchedulePanel.instance);
        // The experience for one plant: the attempt that was broken off must not have paid
        // anything.
        Assert.Equal(20, PlayerData.getInstance().data!.exp);
        Assert.Empty(play.Faults);
    }

    /// <summary>Hears what the role asks for.</summary>
    sealed class Ear : IMediator
    {
        public List<object?> Asked { get; } = [];
        /// <summary>
        /// Only this notification is delivered, so Asked holds nothing but the ids of wanted drops,
        /// in the order of asking.
        /// </summary>
        public IReadOnlyCollection<string> Interests { get; } = [NotiConst.PICK_UP_DROP];
        public void Handle(Notification notification) => Asked.Add(notification.Body);
    }

    [Fact]
    public void Loot_is_asked_for_by_whom_it_belongs_to()
    {
        // Ids don't fit into 32 bits.
        const long own = 5_000_000_001, free = own + 1, others = own + 2, left = own + 3;
        using var play = new Play();
        var ear = new Ear();
        AppFacade.getInstance().RegisterMediator(ear);
        var role = Play.Role;
        var far = role.currentPoint + new Vector2(3, 0);
        MapDrop Drop(long id, long owner) => new() { drop_id = id, item_id = Reedheart, owner_id = owner, pixel_x = far.X, pixel_y = far.Y, mon_x = far.X + 1,
            mon_y = far.Y };
        // Owner 0 belongs to nobody and 77 to somebody else. The own drop is asked for unbidden,
        // the free one only waits in dropItemIDList, and the two of 77 are left alone.
        LoneConnection.Receive(new Proto80400112 { drop_list = [Drop(own, role.data!.roleId), Drop(free, 0), Drop(others, 77), Drop(left, 77)] });
        play.Step(150);
        Assert.Equal([own], ear.Asked);
        Assert.Equal([free], ThingUtil.instance.dropItemIDList);

        // The same id comes again without an owner, which makes it free; the drop in "others"
        // still belongs to 77 and must not be asked for.
        LoneConnection.Receive(new Proto80400112 { drop_list = [Drop(left, 0)] });
        role.moveTo(far, new PickupArriveAction());
        play.Step(60);
        // Sorted, because it does not matter in which order the free ones are picked up.
        Assert.Equal([own, free, left], ear.Asked.Order());
        LoneConnection.Receive(new Proto80400104 { mover_list = [own, free, others, left] });
        Assert.Empty(ThingUtil.instance.dropItemIDList);
        Assert.Empty(play.Faults);
    }
}
