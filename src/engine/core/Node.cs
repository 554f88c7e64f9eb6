using System.Buffers;
using System.Numerics;

namespace Lanternway.Engine;

/// <summary>A place in the scene: a name, a transform, children and components. World, interface and effects share
/// one tree. x points right, y up, z away from the viewer; angles are degrees.</summary>
public sealed class Node : ILiving
{
    /// <summary>Far more than any window or skeleton has.</summary>
    const int Deepest = 500;

    readonly List<Node> _children = [];
    readonly List<Component> _components = [];
    Vector3 _position, _scale = Vector3.One;
    Quaternion _rotation = Quaternion.Identity;
    Matrix4x4 _world = Matrix4x4.Identity;
    bool _dirty = true, _active = true;
    int _layer;

    /// <summary>A new node below <paramref name="parent"/>, or at the top of the active scene.</summary>
    public Node(string name = "node", Node? parent = null)
    {
        Name = name;
        ActiveInTree = true;
        if (parent.Exists())
        {
            Refuse(parent);
            _layer = parent._layer;
            Attach(parent);
            ActiveInTree = parent.ActiveInTree;
        }
        else Scenes.Active.Add(this);
    }

    public string Name { get; set; }
    public bool IsAlive { get; private set; } = true;
    public Node? Parent { get; private set; }

    /// <summary>The scene that a top node belongs to; null for every node below another.</summary>
    public Scene? Scene { get; internal set; }

    /// <summary>Counts up whenever this node's place in the world may have changed. Cheap to compare with a kept
    /// value, for whoever caches what depends on it.</summary>
    public int Version { get; private set; }

    /// <summary>What cameras and rays select by: 0 the world, 5 the interface, 8 the ground. Children take it over
    /// when they are made.</summary>
    public int Layer
    {
        get => _layer;
        set
        {
            if (_layer == value) return;
            _layer = value;
            DrawOrder.Disturb();
        }
    }

    public void SetLayerBelow(int layer)
    {
        Layer = layer;
        foreach (var child in _children) child.SetLayerBelow(layer);
    }

    // ---- tree

    /// <summary>The children in drawing order. Copy the list before destroying or moving some of them.</summary>
    public IReadOnlyList<Node> Children => _children;

    public Node this[int index] => _children[index];

    public int Index => Parent?._children.IndexOf(this) ?? Scene?.IndexOf(this) ?? -1;

    /// <summary>Hangs the node below another, or at the top of the active scene for null.</summary>
    /// <param name="keepPlace">Keep the place in the world rather than the local values.</param>
    public void SetParent(Node? parent, bool keepPlace = false)
    {
        if (parent == Parent && (parent != null || Scene != null)) return;
        Refuse(parent);
        var (position, rotation, scale) = keepPlace ? (Position, Rotation, WorldScale) : default;
        Detach();
        if (parent.Exists()) Attach(parent);
        else Scenes.Active.Add(this);
        MarkMoved();
        DrawOrder.Disturb();
        if (keepPlace)
        {
            Position = position;
            Rotation = rotation;
            var above = Parent?.WorldScale ?? Vector3.One;
            LocalScale = new(Ratio(scale.X, above.X), Ratio(scale.Y, above.Y), Ratio(scale.Z, above.Z));
        }
        RefreshActive();
    }

    /// <summary>A tree that holds itself would have no end, and whoever goes down a very deep one runs out of stack.</summary>
    void Refuse(Node? parent)
    {
        var depth = 0;
        for (var up = parent; up != null; up = up.Parent, depth++)
            if (up == this) throw new InvalidOperationException($"{Name} can't hang below itself");
        if (depth + Height > Deepest) throw new InvalidOperationException($"{Name} can't hang so deep: {Deepest} nodes one below another are the most");
    }

    /// <summary>How many nodes stand one below another from here on.</summary>
    int Height
    {
        get
        {
            var below = 0;
            foreach (var child in _children) below = Math.Max(below, child.Height);
            return below + 1;
        }
    }

    static float Ratio(float a, float b) => b == 0 ? a : a / b;

    void Attach(Node parent)
    {
        Parent = parent;
        parent._children.Add(this);
    }

    void Detach()
    {
        Parent?._children.Remove(this);
        Scene?.Remove(this);
        Parent = null;
        Scene = null;
    }

