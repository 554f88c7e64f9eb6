/*
 * Walks a node tree depth first, parents before their children, and yields the living components
 * that are a T. MoveNext goes through the current node's components, then Next picks the following
 * node: down to a child if there is one to visit, else back up through Parent. A pooled array of
 * child indices tells it where to go on, so Dispose has to run to give that array back, as foreach
 * sees to.
 */
using System.Buffers;
using System.Collections;

namespace Lanternway.Engine;

/// <summary>All components of a type at and below a node, in tree order. Whoever goes through them leaves no garbage, however deep the
/// tree is. Without a node there are none.</summary>
public readonly struct Below<T>(Node? root, bool inactiveToo) : IEnumerable<T> where T : class
{
    public Enumerator GetEnumerator() => new(root, inactiveToo);
    IEnumerator<T> IEnumerable<T>.GetEnumerator() => GetEnumerator();
    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();

    public struct Enumerator : IEnumerator<T>
    {
        readonly bool _inactiveToo;
        Node? _at;
        int _component, _depth;

        /// <summary>Which child has been taken on each level above.</summary>
        int[] _way = [];

        internal Enumerator(Node? root, bool inactiveToo)
        {
            _inactiveToo = inactiveToo;
            // An inactive root ends the walk before it starts, unless inactive nodes are wanted.
            if (root != null && (inactiveToo || root.ActiveInTree)) _at = root;
        }

        public T Current { get; private set; } = null!;
        readonly object IEnumerator.Current => Current;

        public bool MoveNext()
        {
            for (; _at != null; _at = Next(_at), _component = 0)
                while (_component < _at.Components.Count)
                {
                    var component = _at.Components[_component++];
                    // Disabled components still count; only destroyed ones are passed over.
                    if (!component.IsAlive || component is not T found) continue;
                    Current = found;
                    return true;
                }
            return false;
        }

        Node? Next(Node from)
        {
            var child = 0;
            for (var at = from; at != null; at = at.Parent)
            {
                for (; child < at.Children.Count; child++)
                    if (_inactiveToo || at.Children[child].ActiveInTree)
                    {
                        Enter(child);
                        return at.Children[child];
                    }
                // Depth 0 is the root: going higher would walk on into its siblings.
                if (_depth == 0) break;
                // Back from child 2, the search in the parent goes on at 3.
                child = _way[--_depth] + 1;
            }
            return null;
        }

        void Enter(int child)
        {
            if (_depth == _way.Length)
            {
                var longer = ArrayPool<int>.Shared.Rent(Math.Max(32, 2 * _depth));
                _way.CopyTo(longer, 0);
                // Gives back the old array, so it has to come after the copy.
                Dispose();
                _way = longer;
            }
            _way[_depth++] = child;
        }

        public void Reset() => throw new NotSupportedException();

        public void Dispose()
        {
            if (_way.Length > 0) ArrayPool<int>.Shared.Return(_way);
            _way = [];
        }
    }
}
