/*
 * Drives the whole program through a Hand, from the first scene to the first lantern, by waiting
 * for a sign on the screen or in the game's state and then clicking. Play runs the stages in
 * order: boot and update, account, role, flight, tasks. From the flight on, frames have a fixed
 * step and Hurry sets the pace. FollowTasks is the long part: it reads the task line, clicks it,
 * lets Arrive wait out the walk, and then talks, picks up or fights according to the line's words.
 */
using System.Collections;
using System.Numerics;
using Lanternway.Engine;

namespace Lanternway.Client.Gallery;

/// <summary>Plays the road from the start of the program into the world, as a newcomer would, and takes a picture at each
/// stop.</summary>
sealed class Tour(Hand hand)
{
    public IEnumerator Play()
    {
        yield return hand.Until(static () => Scenes.Active.Name == BootScenes.Boot, "the program begins");
        yield return 1f;
        yield return hand.Picture("logo");
        yield return hand.Until(static () => Scenes.Active.Name == BootScenes.Update, "the update begins", 20);
        yield return 0.6f;
        yield return hand.Picture("update");
        yield return hand.Until(static () => Scenes.Find("login_btn") != null, "the account is asked for", 120);
        yield return GiveAccount();
        yield return MakeRole();
        // Set only now, so the login before it runs at its ordinary pace. Hurry then adjusts Haste
        // as frames pass: 30 while the loader is idle, 3 while it is busy.
        App.FixedFrame = Clock.Step;
        App.IsUnseen = true;
        App.FramePassed += Hurry;
        yield return Fly();
        // Tasks wait for this, because the download may still be going on when the flight ends.
        yield return hand.Until(static () => AutoUpdateUtil.isUpdatingBgOver, "what the update left for later arrives during play", 30);
        yield return FollowTasks();
    }

    /// <summary>Files come at the machine's pace: while one is on its way, the game must not run ahead.</summary>
    static void Hurry() => App.Haste = LoadManager.getInstance().isIdle ? 30 : 3;

    /// <summary>
    /// For things that must be there: a missing one stops the tour with its path in the message.
    /// Things that may be absent are looked up with Scenes.Find instead.
    /// </summary>
    static Node Find(string path) => Scenes.Find(path) ?? throw new InvalidOperationException($"there is no {path} to press");

    IEnumerator GiveAccount()
    {
        yield return 1f;
        yield return hand.Click(Find("LoginID"));
        // Selects what the field already holds, so that the typing replaces it and isn't added to
        // it.
        yield return hand.Press(Key.A, KeyModifiers.Control);
        yield return hand.Type("newcomer");
        yield return hand.Picture("account");
        yield return hand.Click(Find("login_btn"));
        yield return hand.Until(static () => ServerProxy.Current is { } proxy && proxy.Servers.Chosen != null, "a server is proposed");
        yield return 0.5f;
        yield return hand.Picture("server");
        yield return hand.Click(Find("choice/start"));
    }

    IEnumerator MakeRole()
    {
        // The tour types no name of its own; it waits until the field exists and has been filled.
        yield return hand.Until(static () => Scenes.Find("txtInput")?.Get<InputField>() is { Value.Length: > 0 }, "a name is proposed");
        yield return 4f;
        yield return hand.Picture("role");
        yield return hand.Click(Find("common/start"));
        yield return hand.Until(static () => Scenes.Active.Name != LoginScene.Name, "the role is let in", 20);
        yield return 0.5f;
        yield return hand.Picture("loading");
        // Leaving the login scene isn't enough: the player may exist while the map is still
        // loading, so both are asked for.
        yield return hand.Until(static () => GlobalVar.player != null && !GlobalVar.isMapLoading, "the town appears", 60);
    }

    /// <summary>A new role arrives through the air, and the player only watches.</summary>
    IEnumerator Fly()
    {
        hand.Check(NewerAnimal.newerAnimal, "a new role comes by air");
        // The names only label the pictures; what each one shows depends on the pauses of 2.8, so
        // a change in the flight's speed shifts the views.
        foreach (var stop in new[] { "hills", "gate", "river", "bridge" })
        {
            yield return 2.8f;
            yield return hand.Picture("flight-" + stop);
        }
        yield return hand.Until(static () => RolePlayer.Own!.curMapJumpState == 1, "the role leaps down to the pier", 30);
        yield return hand.Picture("landing");
        yield return hand.Until(static () => !NewerAnimal.newerAnimal, "the interface comes back", 30);
    }

    // A slow machine plays slowly: these are seconds of patience, not of the game.
    const float Patience = 240, Round = 60;

    /// <summary>
    /// How many rounds FollowTasks may spend on one wording of the task line before it gives up.
    /// </summary>
    const int MostLooks = 20;

    static bool IsTalking => ModuleConfig.instance.isShowing("NPC_TALK");

    /// <summary>The line that says what to do next.</summary>
    static string? Goal => Scenes.Find("taskLine")?.GetBelow<Label>().FirstOrDefault()?.Text;

    /// <summary>
    /// Reads the line as it is now, not as it was when the round began; without a line the answer
    /// is false.
    /// </summary>
    static bool HasTo(string what) => Goal?.Contains(what, StringComparison.Ordinal) ?? false;

