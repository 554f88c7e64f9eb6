/*
 * Fixes the exact passes in which FrameTimer, TimerFrame and the shared timers of
 * FrameTimerManager call back. Time is driven by hand, through enterFrameHandler, onTimer with an
 * overridden clock, or frameHandle, so each count is exact. Many cases change the timer from
 * within a callback or between passes, where items wait to be taken in or dropped.
 */
using Lanternway.Engine;
using Xunit;

namespace Lanternway.Tests;

public sealed class TimerTests : GameTest
{
    readonly FrameTimer _timer = new();
    int _fired, _over;

    void Fire() => _fired++;
    void Over() => _over++;

    void Pass(int count)
    {
        for (var i = 0; i < count; i++) _timer.enterFrameHandler();
    }

    [Theory]
    [InlineData(1, 1, 1, 0, 0)]
    [InlineData(1, 1, 2, 1, 1)]
    [InlineData(1, 3, 10, 3, 1)]
    [InlineData(0, 0, 5, 5, 0)]
    [InlineData(3, -1, 10, 3, 0)]
    public void An_item_fires_after_its_delay_and_as_often_as_asked(int delay, int repeat, int passes, int fired, int over)
    {
        // A delay of 1 is not over in the first pass but in the second. The last of the asked
        // rounds also calls Over, in the same pass; a repeat of 0 or -1 goes on without end and
        // never calls it.
        _timer.add("item", delay, repeat, Fire, Over);
        Pass(passes);
        Assert.Equal((fired, over), (_fired, _over));
    }

    [Fact]
    public void The_same_callback_stands_once_and_takes_the_new_delay()
    {
        _timer.add("slow", 100, 1, Fire);
        // Items are told apart by their callback and not by their name, so "fast" takes the place
        // of "slow". Had both stayed, hasFunction would still find Fire.
        _timer.add("fast", 1, 1, Fire);
        Pass(5);
        Assert.Equal(1, _fired);
        Assert.False(_timer.hasFunction(Fire));
    }

    [Fact]
    public void Removed_and_added_again_before_the_next_pass_it_still_fires_once()
    {
        _timer.add("item", 1, 0, Fire);
        Pass(1);
        // The removal must take away the endless item without swallowing the new one: a survivor
        // would fire several times in the four passes, a swallowed one never.
        _timer.remove(Fire);
        _timer.add("item", 1, 1, Fire);
        Pass(4);
        Assert.Equal(1, _fired);
    }

    [Theory]
    [InlineData(1, 1)]
    [InlineData(2, 0)]
    public void Only_a_callback_that_removes_itself_in_its_last_round_comes_to_its_end(int repeat, int over)
    {
        void FireAndGo()
        {
            _fired++;
            // With one round asked, this is already the last, and Over is still called. With two,
            // a round is left, so the removal counts as breaking off.
            _timer.remove(FireAndGo);
        }
        _timer.add("item", 0, repeat, FireAndGo, Over);
        Pass(3);
        Assert.Equal((1, over), (_fired, _over));
    }

    [Fact]
    public void A_failing_callback_stops_neither_the_pass_nor_the_timer()
    {
        _timer.add("good", 0, 0, Fire);
        // The failing item stands beside the good one in both passes, and Fire is still called in
        // each.
        _timer.add("bad", 0, 0, static () => throw new InvalidOperationException());
        Pass(2);
        Assert.Equal(2, _fired);
    }

    [Fact]
    public void A_callback_may_drop_everything_and_add_something_new()
    {
        _timer.add("first", 0, 0, Fire);
        _timer.add("last", 0, 0, () =>
        {
            // Fire is never called, so the item added last is called before "first" and drops it
            // in time. The new item waits for the second pass, or Over would count two.
            _timer.dispose();
            _timer.add("new", 0, 0, Over);
        });
        Pass(2);
        Assert.Equal((0, 1), (_fired, _over));
    }

    [Fact]
    public async Task Other_threads_may_add_while_it_runs()
    {
        var count = 0;
        var adding = Task.WhenAll(Enumerable.Range(0, 4).Select(thread => Task.Run(() =>
        {
            for (var i = 0; i < 2000; i++)
            {
                // Capturing the key makes each callback a different one. Without it they would be
                // equal, and equal callbacks replace each other.
                var key = (thread, i);
                // The count needs no lock: the other threads only add, and callbacks run within
                // Pass on the test's side.
                _timer.add("hand-over", 0, 1, () => { _ = key; count++; });
            }
        }, TestContext.Current.CancellationToken)));
        while (!adding.IsCompleted) Pass(1);
        await adding;
        // Takes in what was added after the last pass of the loop; 4 * 2000 callbacks are due in
        // all.
        Pass(2);
        Assert.Equal(8000, count);
    }

    [Fact]
    public void Seconds_pass_a_little_late_and_a_delay_of_two_waits_for_the_third_pass_at_the_very_beginning()
    {
        Clock.RealOverride = 100;
        var timer = new TimerFrame();
        var fired = new List<string>();
        timer.add(1, 0, () => fired.Add("one"));
        timer.add(2, 1, () => fired.Add("two"));
        for (var second = 1; second <= 3; second++)
        {
            Clock.RealOverride += 1.02;
            timer.onTimer();
            // A second call within the same second must do nothing: six calls give only three
            // times "one".
            timer.onTimer();
        }
        Assert.Equal(["one", "one", "two", "one"], fired);
    }

    [Fact]
    public void A_timer_made_by_a_callback_is_ticked_in_the_same_tick()
    {
        // The second timer does not exist until the first is being ticked, so frameHandle has to
        // cope with its set of timers growing underneath it.
        FrameTimerManager.getInstance().add("maker", 0, 1, () => FrameTimerManager.getInstance("late").add("item", 0, 0, Fire));
        FrameTimerManager.frameHandle();
        Assert.Equal(1, _fired);
    }

    [Fact]
    public void The_shared_timer_survives_a_clearing_so_that_a_late_result_still_arrives()
    {
        var shared = FrameTimerManager.getInstance();
        FrameTimerManager.clear();
        // Added through the instance from before the clearing, as a late result would do it;
        // frameHandle still has to tick that one.
        shared.add("late", 0, 1, Fire);
        FrameTimerManager.frameHandle();
        Assert.Equal(1, _fired);
    }
}
