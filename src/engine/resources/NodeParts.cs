/*
 * Decodes the parts of a document's node in two steps. NodePlan.Read finds the keys in All and
 * calls their readers, which fetch files and numbers on any thread; each gives back an action that
 * NodePlan.Build later runs on every node it makes. An action runs many times, so it must leave
 * what it captured unchanged and give each node a component of its own. It must not hold on to a
 * JsonElement either, because the document is disposed after reading.
 */
using System.Numerics;
using System.Text.Json;

namespace Lanternway.Engine;

/// <summary>The parts that a node in a document can have, by their key, in the order in which they are added.</summary>
public static class NodeParts
{
    /// <summary>
    /// The order counts, whatever the order of keys in the document. The model comes first, because
    /// the animator takes clips from its Model and a camera may sit on a node that the model
    /// brought.
    /// </summary>
    static (string Key, NodePartReader Read)[] _known =
    [
        ("model", ReadModel),
        ("animator", ReadAnimator),
        ("camera", ReadCamera),
        ("collider", ReadCollider),
        ("light", ReadLight),
        ("particles", ReadParticles),
        ("trail", ReadTrail),
        ("sweep", ReadSweep),
        ("sound", ReadSound),
    ];

    /// <summary>
    /// Add puts a new array in place and leaves the old one as it was, so a loop that has begun
    /// over this one isn't disturbed.
    /// </summary>
    internal static IReadOnlyList<(string Key, NodePartReader Read)> All => _known;

    /// <summary>Adds a part of another module. Bundles that are being read meanwhile don't know it yet.</summary>
    public static void Add(string key, NodePartReader read) => _known = [.. _known, (key, read)];

    /// <summary>
    /// The value is the name of a file. When that can't be read, the node is still built, only
    /// without a model.
    /// </summary>
    static Action<Node>? ReadModel(JsonElement json, BundleFiles files)
    {
        if (files.Model(json.GetString()!) is not { } model) return null;
        return model.Build;
    }

    static Action<Node> ReadAnimator(JsonElement json, BundleFiles files)
    {
        // Clips are kept by name for now, since the animator's model is known only when a node is
        // built.
        var plans = new List<(string Clip, AnimatorState State)>();
        foreach (var entry in json.GetProperty("states").EnumerateObject())
        {
            var state = entry.Value;
            int[] actions = state.TryGetProperty("actions", out var numbers) ? [.. numbers.EnumerateArray().Select(static n => n.GetInt32())] : [];
            (float, string)[]? events = state.TryGetProperty("events", out var calls)
                ? [.. calls.EnumerateArray().Select(static c => (c.Number("at", 0), c.Text("call", "")))] : null;
            // A state without "clip" plays the clip that bears its own name. An empty "next"
            // counts as none.
            plans.Add((state.Text("clip", entry.Name), new(entry.Name, null, actions, state.Flag("loop", false), state.Number("speed", 1), events,
                state.Text("next", "") is { Length: > 0 } next ? next : null)));
        }
        var first = json.Text("default", "");
        // False sorts before true and the sort is stable, so the default state moves to the front
        // and the others keep their order: idle, walk, run with the default walk become walk,
        // idle, run. Without a match nothing moves.
        var ordered = plans.OrderBy(plan => plan.State.Name != first).ToArray();
        return node =>
        {
            var animator = node.GetOrAdd<Animator>();
            // The copy made by "with" gets this animator's clip, and the shared plan stays without
            // one. The clip is null when there is no model.
            animator.States = [.. ordered.Select(plan => plan.State with { Clip = animator.Model?.Clip(plan.Clip) })];
        };
    }

    /// <summary>A camera on the node itself, or on one that its model brought along and moves.</summary>
    static Action<Node> ReadCamera(JsonElement json, BundleFiles files)
    {
        var (path, field, near) = (json.Text("node", ""), json.Number("field", 45), json.Number("near", 0.3f));
        return node =>
        {
            // The path can be checked only here, once the model has added its nodes. A wrong one
            // therefore throws while building and not while the bundle is read.
            var carrier = path.Length == 0 ? node : node.Find(path) ?? throw new InvalidDataException($"{node.Name} has no {path} for its camera");
            carrier.Add(new Camera { FieldOfView = field, Near = near });
        };
    }

