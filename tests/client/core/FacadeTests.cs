/*
 * Checks how AppFacade shares out notifications and what it forgets when Lifetime.Stay ends.
 * Remember, Ear and Owner are the smallest command, mediator and proxy that leave a trace a test
 * can count.
 */
using Xunit;

namespace Lanternway.Tests;

public sealed class FacadeTests : GameTest
{
    /// <summary>
    /// Static because the facade makes the commands from their type and can't be given a list for
    /// them. It outlives a test, so each one clears it first.
    /// </summary>
    static readonly List<(ICommand Command, object? Body)> Run = [];

    sealed class Remember : ICommand
    {
        public void Execute(Notification notification) => Run.Add((this, notification.Body));
    }

    sealed class Ear(Action heard) : IMediator
    {
        public IReadOnlyCollection<string> Interests { get; } = [NotiConst.MONEY_CHANGE];
        public void Handle(Notification notification) => heard();
    }

    sealed class Owner : IProxy
    {
        public string ProxyName => "Owner";
        /// <summary>
        /// The listener shows in MsgUtil.total that registering the proxy has called this.
        /// </summary>
        public void OnRegister() => MsgUtil.addEventListener("event", static _ => { });
    }

    [Fact]
    public void Each_notification_has_a_command_of_its_own_and_mediators_hear_those_without()
    {
        Run.Clear();
        var heard = 0;
        var facade = AppFacade.getInstance();
        facade.registerMultiCommand(typeof(Remember), "one", "other");
        facade.RegisterMediator(new Ear(() => heard++));
        facade.SendNotification("one", 1);
        facade.SendNotification("other", 2);
        facade.SendNotification(NotiConst.MONEY_CHANGE);
        Assert.Equal([1, 2], Run.Select(static run => run.Body));
        // Two names registered with one type still get a command object each.
        Assert.NotSame(Run[0].Command, Run[1].Command);
        Assert.Equal(1, heard);
    }

    [Fact]
    public void A_fresh_facade_has_no_proxies_and_none_of_the_old_commands()
    {
        Run.Clear();
        AppFacade.getInstance().registerMultiCommand(typeof(Remember), "one");
        AppFacade.getInstance().RegisterProxy(new Owner());
        Assert.Equal(1, MsgUtil.total);
        // Ends the lifetime of the facade; getInstance has to be asked again afterwards.
        Lifetime.Stay.End();
        AppFacade.getInstance().SendNotification("one");
        Assert.Null(AppFacade.getInstance().RetrieveProxy("Owner"));
        Assert.Empty(Run);
    }
}
