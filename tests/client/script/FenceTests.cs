using System.Reflection;
using Lanternway.Engine;
using Lanternway.Proto;
using Xunit;
using PropertyInfo = System.Reflection.PropertyInfo;

namespace Lanternway.Tests.Script;

/// <summary>Follows the compiled code of everything that scripts can reach, down to where the program ends and the player's machine begins.</summary>
public sealed class FenceTests
{
    /// <summary>Where scripts may cause something to be done, since it is done in one way only. Nobody looks behind these, so they are
    /// to stay narrow.</summary>
    static readonly HashSet<string> Doors =
    [
        // the scripts' library, and what the game reads of itself
        "Lua", "GameLists.At", "NodeCopier.MembersOf", "AppFacade..cctor",
        // presses and moments of a movement, which have names of their own
        "NewBieBehaviour.clickHandler", "ScreenLongPress", "UICamera.set_Selected", "UICamera.PressAgain", "Animator.Tell", "ChildCentering.Send",
        // the window and its sound; the microphone listens while the player holds something
        "Display.get_IsFullScreen", "Display.set_IsFullScreen", "Input.WantText", "Mixer.Open", "Microphone.Start", "Microphone.Stop",
        // a page in the browser; a picture that the player chooses, and no other
        "App.OpenUrl", "FileDialog.Open", "SettingWindow.OnOpenAblum",
        // what came with the program, and the records that it keeps
        "Packaged.Find", "Packaged.Bytes", "StoredSettings.get_Values", "StoredSettings.Flush", "AutoUpdateUtil.forgetAllFiles",
        "UpdateResourceBackground.Finish", "LoadContent.Store", "AutoUpdateUtil.saveAllFilesToLocale", "SDKInterface.RemoveServerLog", "LuaUtil.WriteHoldings",
        // the network, where it isn't the player's own
        "WebRequest.Fetch", "Connection", "ServerProxy.FindAddress",
    ];

    [Fact]
    public void Scripts_get_to_the_machine_by_the_watched_doors_only()
    {
        var walk = new CodeWalk(Doors);
        var faults = walk.Follow(Exposed()).Concat(walk.Unmet.Select(static door => $"nobody comes to {door}")).ToList();
        Assert.True(faults.Count == 0, string.Join('\n', faults));
    }

    [Theory]
    [InlineData(typeof(Display), nameof(Display.Capture), "Display.Capture > File.Create")]
    [InlineData(typeof(Input), "get_Clipboard", "Input.get_Clipboard > SDL3.SDL_GetClipboardText")]
    [InlineData(typeof(App), nameof(App.OpenFile), "App.OpenFile > App.Open > SDL3.SDL_OpenURL")]
    [InlineData(typeof(Node), nameof(Node.Broadcast), "Node.Broadcast > Node.Send > NodeMessages.Deliver > MethodBase.Invoke")]
    public void What_is_kept_from_scripts_would_be_noticed(Type type, string method, string way) =>
        Assert.Contains(way, new CodeWalk(Doors).Follow([type.GetMethod(method)!]));

    /// <summary>What the binder really gives to scripts. A record could be any that the game has.</summary>
    static IEnumerable<MethodBase> Exposed()
    {
        var records = new[] { typeof(LuaBinder), typeof(ProtoMessage) }.SelectMany(static one => one.Assembly.GetTypes())
            .Where(static type => Fence.IsRecord(type) && LuaBinder.Seen(type) == type);
        foreach (var type in LuaBinder.Names.Select(LuaBinder.Find).OfType<Type>().Concat(records))
        {
            if (LuaBinder.IsExported(type) || Fitting.IsWritable(type))
                foreach (var constructor in type.GetConstructors().Where(Fence.LetsThrough)) yield return constructor;
            var members = ClassMembers.Of(type);
            foreach (var (name, isStatic) in members.Names())
                foreach (var member in members.Behind(name, isStatic))
                {
                    if (member is MethodInfo method) yield return method;
                    if (member is not PropertyInfo property) continue;
                    if (property.GetMethod is { IsPublic: true } get) yield return get;
                    if (property.SetMethod is { IsPublic: true } set && Fence.LetsSet(property)) yield return set;
                }
        }
    }
}