    /// <summary>Does what the line says, until the first lantern burns.</summary>
    IEnumerator FollowTasks()
    {
        var (last, looks) = ("", 0);
        // Ends when the line vanishes or asks for the notice, 告示.
        while (Goal is { } goal && !HasTo("告示"))
        {
            // Any change in the text counts as progress and starts the count again.
            if (goal != last)
            {
                Log.Info($"the tour: {goal}");
                (last, looks) = (goal, 0);
            }
            // Looks 0 to 19 pass. The twenty-first finds 20, fails the check and raises the count
            // to 21, and the next line then leaves without the lantern picture.
            hand.Check(looks++ < MostLooks, $"the newcomer gets on with: {goal}");
            if (looks > MostLooks) yield break;
            // What may lie over the task line is dealt with first: a fallen role, then the guide,
            // then an open window with a cross. Only then is the line clicked.
            if (HasFallen) yield return Rise();
            if (NewBieWindow.isShow) yield return HeedGuide();
            if (Scenes.Find("cross") is { } cross) yield return hand.Click(cross);
            yield return hand.Click(Find("taskLine"));
            yield return Arrive();
            // The walk may have changed the line. Fighting is therefore tried only if the line is
            // still the one this round began with; otherwise the next round reads it anew.
            if (IsTalking) yield return Talk();
            else if (HasTo("拾起")) yield return PickUp();
            else if (Goal == goal && Deeds.Any(HasTo)) yield return Fight(goal);
        }
        // The first lantern burns, and the others rise after it.
        yield return 13.5f;
        yield return hand.Picture("lantern");
    }

    /// <summary>Walks until there is something else to do, and heeds the guide on the way.</summary>
    IEnumerator Arrive()
    {
        // Measured on the real clock, since game time is hurried.
        var (end, still) = (Clock.Real + Patience, 0);
        while (Clock.Real < end && !IsTalking && still < 8)
        {
            if (NewBieWindow.isShow)
            {
                yield return HeedGuide();
                // The guide may have a further step; go round again and heed that before touching
                // the line.
                if (NewBieWindow.isShow) continue;
                if (Scenes.Find("cross") is { } cross) yield return hand.Click(cross);
                yield return hand.Click(Find("taskLine")); // the guide has stopped the role
            }
            // Counts looks in a row at which the role neither walks nor leaps, no map loads and no
            // film plays. Anything else sets it back to 0, so a short halt doesn't pass for
            // arrival; eight in a row do.
            still = RolePlayer.Own is { isMove: false, curMapJumpState: 0 } && !GlobalVar.isMapLoading && Scenes.Find("juqing1") == null ? still + 1 : 0;
            if (Scenes.Find("juqing1") is { Active: true } && !_hasSeenFilm)
            {
                _hasSeenFilm = true;
                yield return 1.2f;
                yield return hand.Picture("film");
            }
            yield return 0.2f;
        }
    }

    /// <summary>
    /// Belongs to the whole tour and not to one walk, because Arrive runs many times and the film
    /// needs one picture.
    /// </summary>
    bool _hasSeenFilm;

    /// <summary>What can be done by fighting.</summary>
    static readonly string[] Deeds = ["打倒", "帶", "取", "升到"];

    /// <summary>Presses what the guide leaves light.</summary>
    IEnumerator HeedGuide()
    {
        yield return 0.5f;
        yield return hand.Picture("guide-" + NewBieUtil.curGuideFun);
        if (Scenes.Find("cubParent") is { } hole) yield return hand.Click(hole);
        yield return 0.5f;
    }

    /// <summary>Says yes to everything.</summary>
    IEnumerator Talk()
    {
        yield return 0.5f;
        yield return hand.Picture("talk");
        // Asked again after each answer: the talk is over when the window closes or offers nothing
        // more to press.
        while (IsTalking && Scenes.Find("answer") is { } answer)
        {
            yield return hand.Click(answer);
            yield return 1f;
        }
    }

    static bool HasFallen => ModuleConfig.instance.isShowing("RESURGENCE");

    IEnumerator Rise()
    {
        yield return hand.Picture("fallen");
        yield return 11f;
        yield return hand.Click(Find("normalBtn"));
        yield return hand.Until(static () => !HasFallen && !GlobalVar.isMapLoading, "the role rises again");
        yield return 0.5f;
    }

    IEnumerator PickUp()
    {
        // Only a thing that has finished loading will do, as it has to be visible to be clicked.
        // With none, the method returns and FollowTasks looks again, which counts against
        // MostLooks.
        var lantern = ThingUtil.instance.getAllThings().Values
            .FirstOrDefault(static thing => thing is { data.monster_type: AnKind.AI_COLLECT, loadState: Thing.Loaded });
        if (lantern == null) yield break;
        // The lantern stands in the world and not in the interface, so a point 0.3 above its foot
        // is projected onto the screen.
        yield return hand.Click(Camera.Main!.ToScreen(lantern.Stand + new Vector3(0, 0.3f, 0)).AsVector2());
        yield return 1.5f;
        yield return hand.Picture("collecting");
        yield return hand.Until(static () => !HasTo("拾起"), "the lantern is picked up", 10);
    }

    IEnumerator Fight(string goal)
    {
        // The same button turns the automatic fight on and off, so it is pressed only when the
        // state is the wrong one, here and at the end.
        if (!GlobalVar.hooking) yield return hand.Click(Find("auto"));
        yield return 3f;
        yield return hand.Picture("fight");
        // The role goes its round; the line leads back to where those live who count.
        for (var end = Clock.Real + Round; Clock.Real < end && Goal == goal && !HasFallen;)
        {
            if (NewBieWindow.isShow) yield return HeedGuide();
            yield return 0.5f;
        }
        // Left on, it would keep the role fighting while the next round sends it elsewhere.
        if (GlobalVar.hooking) yield return hand.Click(Find("auto"));
    }
}
