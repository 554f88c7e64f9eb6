/*
 * Turns the bytes of a GLB file into a Model, with x mirrored in positions, turns, bind matrices
 * and movements alike. Read makes one Reading for each call, which holds all state, so calls don't
 * share any. Reading numbers the nodes of the default scene first, then makes materials, then
 * meshes in parallel, then parts and clips; each step looks things up in the lists that earlier
 * ones filled. Damage found on the way is thrown as an exception, and Read turns it into a log
 * line and null.
 */
using System.Numerics;
using System.Runtime.CompilerServices;
using SharpGLTF.Schema2;
using SharpGLTF.Validation;
using GltfMaterial = SharpGLTF.Schema2.Material;
using GltfMesh = SharpGLTF.Schema2.Mesh;
using GltfNode = SharpGLTF.Schema2.Node;
using GltfSkin = SharpGLTF.Schema2.Skin;

namespace Lanternway.Engine;

/// <summary>Reads glTF models. Their space is right-handed; x is mirrored here, once for all.</summary>
public static class ModelReader
{
    /// <summary>Null, and one log line with the name, when the file can't be read. Any thread may call.</summary>
    public static Model? Read(byte[] glb, string name)
    {
        try
        {
            // The library would look at each number of each mesh; what matters is checked while reading.
            var root = ModelRoot.ParseGLB(new(glb), new ReadSettings { Validation = ValidationMode.Skip });
            return new Reading(root, name).ToModel();
        }
        catch (Exception e)
        {
            // Errors from the parallel steps arrive wrapped in an AggregateException; the base
            // exception holds the real reason, and its first line keeps the log to one line.
            Log.Warn($"model {name} is damaged: {e.GetBaseException().Message.Split('\n')[0]}");
            return null;
        }
    }

    static Vector3 Mirror(Vector3 v) => new(-v.X, v.Y, v.Z);
    /// <summary>
    /// Mirroring x keeps turns about x and reverses those about y and z: 90 degrees about y become
    /// -90.
    /// </summary>
    static Quaternion Mirror(Quaternion q) => new(q.X, -q.Y, -q.Z, q.W);

    /// <summary>
    /// The same as multiplying by diag(-1, 1, 1, 1) on both sides. M11 would change its sign twice
    /// and so is left alone. The matrix is a copy, so the caller's stays as it was.
    /// </summary>
    static Matrix4x4 Mirror(Matrix4x4 m)
    {
        (m.M12, m.M13, m.M14) = (-m.M12, -m.M13, -m.M14);
        (m.M21, m.M31, m.M41) = (-m.M21, -m.M31, -m.M41);
        return m;
    }

    /// <summary>
    /// Scale runs along the node's own axes, so mirroring doesn't change it.
    /// </summary>
    static Pose PoseOf(SharpGLTF.Transforms.AffineTransform transform)
    {
        var t = transform.GetDecomposed();
        return new(Mirror(t.Translation), Mirror(t.Rotation), t.Scale);
    }

    /// <summary>One file on its way to a model.</summary>
    sealed class Reading(ModelRoot root, string name)
    {
        /// <summary>
        /// The position in this list is the node's number everywhere: in a part's parent, a skin's
        /// joints and the animated parts. _places is the way back from node to number.
        /// </summary>
        readonly List<GltfNode> _nodes = [];
        readonly Dictionary<GltfNode, int> _places = [];
        /// <summary>
        /// An entry stays null when its mesh has no triangles.
        /// </summary>
        readonly (Mesh Mesh, Material[] Materials)?[] _meshes = new (Mesh, Material[])?[root.LogicalMeshes.Count];
        Material[] _materials = [];