    /// <summary>A node below this one by name or by a path such as "a/b/c"; inactive ones count too.</summary>
    public Node? Find(string path)
    {
        var rest = path.AsSpan();
        var at = this;
        while (at != null && rest.Length > 0)
        {
            var cut = rest.IndexOf('/');
            var name = cut < 0 ? rest : rest[..cut];
            rest = cut < 0 ? default : rest[(cut + 1)..];
            at = at.Child(name);
        }
        return at;
    }

    Node? Child(ReadOnlySpan<char> name)
    {
        foreach (var child in _children)
            if (name.SequenceEqual(child.Name)) return child;
        return null;
    }

    /// <summary>The first node of that name at or below this one, depth first.</summary>
    public Node? FindDeep(string name)
    {
        if (Name == name) return this;
        foreach (var child in _children)
            if (child.FindDeep(name) is { } found) return found;
        return null;
    }

    /// <summary>This node and all below it, parents first.</summary>
    public IEnumerable<Node> Tree()
    {
        yield return this;
        foreach (var child in _children)
            foreach (var node in child.Tree()) yield return node;
    }

    // ---- life

    /// <summary>The node's own switch; it is only effective while all its parents are on, too.</summary>
    public bool Active
    {
        get => _active;
        set
        {
            if (_active == value || !IsAlive) return;
            _active = value;
            RefreshActive();
        }
    }

    public bool ActiveInTree { get; private set; }

    void RefreshActive()
    {
        var now = IsAlive && _active && (Parent?.ActiveInTree ?? true);
        if (now == ActiveInTree) return;
        ActiveInTree = now;
        ForEach(_components, static component => component.RefreshLive());
        ForEach(_children, static child => child.RefreshActive());
    }

    /// <summary>Goes through a list as it is now: what is called may change it. Effects are switched so often that a copy of its
    /// own for each time would be much garbage.</summary>
    static void ForEach<T>(List<T> list, Action<T> call)
    {
        var count = list.Count;
        if (count == 0) return;
        var copy = ArrayPool<T>.Shared.Rent(count);
        list.CopyTo(copy);
        for (var i = 0; i < count; i++) call(copy[i]);
        ArrayPool<T>.Shared.Return(copy, clearArray: true);
    }

    /// <summary>Destroys the node with all below it. It counts as gone at once and leaves its parent; the components
    /// hear of it at the end of the frame.</summary>
    public void Destroy()
    {
        if (!IsAlive) return;
        Detach();
        Die();
    }

    void Die()
    {
        // What is switched off may destroy its neighbours, or save them.
        foreach (var child in _children.ToArray())
            if (child.Parent == this) child.Die();
        foreach (var component in _components.ToArray()) component.Die();
        IsAlive = false;
        ActiveInTree = false;
    }

    public void DestroyChildren()
    {
        foreach (var child in _children.ToArray()) child.Destroy();
    }

    /// <summary>A deep copy with all components, below the same parent unless another is given. What the components tell
    /// of themselves in public properties and fields is taken over; what points into the tree points into the copy.</summary>
    public Node Copy(Node? parent = null)
    {
        Refuse(parent);
        return NodeCopier.Copy(this, parent ?? Parent);
    }

    // ---- components

    public IReadOnlyList<Component> Components => _components;

    public T Add<T>() where T : Component, new() => (T)Add(new T());

    /// <summary>For classes that are only known by name when the game runs.</summary>
    public Component Add(Type type) => Add((Component)Activator.CreateInstance(type)!);

    /// <summary>Adds a component that was made before, with values already set.</summary>
    public Component Add(Component component)
    {
        if (!IsAlive) throw new InvalidOperationException($"{Name} has been destroyed");
        if (component.Node is { } other) throw new InvalidOperationException($"{component.GetType().Name} belongs to {other.Name}");
        _components.Add(component);
        component.Join(this);
        return component;
    }

    internal void Forget(Component component) => _components.Remove(component);

    /// <summary>The node's first component of a type (a base type or an interface will do), or null.</summary>
    public T? Get<T>() where T : class
    {
        foreach (var component in _components)
            if (component is T found && component.IsAlive) return found;
        return null;
    }

    public T GetOrAdd<T>() where T : Component, new() => Get<T>() ?? Add<T>();

    /// <summary>The nearest component of a type at or above this node.</summary>
    public T? GetAbove<T>() where T : class
    {
        for (var at = this; at != null; at = at.Parent)
            if (at.Get<T>() is { } found) return found;
        return null;
    }

    /// <summary>All components of a type at and below this node, in tree order.</summary>
    public Below<T> GetBelow<T>(bool inactiveToo = false) where T : class => new(this, inactiveToo);

