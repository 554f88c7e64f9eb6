/*
 * Puts the realm's figures on a small stage, together or singly, and checks that each has the
 * parts and movements the game needs. Everybody and Show both empty the stage with Clear, fill it
 * through Make and place the camera with Look. _stage is the parent of the figures and carries the
 * Buttons, while _shown is the single figure on view, or null when the group is there. Try goes
 * through the list of figures by itself and plays every state of those that have an animator.
 */
using System.Collections;
using Lanternway.Engine;

namespace Lanternway.Client.Gallery;

/// <summary>Everybody who lives in the realm, with all their movements, as the game's camera sees them or from close by.</summary>
sealed class ModelsPage : GalleryPage
{
    /// <summary>
    /// Name is the template within the bundle. The start of the bundle's path decides which checks
    /// Try makes, and Weapon may be left out.
    /// </summary>
    sealed record Figure(string Bundle, string Name, string? Weapon = null);

    /// <summary>
    /// A name can occur twice, such as robe in both role bundles. Everybody looks figures up by
    /// name alone and would get the first of them.
    /// </summary>
    static readonly Figure[] Figures =
    [
        new("/roles/u1.web", "99101", "weapon1"), new("/roles/u2.web", "98101", "weapon2"), new("/roles/u1.web", "99005"), new("/roles/u2.web", "98005"),
        .. new[] { "robe", "helmet", "robe_helmet" }
            .SelectMany(static name => new Figure[] { new("/roles/u1.web", name, "weapon1"), new("/roles/u2.web", name, "weapon2") }),
        .. new[] { "ferryman", "smith", "innkeeper", "herbalist", "envoy", "guard", "child", "reedling", "mudcrab", "mistfox", "lampguard", "reedheart",
            "riverlantern" }.Select(name => new Figure($"/monster/{name}.web", name)),
        .. new[] { "ox", "12199", "mothwing", "firefly", "teapot" }.Select(name => new Figure($"/mounts/{name}.web", name)),
    ];

    // What the game looks up on a player's body.
    static readonly string[] Hooks =
    [
        "root_renwu/mount_point001", "root/root_renwu", "root/root_zhixing/Bip001/Bip001 Pelvis/Bip001 Spine",
        "root/root_zhixing/Bip001/Bip001 Pelvis/Bip001 Spine/Bip001 Spine1/Bone028", Hand,
    ];
    /// <summary>
    /// Serves twice: Make hangs the weapon on this bone, and Hooks lists it as something each role
    /// must have.
    /// </summary>
    const string Hand = "root/root_zhixing/Bip001/Bip001 Pelvis/Bip001 Spine/Bip001 Spine1/Bip001 Neck/"
        + "Bip001 R Clavicle/Bip001 R UpperArm/Bip001 R Forearm/Bip001 R Hand/Bone026";

    Node? _stage, _shown;

    public override string Name => "Models";
    public override string Group => "World";

    public override void Build()
    {
        Scenes.Active.Environment = new Environment3D { FogStart = 14, FogEnd = 40 };
        Sketch.Courtyard();
        new Node("rig").Add<Camera>();
        _stage = new Node("stage");
        // The buttons sit on the stage itself, not on a child, so they outlast Clear.
        _stage.Add<Buttons>().Page = this;
        Everybody();
    }

    /// <summary>
    /// Sets the camera on a circle around a point at the given height and tilts it by the same
    /// pitch, so it looks at that point. With 9.6, 0.9 and 24 degrees it stands about 4.8 high and
    /// 8.8 back.
    /// </summary>
    void Look(float distance, float height, float pitch = 35)
    {
        var (sin, cos) = MathF.SinCos(pitch * MathF.PI / 180);
        var rig = Scenes.Find("rig")!;
        (rig.LocalPosition, rig.LocalEuler) = (new(0, height + distance * sin, -distance * cos), new(pitch, 0, 0));
    }

    void Clear()
    {
        // Works on a copy, because destroying a child can change the list being gone through.
        foreach (var child in _stage!.Children.ToArray()) child.Destroy();
        _shown = null;
    }