        /// <summary>
        /// The order matters: MeshOf needs the materials, PartOf needs the meshes and the places of
        /// all nodes, ClipOf needs the animated places.
        /// </summary>
        public Model ToModel()
        {
            foreach (var node in root.DefaultScene?.VisualChildren ?? []) Collect(node);
            _materials = [.. root.LogicalMaterials.Select(MaterialOf)];
            // Each run writes its own slot only and just reads the materials, so no lock is
            // needed.
            Parallel.For(0, _meshes.Length, i => _meshes[i] = MeshOf(root.LogicalMeshes[i]));
            var parts = _nodes.Select(PartOf).ToArray();
            // Going through _nodes keeps the places ascending and leaves out targets outside the
            // default scene. Every clip uses this same order for its poses, even for nodes that it
            // doesn't move itself.
            var animated = _nodes.Where(node => root.LogicalAnimations.Any(a => a.Channels.Any(c => c.TargetNode == node))).Select(node => _places[node])
                .ToArray();
            // AsOrdered keeps the clips in the file's order. With nothing animated there are no
            // clips, and Model.Build then adds no animator.
            var clips = animated.Length == 0 ? [] : root.LogicalAnimations.AsParallel().AsOrdered().Select(animation => ClipOf(animation, animated)).ToArray();
            return new(name, parts, animated, clips);
        }

        /// <summary>
        /// A node gets its number before its children do, which gives the order that Model.Build
        /// relies on: a root is 0, its first child 1, that one's child 2, the root's second child
        /// 3. Meeting a node again throws, which also ends a loop in the tree.
        /// </summary>
        void Collect(GltfNode node)
        {
            if (!_places.TryAdd(node, _nodes.Count)) throw new InvalidDataException($"{node.Name} hangs in two places");
            _nodes.Add(node);
            foreach (var child in node.VisualChildren) Collect(child);
        }

        /// <summary>
        /// Nodes with the same glTF mesh share one Mesh and its materials. Parent -1 marks a node
        /// at the top, which Build hangs below the given root.
        /// </summary>
        Model.Part PartOf(GltfNode node)
        {
            var mesh = node.Mesh == null ? null : _meshes[node.Mesh.LogicalIndex];
            var parent = node.VisualParent == null ? -1 : _places[node.VisualParent];
            return new(node.Name ?? "node", parent, PoseOf(node.LocalTransform), mesh?.Mesh, mesh?.Materials ?? [], node.Skin == null
                ? null : SkinOf(node.Skin));
        }

        /// <summary>
        /// Joints become places in _nodes. A joint outside the default scene has no place, so the
        /// lookup throws and the model counts as damaged. Joints without a bind matrix get the
        /// identity.
        /// </summary>
        Model.Skin SkinOf(GltfSkin skin)
        {
            var binds = skin.InverseBindMatrices;
            return new([.. skin.Joints.Select(joint => _places[joint])],
                [.. Enumerable.Range(0, skin.JointsCount).Select(i => i < binds.Count ? Mirror(binds[i]) : Matrix4x4.Identity)]);
        }

        (Mesh Mesh, Material[] Materials)? MeshOf(GltfMesh source)
        {
            // One array holds the corners of all primitives, one after the other; start is where
            // the next one's begin.
            var vertices = new Vertex[source.Primitives.Sum(static primitive => primitive.GetVertexAccessor("POSITION")?.Count ?? 0)];
            var start = 0;
            var indices = new List<int>();
            var parts = new List<(int, int)>();
            var materials = new List<Material>();
            foreach (var primitive in source.Primitives)
            {
                var first = indices.Count;
                start += AddTriangles(primitive, vertices, start, indices);
                // A primitive that added no triangles gets neither part nor material, so the two
                // lists stay in step. Index runs of 300 and 60 give the parts (0, 300) and (300,
                // 60).
                if (indices.Count == first) continue;
                parts.Add((first, indices.Count - first));
                materials.Add(primitive.Material is { } material ? _materials[material.LogicalIndex] : new("lit", Surface.Lit));
            }
            if (parts.Count == 0) return null;
            var mesh = new Mesh(source.Name ?? name, vertices, [.. indices], [.. parts]);
            // One primitive without normals is enough for the whole mesh to go through this; its
            // corners hold only the upward default from AddTriangles until then.
            if (source.Primitives.Any(static p => p.GetVertexAccessor("NORMAL") == null)) mesh.SmoothNormals();
            return (mesh, [.. materials]);
        }

