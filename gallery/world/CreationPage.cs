/*
 * Shows one of four entrances at a time, each a child of one bundle's actors with its own actor
 * and camera. Build creates the actors and lets Open load the stage in the background; once that
 * is done, Show puts the first entrance on. Show alone changes _shown, whether the on-screen
 * buttons or Try call it, and Try takes the page away from the buttons before it goes through the
 * entrances itself.
 */
using System.Collections;
using Lanternway.Engine;

namespace Lanternway.Client.Gallery;

/// <summary>The two entrances of role creation, each with its own moving camera, on their stage.</summary>
sealed class CreationPage : GalleryPage
{
    /// <summary>
    /// Name is a child of the actors' root; Actor and Camera are paths below that child and have to
    /// match the bundle's tree.
    /// </summary>
    static readonly (string Name, string Actor, string Camera)[] Entrances =
    [
        ("nan", "zs", "zs_cam/Group057/Camera005/Camera"), ("nv", "fs", "fs_cam/Camera005/Camera"),
        ("nan_stand", "zs_stand", "zs_cam_stand/Group057/Camera005/Camera"), ("nv_stand", "fs_stand", "fs_cam_stand/Camera005/Camera"),
    ];

    Node? _actors, _shown;

    public override string Name => "Role creation";
    public override string Group => "World";

    public override void Build()
    {
        _actors = Art.Bundle("/roles/cj_all.web")?.Get<Template>("cj_all")?.Instantiate();
        // If either bundle is missing, no buttons are made and no stage is loaded.
        if (_actors == null || Art.Bundle("/roles/chuangjue.web") == null) return;
        var buttons = new Node("buttons").Add<Buttons>();
        buttons.Page = this;
        buttons.Run(Open());
    }

    IEnumerator Open()
    {
        yield return Scenes.Load("chuangjue", onTop: true);
        if (Scenes.Get("chuangjue") is { } stage) Scenes.SetActive(stage);
        // Comes after the load, so a _shown that isn't null tells Try that loading is over.
        Show("nan");
    }

    void Show(string name)
    {
        // The old entrance goes off before the new one comes on, which keeps two cameras from
        // being active together. Choosing the current name again switches it off and on, and its
        // animation starts afresh; Try relies on that for the last entrance.
        if (_shown.Exists()) _shown!.Active = false;
        _shown = _actors!.Find(name);
        _shown!.Active = true;
    }

    public override IEnumerator Try(Hand hand)
    {
        hand.Check(_actors != null, "the actors are in their bundle");
        if (_actors == null) yield break;
        yield return hand.Until(() => _shown != null, "the stage opens", 10);
        // Without a page the buttons draw nothing, and so stay out of the pictures.
        Scenes.Find("buttons")!.Get<Buttons>()!.Page = null;
        foreach (var (name, actor, camera) in Entrances)
        {
            Show(name);
            hand.Check(_shown!.Find(camera)?.Get<Camera>() != null, $"{name} has its camera");
            hand.Check(_shown.Find(actor)?.Get<Animator>() != null, $"{name} has its actor");
            // The standing poses need only a moment; the others get time to move.
            yield return name.EndsWith("_stand", StringComparison.Ordinal) ? 0.3f : 2.2f;
            yield return hand.Picture("creation-" + name);
        }
        Show("nan");
        // One frame lets the animator enter its first state after being switched on.
        yield return null;
        hand.Check(_shown!.Find("zs")!.Get<Animator>()!.StateName == "show", "he makes his entrance again");
        yield return hand.Until(() => _shown!.Find("zs")!.Get<Animator>()!.StateName == "rest", "he comes to rest", 8);
    }

    sealed class Buttons : Component
    {
        public CreationPage? Page { get; set; }

        protected override void OnImmediate()
        {
            if (Page == null) return;
            Immediate.FontSize = 14;
            // The buttons stand 24 apart and are 21 high, at 8, 32, 56 and 80 from the top.
            for (var i = 0; i < Entrances.Length; i++)
                if (Immediate.Button(Display.Width - 120, 8 + i * 24, 112, 21, Entrances[i].Name)) Page.Show(Entrances[i].Name);
        }
    }
}
