/*
 * Lets one look at named places on two maps, from four sides, through a camera on a turning rig.
 * Show either moves the rig to a place on the open map or loads the other map and leaves the
 * moving to Wait, which goes on when the scene is there. Both end in Stand, which puts rig and
 * role on the ground that Floor finds. The Buttons component calls Show by hand, and Try goes
 * through the same places and sides by itself.
 */
using System.Collections;
using System.Numerics;
using Lanternway.Engine;

namespace Lanternway.Client.Gallery;

/// <summary>The realm's maps as the game's camera shows them to a role that stands at a place, in all four directions.</summary>
sealed class MapsPage : GalleryPage
{
    /// <summary>
    /// Scene is both what gets loaded and what Show compares with the open map's name, so it has to
    /// equal the loaded scene's Name. X and Y are map coordinates, and Y becomes the world's Z.
    /// </summary>
    static readonly (string Bundle, string Scene, (string Name, float X, float Y)[] Places)[] Maps =
    [
        ("/maps/s10001/town.web", "town",
        [
            ("market", 50, 26), ("quay", 43, 32.5f), ("bridge", 49, 37), ("south quay west", 24, 31), ("south quay east", 74, 29.5f), ("east gate", 98, 28),
            ("garden", 44, 10.5f), ("north bridge", 49, 48), ("tea house", 40, 51), ("temple court", 65, 52), ("temple", 67, 63), ("bath house", 36, 64),
            ("north east", 88, 49),
        ]),
        ("/maps/s10002/marsh.web", "marsh",
        [
            ("marsh gate", 9, 40), ("first clearing", 32, 40), ("planks", 43, 31), ("crab mud", 58, 27), ("lotus island", 58, 43), ("fox hill", 79, 49),
            ("north path", 48, 58), ("sunken way", 92, 43), ("sunken court", 104, 39),
        ]),
    ];

    static readonly (string Name, int Turn)[] Sides = [("north", 0), ("east", 90), ("south", 180), ("west", 270)];

    Node? _rig, _role;
    /// <summary>
    /// Changes to the new scene only when Wait has it, and that is what Try waits for.
    /// </summary>
    Scene? _map;
    SceneLoad? _load;

    public override string Name => "Maps";
    public override string Group => "World";

    public override void Build()
    {
        (_map, _load) = (null, null);
        _rig = new Node("rig");
        // The camera hangs under the rig at a fixed offset, so turning the rig swings it around
        // the place it looks at.
        new Node("camera", _rig) { LocalPosition = GameScene.CameraPlace, LocalEuler = GameScene.CameraAngle }.Add<Camera>();
        _rig.Add<Buttons>().Page = this;
        _role = Art.Bundle("/roles/u1.web")?.Get<Template>("99101")?.Instantiate();
        Camera.Main!.Subject = _role;
        Show(Maps[0].Bundle, Maps[0].Scene, Maps[0].Places[0]);
    }

    /// <summary>
    /// There are three cases: the map is already open and only the place changes, the map has to be
    /// loaded, or its bundle is missing and nothing happens.
    /// </summary>
    void Show(string bundle, string scene, (string Name, float X, float Y) place)
    {
        var camera = _rig!;
        if (_map?.Name == scene) Stand(place);
        else if (Art.Bundle(bundle) != null)
        {
            if (_map != null) Scenes.Unload(_map);
            _load = Scenes.Load(scene, onTop: true);
            // The page is no component, so the coroutine has to run on the Buttons component of
            // the rig.
            camera.Get<Buttons>()!.Run(Wait(_load, scene, place));
        }
    }

    IEnumerator Wait(SceneLoad load, string scene, (string, float, float) place)
    {
        yield return load;
        _map = Scenes.Get(scene);
        // If the scene did not open, rig and role stay where they were.
        if (_map == null) yield break;
        Scenes.SetActive(_map);
        Stand(place);
    }

    /// <summary>
    /// Also turns the rig back to north, so each place is first seen from the same side.
    /// </summary>
    void Stand((string Name, float X, float Y) place)
    {
        var floor = Floor(place.X, place.Y);
        (_rig!.LocalPosition, _rig.LocalEuler) = (floor, default);
        if (_role.Exists()) (_role.LocalPosition, _role.LocalEuler) = (floor, new(0, 150, 0));
    }

    /// <summary>
    /// The ray starts at height 20 and reaches 50 down, so it finds ground between 20 and -30.
    /// Where it hits none, the height is taken as 0.
    /// </summary>
    static Vector3 Floor(float x, float y) =>
        Physics.Raycast(new(new(x, 20, y), -Vector3.UnitY), 50, Physics.GroundMask, out var hit) ? hit.Point : new(x, 0, y);

    public override IEnumerator Try(Hand hand)
    {
        _rig!.Get<Buttons>()!.Page = null; // the pictures are for looking at the map
        foreach (var (bundle, scene, places) in Maps)
            foreach (var place in places)
            {
                Show(bundle, scene, place);
                // True at once for a further place on the same map. On a new map it takes until
                // Wait has set _map.
                yield return hand.Until(() => _map?.Name == scene, scene + " opens", 20);
                yield return 0.1f;
                // Casts the ray of Floor once more, because Floor hides a miss behind height 0 and
                // the role would seem to stand well.
                hand.Check(Physics.Raycast(new(new(place.X, 20, place.Y), -Vector3.UnitY), 50, Physics.GroundMask, out _), $"there is ground at {place.Name}");
                hand.Check(Renderer.DrawCalls > 20, $"{place.Name} is drawn");
                foreach (var side in Sides)
                {
                    _rig.LocalEuler = new(0, side.Turn, 0);
                    yield return hand.Picture($"{place.Name.Replace(' ', '-')}-{side.Name}");
                }
            }
    }

    sealed class Buttons : Component
    {
        public MapsPage? Page { get; set; }

        protected override void OnImmediate()
        {
            if (Page == null) return;
            Immediate.FontSize = 14;
            var y = 8;
            // The turn gives the button's column: 0, 90, 180 and 270 become 8, 68, 128 and 188
            // pixels from the left.
            foreach (var side in Sides)
                if (Immediate.Button(8 + side.Turn / 90 * 60, 8, 56, 21, side.Name)) Page._rig!.LocalEuler = new(0, side.Turn, 0);
            foreach (var (bundle, scene, places) in Maps)
                foreach (var place in places)
                {
                    if (Immediate.Button(Display.Width - 140, y, 132, 21, place.Name)) Page.Show(bundle, scene, place);
                    // Counts on across both maps, so their places form one column on the right.
                    y += 24;
                }
        }
    }
}
