/*
 * Sets up two rows of three portraits and swings a camera to and fro before them. The camera is a
 * child of the node that Walk turns each frame, so it moves on an arc about that node. The front
 * row has faceMain set and the back row doesn't; Try lets the camera move, then counts the boards
 * whose forward direction points at it.
 */
using System.Collections;
using System.Numerics;
using Lanternway.Engine;

namespace Lanternway.Client.Gallery;

/// <summary>Portraits in a courtyard that the camera walks round: those in front look after it, those behind look one way.</summary>
sealed class BillboardsPage : GalleryPage
{
    const float Side = 1.2f, Foot = 0.7f;

    Node? _walk;

    public override string Name => "Billboards";
    public override string Group => "World";

    public override void Build()
    {
        Scenes.Active.Environment = new();
        Sketch.Courtyard();
        // The pivot at z 4 lies between the rows at 3 and 5. The camera, 7 behind it, starts at z
        // -3.
        _walk = new Node("walk") { LocalPosition = new(0, 0, 4) };
        new Node("camera", _walk) { LocalPosition = new(0, 2.6f, -7), LocalEuler = new(12, 0, 0) }.Add<Camera>();
        _walk.Add<Walk>();
        // The back row is shifted by 1 to show between the front ones: x is -2, 0, 2 for i = 0 to
        // 2 and -1, 1, 3 for 3 to 5.
        for (var i = 0; i < 6; i++) Portrait(new(i % 3 * 2 - 2 + i / 3, Foot + Side / 2, i < 3 ? 3 : 5), faces: i < 3, i % 2 == 0 ? "man" : "woman");
    }

    static void Portrait(Vector3 place, bool faces, string who)
    {
        var board = new Node("board") { LocalPosition = place };
        board.Add(new BillBoard { faceMain = faces });
        // The fixed side stands on its head.
        var picture = new Node("picture", board) { LocalScale = new(Side, Side, 0.06f), LocalEuler = new(faces ? 0 : 180, 0, 0) };
        picture.Add(new MeshRenderer { Mesh = Shapes.Cube, Materials = [new(who, Surface.Lit) { Texture = Art.Picture($"head/{who}.jpg") }] });
        // The post is a node of its own and doesn't turn with the board. It ends at 0.7, just
        // where the picture's lower edge lies: 1.3 - 0.6.
        var post = new Node("post") { LocalPosition = place with { Y = Foot / 2 }, LocalScale = new(0.08f, Foot, 0.08f) };
        post.Add(new MeshRenderer { Mesh = Shapes.Cube, Materials = [new("post", Surface.Lit) { Color = new(0.35f, 0.22f, 0.14f, 1) }] });
    }

    sealed class Walk : Component
    {
        /// <summary>
        /// Swings between -50 and 50 degrees; a full swing takes 2π / 0.5, about 12.6 seconds.
        /// </summary>
        protected override void OnFrame() => Node.LocalEuler = new(0, 50 * MathF.Sin((float)Clock.Game * 0.5f), 0);
    }

    public override IEnumerator Try(Hand hand)
    {
        var camera = Camera.Main!.Node;
        for (var i = 0; i < 2; i++)
        {
            yield return 2f;
            yield return hand.Picture("round");
            var boards = Scenes.AllRoots().Where(static root => root.Name == "board").ToArray();
            // A dot product above 0.99 means within about 8 degrees. Exactly three must pass, so a
            // back portrait that faced the camera would fail the check too.
            hand.Check(boards.Count(board => Vector3.Dot(board.Forward, Vector3.Normalize(camera.Position - board.Position)) > 0.99f) == 3,
                "three look at the viewer");
        }
    }
}