        /// <summary>
        /// Writes the primitive's corners from start on, appends its triangles, and returns the
        /// number of corners, by which the caller moves start. Missing attributes fall back to an
        /// upward normal, uv 0, white, and full weight on joint 0.
        /// </summary>
        [MethodImpl(MethodImplOptions.AggressiveOptimization)]
        static int AddTriangles(MeshPrimitive primitive, Vertex[] vertices, int start, List<int> indices)
        {
            var positions = new ModelNumbers(primitive.GetVertexAccessor("POSITION") ?? throw new InvalidDataException("a mesh has no corners"));
            var normals = new ModelNumbers(primitive.GetVertexAccessor("NORMAL"), Vector4.UnitY);
            var uvs = new ModelNumbers(primitive.GetVertexAccessor("TEXCOORD_0"));
            var colors = new ModelNumbers(primitive.GetVertexAccessor("COLOR_0"), Vector4.One);
            var joints = new ModelNumbers(primitive.GetVertexAccessor("JOINTS_0"));
            var weights = new ModelNumbers(primitive.GetVertexAccessor("WEIGHTS_0"), Vector4.UnitX);
            // The material's base colour goes into the corner colours here, as MaterialOf takes
            // over only the texture.
            var factor = ColorOf(primitive.Material);
            // Packed once, for all corners of a mesh without joints or weights.
            var (joint, weight) = (PackJoints(default), PackWeights(Vector4.UnitX));
            indices.EnsureCapacity(indices.Count + (primitive.IndexAccessor?.Count ?? 0));
            for (var i = 0; i < positions.Count; i++)
                vertices[start + i] = new()
                {
                    Position = Mirror(positions[i].AsVector3()),
                    Normal = Vertex.PackNormal(Mirror(normals[i].AsVector3())),
                    Uv = uvs[i].AsVector2(),
                    Color = Vertex.PackLinear(colors[i] * factor),
                    Joints = joints.Count == 0 ? joint : PackJoints(joints[i]),
                    Weights = weights.Count == 0 ? weight : PackWeights(weights[i]),
                };
            // Maps are plain triangles; strips and fans are left to the library.
            if (primitive.DrawPrimitiveType == PrimitiveType.TRIANGLES && primitive.IndexAccessor != null)
            {
                var corners = new ModelNumbers(primitive.IndexAccessor);
                // An incomplete last triangle is dropped: 8 indices give 2 triangles.
                for (var i = 0; i + 2 < corners.Count; i += 3) Add((int)corners[i].X, (int)corners[i + 1].X, (int)corners[i + 2].X, positions.Count);
            }
            else
                foreach (var (a, b, c) in primitive.GetTriangleIndices()) Add(a, b, c, positions.Count);
            return positions.Count;

            // The count comes as a parameter because a local function can't capture a ref struct
            // such as positions.
            void Add(int a, int b, int c, int count)
            {
                // Indices count within their primitive. With 100 corners, index 120 plus start
                // could otherwise hit a corner of the next primitive.
                if (Math.Max(a, Math.Max(b, c)) >= count) throw new InvalidDataException("a triangle has a corner that isn't there");
                // glTF's faces go counter-clockwise as one looks at them, and still do after both space and picture are mirrored.
                indices.Add(start + a);
                indices.Add(start + c);
                indices.Add(start + b);
            }
        }

        static uint PackJoints(Vector4 j)
        {
            // X ends up in the lowest byte: joints (3, 7, 0, 0) give 3 + 7 * 256 = 1795.
            j = Vector4.Clamp(j, Vector4.Zero, new(SkinnedRenderer.MostBones - 1));
            return (uint)j.X | (uint)j.Y << 8 | (uint)j.Z << 16 | (uint)j.W << 24;
        }

        /// <summary>Shares of 255 that sum up to exactly that, or the mesh would shrink toward its origin.</summary>
        static uint PackWeights(Vector4 w)
        {
            var sum = w.X + w.Y + w.Z + w.W;
            // Written this way round, the test catches NaN as well as 0; the first joint then
            // takes all.
            if (!(sum > 0)) return 255;
            w *= 255 / sum;
            var (y, z, u) = ((uint)MathF.Round(w.Y), (uint)MathF.Round(w.Z), (uint)MathF.Round(w.W));
            // X isn't rounded but takes what the others leave: four equal weights are 63.75 each,
            // so y, z and w become 64 and x 63. The inner Min keeps the unsigned subtraction from
            // wrapping when rounding lifts the three above 255.
            return Math.Min(255, 255 - Math.Min(255, y + z + u)) | y << 8 | z << 16 | u << 24;
        }