    static Action<Node>? ReadCollider(JsonElement json, BundleFiles files)
    {
        // A box wins when the document gives both a box and a mesh. With neither, or with a model
        // that can't be read, there is no collider.
        if (json.TryGetProperty("box", out var box))
        {
            var (center, size) = (box.Vector("center", default), box.Vector("size", Vector3.One));
            return node => node.Add(new BoxCollider { Center = center, Size = size });
        }
        if (!json.TryGetProperty("mesh", out var file) || files.Model(file.GetString()!) is not { } model) return null;
        foreach (var part in model.Parts) _ = part.Mesh?.Tree; // here it delays no frame
        return node => AddGround(node, model);
    }

    /// <summary>A collider for each mesh of a model, placed as the model places it.</summary>
    static void AddGround(Node node, Model model)
    {
        // Parents must stand before their children in Parts, because each node looks up its parent
        // in the array that is still being filled. A negative parent hangs the part on the node
        // itself.
        var nodes = new Node[model.Parts.Length];
        for (var i = 0; i < nodes.Length; i++)
        {
            var part = model.Parts[i];
            nodes[i] = new Node(part.Name, part.Parent < 0 ? node : nodes[part.Parent]);
            nodes[i].SetLocal(part.Rest.Position, part.Rest.Rotation, part.Rest.Scale);
            // A part without a mesh still gets its node, since the parts below it are placed
            // relative to it.
            if (part.Mesh != null) nodes[i].Add(new MeshCollider { Mesh = part.Mesh });
        }
    }

    static Action<Node> ReadLight(JsonElement json, BundleFiles files)
    {
        // Without a colour it is a warm orange, about #FFB45C.
        var color = json.Color("color", new Vector3(1, 0.706f, 0.361f));
        var (range, intensity, flicker) = (json.Number("range", 6), json.Number("intensity", 1.5f), json.Number("flicker", 0));
        var (delay, life) = (json.Number("delay", 0), json.Number("life", 0));
        return node => node.Add(new PointLight { Color = color, Range = range, Intensity = intensity, Flicker = flicker, Delay = delay, Life = life });
    }

    /// <summary>
    /// The key holds an array even for a single colour; a plain string throws.
    /// </summary>
    static Gradient ReadColors(JsonElement json) =>
        json.TryGetProperty("color", out var colors) ? new([.. colors.EnumerateArray().Select(static c => JsonReading.ToColor(c.GetString()!))])
            : Gradient.White;

    /// <summary>With "burn" the picture tells heat; the key holds the rest colour and how much it covers.</summary>
    static Material ReadGlow(JsonElement json, BundleFiles files, Texture plain)
    {
        // A picture that is not named and one that can't be read both end in the plain one. "burn"
        // wins over "additive".
        var texture = (json.TryGetProperty("texture", out var file) ? files.Texture(file.GetString()!) : null) ?? plain;
        var material = json.TryGetProperty("burn", out var rest) ? Particles.Burning(JsonReading.ToColor(rest.GetString()!), texture)
            : Particles.MaterialFor(json.Flag("additive", false), texture);
        WorldProgram.Expect(material, Traits.None);
        return material;
    }

