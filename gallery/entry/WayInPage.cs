/*
 * Plays the way from the account to the world against a realm that answers. The steps in Try build
 * on each other: a fresh account, a refused and then an open server, a look at role making, the
 * way back, and a second entry that makes the role. Each helper leaves the panel open that the
 * next one starts from, so their order can't be changed.
 */
using System.Collections;
using Lanternway.Engine;

namespace Lanternway.Client.Gallery;

/// <summary>The whole way in, with the practice realm: account, servers with their refusals, and the making of a role.</summary>
sealed class WayInPage : EntryPage
{
    public override string Name => "Way in";
    public override bool PlaysItself => false;

    /// <summary>
    /// The mark only quiets the compiler; a missing node comes back as null. Use it for nodes that
    /// must be there, and Scenes.Find where absence is a possible answer.
    /// </summary>
    static Node Find(string name) => Scenes.Find(name)!;

    public override IEnumerator Try(Hand hand)
    {
        yield return hand.Until(() => Scenes.Find("login_btn") != null, "the account is asked for");
        yield return GiveAccount(hand);
        yield return LookAtServers(hand);
        yield return hand.Click(Find("choice/start"));
        yield return hand.Until(() => Scenes.Find("createGo") != null, "the server lets the account in");
        yield return MakeRole(hand);
        yield return GoBack(hand);
        yield return hand.Click(Find("choice/start"));
        // GoBack has taken the role panel away, so the field may be missing for a while; the
        // pattern counts a missing field as not yet ready.
        yield return hand.Until(() => Scenes.Find("txtInput")?.Get<InputField>() is { Value.Length: > 0 }, "the account is let in again");
        yield return 1f;
        // The first press on this button in the run: MakeRole only tries the kinds and names and
        // leaves before a role is made.
        yield return hand.Click(Find("common/start"));
        yield return hand.Until(static () => GlobalVar.player != null && !GlobalVar.isMapLoading, "the new role comes into the world", 60);
    }

    static IEnumerator GiveAccount(Hand hand)
    {
        yield return hand.Click(Find("LoginID"));
        // Empties the field of whatever name it may hold, since the next click has to meet an
        // empty one.
        yield return hand.Press(Key.A, KeyModifiers.Control);
        yield return hand.Press(Key.Backspace);
        yield return hand.Click(Find("login_btn"));
        yield return hand.Picture("no-account");
        hand.Check(Scenes.Find("serverListpanel2") == null, "an empty name leads nowhere");
        yield return hand.Click(Find("LoginID"));
        // Six random hex digits make a new name for each run, so that the account has no role yet
        // and the way leads to createGo.
        yield return hand.Type("hand" + Guid.NewGuid().ToString("N")[..6]);
        yield return hand.Press(Key.Tab);
        yield return hand.Type("secret");
        hand.Check(Find("LoginPwd").Get<InputField>()!.Value == "secret", "the tabulator leads to the password");
        yield return hand.Picture("account");
        yield return hand.Click(Find("login_btn"));
        yield return hand.Until(() => ServerProxy.Current!.Servers.Chosen != null, "a server is proposed");
        yield return 0.4f;
        yield return hand.Picture("server");
    }

    static IEnumerator LookAtServers(Hand hand)
    {
        yield return hand.Click(Find("switch"));
        yield return 0.4f;
        yield return OpenZone(hand, "zone2", "server4");
        yield return hand.Picture("closed-zone");
        yield return Pick(hand, "server4");
        yield return hand.Click(Find("choice/start"));
        // There is no wait after the click, so the refusal has to be open as soon as the click is
        // done.
        hand.Check(Tell.Dialog.IsOpen, "a server under maintenance says so");
        yield return 0.3f;
        yield return hand.Picture("maintenance");
        Tell.Dialog.Close();
        yield return hand.Click(Find("switch"));
        yield return 0.4f;
        yield return OpenZone(hand, "zone1", "server1");
        yield return hand.Picture("zone");
        yield return Pick(hand, "server1");
    }

    /// <summary>The list may still be on its way when the first click comes, as for a hasty player.</summary>
    static IEnumerator OpenZone(Hand hand, string zone, string server)
    {
        // Clicks once in any case, then again only while the server is missing, three times at
        // most. If the list is there after the first click, i = 1 ends the loop; if it never
        // comes, the check below fails.
        for (var i = 0; i < 3 && (i == 0 || Scenes.Find(server) == null); i++)
        {
            yield return hand.Click(Find(zone));
            yield return 0.3f;
        }
        hand.Check(Scenes.Find(server) != null, $"{zone} lists {server}");
    }

    static IEnumerator Pick(Hand hand, string server)
    {
        yield return hand.Click(Find(server)[0]);
        yield return hand.Click(Find("closeList"));
        yield return 0.3f;
    }

    static IEnumerator MakeRole(Hand hand)
    {
        var panel = ServerProxy.Current!.Roles;
        yield return hand.Until(() => Find("txtInput").Get<InputField>()!.Value.Length > 0, "the server proposes a name");
        yield return 0.8f;
        yield return hand.Picture("entrance");
        // Whichever kind the panel begins with, the press must change it: gender 1 leads to
        // career_2, anything else to career_1.
        var other = panel.gender == 1 ? 2 : 1;
        yield return hand.Click(Find($"career_{other}"));
        hand.Check(panel.gender == other, "a press shows the other kind");
        var name = Find("txtInput").Get<InputField>()!.Value;
        yield return hand.Click(Find("dice"));
        // Waits instead of checking at once, since the new name may take a while to come.
        yield return hand.Until(() => Find("txtInput").Get<InputField>()!.Value != name, "the die gives another name");
        yield return 5f;
        yield return hand.Picture("new-role");
    }

    static IEnumerator GoBack(Hand hand)
    {
        yield return hand.Click(Find("common/back_btn"));
        yield return 0.6f;
        hand.Check(Scenes.Find("rolePanel") == null && Scenes.Find("choice") != null, "back leads to the servers");
        yield return hand.Picture("back");
    }
}
