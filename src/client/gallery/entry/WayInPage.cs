/*
 * Walks through the login scene against the practice servers as a player would. Build sets those
 * servers up and shows the scene; Try then enters an account, picks a server from the list and
 * waits for the role panel, taking a picture at each stage. The steps depend on their order, since
 * each screen is opened by a click of the step before it.
 */
using System.Collections;
using Lanternway.Engine;

namespace Lanternway.Client.Gallery;

/// <summary>The whole way in, with the practice realm: account, server, a new role, and the same role again.</summary>
sealed class WayInPage : GalleryPage
{
    public override string Name => "Way in";
    public override string Group => "Entry";

    public override void Build()
    {
        PracticeServers.Use();
        LoginScene.Build();
    }

    /// <summary>
    /// The "!" checks nothing: a node that isn't there comes back as null, so the steps wait for a
    /// screen before they look into it.
    /// </summary>
    static Node Find(string name) => Scenes.Find(name)!;

    public override IEnumerator Try(Hand hand)
    {
        yield return hand.Until(() => Scenes.Find("login_btn") != null, "the account is asked for");
        yield return 0.5f;
        yield return hand.Picture("account");
        yield return hand.Click(Find("LoginID"));
        // Selects what the field already holds, so that the typing replaces it. Six hex digits of
        // a new GUID follow "hand", which makes a name from an earlier run unlikely.
        yield return hand.Press(Key.A, KeyModifiers.Control);
        yield return hand.Type("hand" + Guid.NewGuid().ToString("N")[..6]);
        yield return hand.Click(Find("login_btn"));
        yield return hand.Until(() => ServerProxy.Current!.Servers.Chosen != null, "a server is proposed");
        yield return 0.4f;
        yield return hand.Picture("server");
        yield return hand.Click(Find("switch"));
        yield return 0.4f;
        yield return hand.Picture("servers");
        yield return hand.Click(Find("zone1"));
        yield return 0.3f;
        yield return hand.Picture("zone");
        yield return hand.Click(Find("server1").Find("server_default") ?? Find("server1").Find("server_select")!);
        yield return hand.Click(Find("closeList"));
        yield return 0.3f;
        yield return hand.Click(Find("choice/start"));
        yield return hand.Until(() => Scenes.Find("rolePanel") != null, "the server lets the account in");
        yield return 1.5f;
        yield return hand.Picture("making");
        yield return 3f;
        yield return hand.Picture("made");
    }
}