    /// <summary>Calls the method of that name on every component of this node that has one.</summary>
    /// <returns>False when none has.</returns>
    public bool Send(string message, object? argument = null)
    {
        var isHeard = false;
        foreach (var component in _components.ToArray())
            if (component.IsAlive) isHeard |= NodeMessages.Deliver(component, message, argument);
        return isHeard;
    }

    /// <summary><see cref="Send"/> to this node and to all active ones below it.</summary>
    public void Broadcast(string message, object? argument = null)
    {
        if (!ActiveInTree) return;
        Send(message, argument);
        foreach (var child in _children.ToArray()) child.Broadcast(message, argument);
    }

    // ---- transform

    public Vector3 LocalPosition
    {
        get => _position;
        set
        {
            if (_position == value) return;
            _position = value;
            MarkMoved();
        }
    }

    public Quaternion LocalRotation
    {
        get => _rotation;
        set
        {
            if (_rotation == value) return;
            _rotation = Angles.Normal(value);
            MarkMoved();
        }
    }

    /// <summary>Rolled about z first, then pitched about x, then turned about y. Reads back as 0 to 360.</summary>
    public Vector3 LocalEuler
    {
        get => Angles.ToEuler(_rotation);
        set => LocalRotation = Angles.FromEuler(value);
    }

    public Vector3 LocalScale
    {
        get => _scale;
        set
        {
            if (_scale == value) return;
            _scale = value;
            MarkMoved();
        }
    }

    /// <summary>Sets all three at once, for whoever moves many nodes a frame.</summary>
    public void SetLocal(in Vector3 position, in Quaternion rotation, in Vector3 scale)
    {
        _position = position;
        _rotation = rotation;
        _scale = scale;
        MarkMoved();
    }

    /// <summary>From this node's space to the world's, for row vectors.</summary>
    public ref readonly Matrix4x4 World
    {
        get
        {
            if (_dirty) Place();
            return ref _world;
        }
    }

    void Place()
    {
        _world = Matrix4x4.CreateFromQuaternion(_rotation);
        _world.M11 *= _scale.X; _world.M12 *= _scale.X; _world.M13 *= _scale.X;
        _world.M21 *= _scale.Y; _world.M22 *= _scale.Y; _world.M23 *= _scale.Y;
        _world.M31 *= _scale.Z; _world.M32 *= _scale.Z; _world.M33 *= _scale.Z;
        _world.Translation = _position;
        if (Parent != null) _world *= Parent.World;
        _dirty = false;
    }

    void MarkMoved()
    {
        Version++;
        // A dirty node's children are dirty already, so a whole skeleton is marked once a frame, not once a bone.
        if (_dirty) return;
        _dirty = true;
        foreach (var child in _children) child.MarkMoved();
    }

    public Vector3 Position
    {
        get => World.Translation;
        set => LocalPosition = Parent == null ? value : Parent.ToLocal(value);
    }

    public Quaternion Rotation
    {
        get => Parent == null ? _rotation : Quaternion.Concatenate(_rotation, Parent.Rotation);
        set => LocalRotation = Parent == null ? value : Quaternion.Concatenate(value, Quaternion.Inverse(Parent.Rotation));
    }

    public Vector3 Euler
    {
        get => Angles.ToEuler(Rotation);
        set => Rotation = Angles.FromEuler(value);
    }

    public Vector3 WorldScale => Parent == null ? _scale : _scale * Parent.WorldScale;

    public Vector3 Forward => Vector3.Transform(Vector3.UnitZ, Rotation);
    public Vector3 Right => Vector3.Transform(Vector3.UnitX, Rotation);
    public Vector3 Up => Vector3.Transform(Vector3.UnitY, Rotation);

    /// <summary>A point of this node's space in the world.</summary>
    public Vector3 ToWorld(Vector3 local) => Vector3.Transform(local, World);

    /// <summary>A point of the world in this node's space; a node squeezed flat keeps what can be told.</summary>
    public Vector3 ToLocal(Vector3 world)
    {
        if (Matrix4x4.Invert(World, out var back)) return Vector3.Transform(world, back);
        var local = Vector3.Transform(world - Position, Quaternion.Inverse(Rotation));
        var scale = WorldScale;
        return new(Ratio(local.X, scale.X), Ratio(local.Y, scale.Y), Ratio(local.Z, scale.Z));
    }

    public override string ToString() => Name;
}