    static Action<Node> ReadSweep(JsonElement json, BundleFiles files)
    {
        // This one is only a pattern and is not put on a node itself; each build adds a twin of
        // it. That way the document is decoded once.
        var original = new Sweep
        {
            Delay = json.Number("delay", 0), Life = json.Number("life", 0.3f), IsLooped = json.Flag("loop", false), Colors = ReadColors(json),
            Radius = json.Range("radius", Vector2.One), Width = json.Range("width", default), Rise = json.Range("rise", default),
            Arc = json.Range("arc", new(0, 360)), Front = json.Range("front", default), End = json.Range("end", new(float.MaxValue)),
            Taper = json.Number("taper", 0), Fade = json.Number("fade", 0), Lean = json.Number("lean", 0), Turn = json.Number("turn", 0),
            Repeat = json.Number("repeat", 1), Flow = json.Number("flow", 0), IsFlat = json.Flag("flat", false), Near = json.Number("near", 0.25f),
            Climb = json.Number("climb", 0), IsStraight = json.Flag("straight", false),
        };
        original.Material = ReadGlow(json, files, SoftTextures.Band);
        // The thin echo of a blow would come apart into dots.
        if (original.Taper > 0) original.Material.Texture!.HasMipmaps = true;
        // The flag is set on the texture, and a picture from the bundle is shared by all that name
        // its file. The defaults, 1 and 0, leave it alone.
        if (original.Repeat != 1 || original.Flow != 0) original.Material.Texture!.IsRepeated = true;
        return node => node.Add(NodeCopier.Twin(original));
    }

    static Action<Node> ReadParticles(JsonElement json, BundleFiles files)
    {
        // Another pattern for twins. Burst and max are cut to whole numbers, so 2.9 gives 2, and
        // max is held between 0 and what one draw can take. An unknown shape throws, but its case
        // doesn't matter.
        var original = new Particles
        {
            Rate = json.Number("rate", 20), Burst = (int)json.Number("burst", 0), Max = Math.Clamp((int)json.Number("max", 100), 0, Quads.MostPerDraw),
            Life = json.Range("life", new(0.5f, 1)), Speed = json.Range("speed", new(0.5f, 1)), Size = json.Range("size", new(0.1f, 0.2f)),
            EndSize = json.Number("endSize", 1), Colors = ReadColors(json), Gravity = json.Number("gravity", 0), Spread = json.Number("spread", 25),
            Shape = Enum.Parse<EmitterShape>(json.Text("shape", "point"), ignoreCase: true), Extent = json.Vector("extent", Vector3.One),
            Spin = json.Number("spin", 0), IsLooped = json.Flag("loop", true), Duration = json.Number("duration", 1), Stretch = json.Number("stretch", 0),
            IsAttached = json.Flag("attached", false), Delay = json.Number("delay", 0), Drag = json.Number("drag", 0), Swirl = json.Number("swirl", 0),
            Outward = json.Number("outward", 0), AreLeaves = json.Flag("leaves", false), Near = json.Number("near", 0),
        };
        original.Material = ReadGlow(json, files, SoftTextures.Dot);
        return node => node.Add(NodeCopier.Twin(original));
    }

    static Action<Node> ReadTrail(JsonElement json, BundleFiles files)
    {
        var original = new Trail
        {
            Time = json.Number("time", 0.3f), StartWidth = json.Number("startWidth", 0.3f), EndWidth = json.Number("endWidth", 0), Colors = ReadColors(json),
        };
        // Unlike sweeps and particles, a trail takes no picture from the document, only its time,
        // widths and colours.
        return node => node.Add(NodeCopier.Twin(original));
    }

    static Action<Node>? ReadSound(JsonElement json, BundleFiles files)
    {
        // The main file decides: without it the part is left out, even if "versions" names sounds
        // that can be read.
        if (files.Sound(json.Text("file", "")) is not { } clip) return null;
        var (volume, loop) = (json.Number("volume", 1), json.Flag("loop", false));
        var (min, max) = (json.Number("min", 1), json.Number("max", 20));
        // Versions that can't be read are dropped by OfType, so the rest still play a part.
        SoundClip[] others = json.TryGetProperty("versions", out var names)
            ? [.. names.EnumerateArray().Select(name => files.Sound(name.GetString() ?? "")).OfType<SoundClip>()] : [];
        SoundClip[] versions = [clip, .. others];
        // Only a sound that doesn't loop is varied. The array of versions is made once and handed
        // to each source built from it.
        return node => node.Add(new SoundSource
        {
            Versions = versions, IsVaried = !loop, Volume = volume, IsLooped = loop, IsInSpace = true, MinDistance = min, MaxDistance = max, PlaysWhenEnabled = true,
        });
    }
}