        static Vector4 ColorOf(GltfMaterial? material) =>
            material?.FindChannel("BaseColor") is { } channel ? channel.Color : Vector4.One;

        Material MaterialOf(GltfMaterial source)
        {
            var material = new Material(source.Name ?? "lit", Surface.ForMaterial(source.Name ?? "lit"));
            if (source.FindChannel("BaseColor")?.Texture?.PrimaryImage is { } image)
            {
                material.Texture = Texture.Decode(image.Content.Content.Span, $"{name}/{image.Name ?? material.Name}");
                // Decode can give null; the material then simply has no texture.
                if (material.Texture != null) (material.Texture.HasMipmaps, material.Texture.IsRepeated) = (true, true);
            }
            return material;
        }

        AnimationClip ClipOf(Animation animation, int[] animated)
        {
            // One more frame than steps, so that both ends of the clip have a pose: 1 second gives
            // 31. Frames divides by count - 1, hence at least 2, even for a clip of length 0.
            var frames = Math.Max(2, (int)MathF.Ceiling(animation.Duration * AnimationClip.Rate) + 1);
            var poses = new Pose[frames * animated.Length];
            for (var i = 0; i < animated.Length; i++)
            {
                var node = _nodes[animated[i]];
                var rest = node.LocalTransform.GetDecomposed();
                // Sampled values and rest are both still in the file's space; the loop below
                // mirrors them together.
                var moves = Frames(animation.FindTranslationChannel(node)?.GetTranslationSampler(), rest.Translation, frames, animation.Duration, Vector3.Lerp);
                var turns = Frames(animation.FindRotationChannel(node)?.GetRotationSampler(), rest.Rotation, frames, animation.Duration, Quaternion.Slerp);
                var scales = Frames(animation.FindScaleChannel(node)?.GetScaleSampler(), rest.Scale, frames, animation.Duration, Vector3.Lerp);
                var last = Quaternion.Identity;
                for (var frame = 0; frame < frames; frame++)
                {
                    // q and -q are the same turn, so each one is set against the frame before it.
                    // That needs the frames in rising order.
                    last = Pose.Near(Mirror(turns[frame]), last);
                    // All nodes of one frame lie side by side, as AnimationClip.Around slices
                    // them.
                    poses[frame * animated.Length + i] = new(Mirror(moves[frame]), last, scales[frame]);
                }
            }
            return new(animation.Name ?? "clip", animation.Duration, animated.Length, poses);
        }

        /// <summary>The values at evenly spaced moments. One walk along the keys finds all of them: looking up each moment by
        /// itself takes most of the time that a model needs.</summary>
        static T[] Frames<T>(IAnimationSampler<T>? sampler, T rest, int count, float duration, Func<T, T, float, T> mix)
        {
            var values = new T[count];
            Array.Fill(values, rest);
            if (sampler == null) return values;
            // The first frame falls on 0 and the last exactly on the duration, so the steps can be
            // a little shorter than a thirtieth of a second.
            float At(int frame) => duration * frame / (count - 1);
            if (sampler.InterpolationMode == AnimationInterpolationMode.CUBICSPLINE)
            {
                var curve = sampler.CreateCurveSampler();
                for (var frame = 0; frame < count; frame++) values[frame] = curve.GetPoint(At(frame));
                return values;
            }
            var keys = sampler.GetLinearKeys().ToArray();
            // The key never moves back, since the moments only rise. Without keys the rest values
            // stay.
            for (var (frame, key) = (0, 0); frame < count && keys.Length > 0; frame++)
            {
                while (key + 1 < keys.Length && keys[key + 1].Key <= At(frame)) key++;
                // With keys at 0.2 and 0.6, the moment 0.3 gives 0.25. Moments before the first
                // key come out negative and are held at its value; after the last key, and in
                // stepped curves, the share is 0 and the current key's value holds.
                var share = key + 1 < keys.Length && sampler.InterpolationMode == AnimationInterpolationMode.LINEAR
                    ? Math.Max(0, (At(frame) - keys[key].Key) / (keys[key + 1].Key - keys[key].Key)) : 0;
                values[frame] = share > 0 ? mix(keys[key].Value, keys[key + 1].Value, share) : keys[key].Value;
            }
            return values;
        }
    }
}