    /// <summary>All at once, in three rows.</summary>
    void Everybody()
    {
        Clear();
        Look(9.6f, 0.9f, 24);
        (string Name, float X, float Z, float Turn)[] places =
        [
            ("99101", -0.9f, -2.6f, 170), ("98101", 0.9f, -2.6f, 190), ("child", -2.6f, -2, 160), ("reedling", 2.6f, -2.2f, 200),
            ("herbalist", -4.1f, -0.6f, 155), ("envoy", -2.2f, 0.2f, 165), ("guard", 2.3f, 0.1f, 195),
            ("mudcrab", 4.3f, -1, 215), ("smith", -4.4f, 2, 150), ("innkeeper", -1.9f, 2.4f, 170), ("lampguard", 0.6f, 3.2f, 184),
            ("ferryman", 3.4f, 2.2f, 200), ("mistfox", 5.4f, 1.4f, 220), ("riverlantern", 0, -0.5f, 0),
        ];
        // First throws for a name that Figures lacks, whereas a figure that cannot be made is left
        // out and its place stays empty.
        foreach (var (name, x, z, turn) in places)
            if (Make(Figures.First(figure => figure.Name == name)) is { } body) (body.LocalPosition, body.LocalEuler) = (new(x, 0, z), new(0, turn, 0));
    }

    /// <summary>
    /// Gives null if the bundle or the template is missing. A weapon is added only where the figure
    /// names one and has the hand bone, and its absence does not stop the figure from appearing.
    /// </summary>
    Node? Make(Figure figure)
    {
        var body = Art.Bundle(figure.Bundle)?.Get<Template>(figure.Name)?.Instantiate(_stage);
        if (body != null && figure.Weapon != null && body.Find(Hand) is { } hand)
            Art.Bundle($"/mounts/{figure.Weapon}.web")?.Get<Template>(figure.Weapon)?.Instantiate(hand);
        return body;
    }

    void Show(Figure figure)
    {
        Clear();
        _shown = Make(figure);
        if (_shown == null) return;
        _shown.LocalEuler = new(0, 165, 0);
        // The lampguard is looked at from 6 units instead of 3.1 and from a higher point, so that
        // it fits the picture.
        Look(figure.Name == "lampguard" ? 6 : 3.1f, figure.Name == "lampguard" ? 1.6f : 0.85f, 18);
    }

    public override IEnumerator Try(Hand hand)
    {
        _stage!.Get<Buttons>()!.Page = null; // the pictures are for looking at the people
        // Everybody sets out 14 figures, so at least 13 of them must have been made.
        hand.Check(_stage.Children.Count > 12, "everybody is there");
        yield return hand.Picture("everybody");
        foreach (var figure in Figures)
        {
            Show(figure);
            hand.Check(_shown != null, figure.Name + " is in its bundle");
            // A figure without an animator is checked for its presence alone.
            if (_shown is not { } body || body.Get<Animator>() is not { } animator) continue;
            // The first hook is asked of each animated figure. The full list further down is for
            // roles.
            hand.Check(body.Find(Hooks[0]) != null, figure.Name + " has a place for its titles, or for its rider");
            // Mounts are left out here, so they need no HC node.
            if (!figure.Bundle.StartsWith("/mounts/", StringComparison.Ordinal))
                hand.Check(body.FindDeep("HC") != null, figure.Name + " has a place for its name");
            if (figure.Bundle.StartsWith("/roles/", StringComparison.Ordinal))
                foreach (var hook in Hooks) hand.Check(body.Find(hook) != null, $"{figure.Name} has {hook}");
            foreach (var state in animator.States)
            {
                animator.Play(state.Name, 0.36f);
                yield return 0.12f;
                // The state must have a clip and still be the current one 0.12 seconds later, so a
                // state that gives way sooner fails.
                hand.Check(state.Clip != null && animator.StateName == state.Name, $"{figure.Name} plays {state.Name}");
                // Three states get a picture, which keeps the number small, while the check above
                // covers all of them.
                if (state.Name is "stand" or "attack0" or "run") yield return hand.Picture($"model-{figure.Name}-{state.Name}");
            }
        }
    }

    sealed class Buttons : Component
    {
        public ModelsPage? Page { get; set; }

        protected override void OnImmediate()
        {
            if (Page == null) return;
            Immediate.FontSize = 14;
            var y = 8;
            if (Immediate.Button(Display.Width - 120, y, 112, 21, "everybody")) Page.Everybody();
            // y is raised before the button is drawn, so the first figure stands at 32, right
            // below the button at 8.
            foreach (var figure in Figures)
                if (Immediate.Button(Display.Width - 120, y += 24, 112, 21, figure.Name)) Page.Show(figure);
            // With the group on view, or a figure that cannot move, there are no states to offer.
            if (Page._shown?.Get<Animator>() is not { } animator) return;
            var x = 190f;
            y = Display.Height - 56;
            foreach (var state in animator.States)
            {
                // Starts a new row 26 pixels lower before the buttons reach the column of figures.
                // On a width of 1280 the last one in a row begins at 990, which makes nine.
                if (x > Display.Width - 240) (x, y) = (190, y + 26);
                if (Immediate.Button(x, y, 96, 22, state.Name)) animator.Play(state.Name);
                x += 100;
            }
        }
    }
}
