using System.Collections;
using System.Reflection;
using Lanternway.Client;
using Lanternway.Engine;
using Xunit;

namespace Lanternway.Tests;

/// <summary>Whoever has left the world leaves nothing of it behind.</summary>
public sealed class LeavingTests
{
    const BindingFlags Fields = BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;

    [Fact]
    public void Nothing_holds_what_has_ended()
    {
        using var play = new Play();
        play.Spawn(20013);
        LoginScene.Define();
        var owned = Lifetime.Stay.Owned.Concat(Lifetime.Map.Owned).ToHashSet(ReferenceEqualityComparer.Instance);
        ConnectionManager.loginOut();
        play.Until(static () => Scenes.Active.Name == LoginScene.Name);
        play.Step(30);
        // What the old scene has touched in its last frames goes when the next role enters.
        Lifetime.Stay.End();
        var held = Ways(owned).ToList();
        Assert.True(held.Count == 0, $"{held.Count} of {owned.Count}:\n{string.Join('\n', held)}");
    }

    /// <summary>Rooms whose state belongs to a stay, or to a map.</summary>
    static readonly string[] OfPlay = ["World", "Fight", "Things", "Role", "Hud"];

    /// <summary>The measures of the map that is there, the map files, and what effects are made of.</summary>
    static readonly Type[] OfTheProgram = [typeof(MapConfig), typeof(MapResource), typeof(Template_effectVO)];

    [Fact]
    public void Play_keeps_nothing_in_static_fields()
    {
        var kept =
            from type in typeof(Game).Assembly.GetTypes().Except(OfTheProgram)
            where type.Namespace?.Split('.') is ["Lanternway", "Client", var room, ..] && OfPlay.Contains(room) && !type.Name.StartsWith('<')
            from field in type.GetFields(Fields | BindingFlags.Static)
            where !field.IsLiteral && CanChange(field)
            select $"{type.Name}.{field.Name}";
        Assert.Empty(kept);
    }

    /// <summary>Callbacks don't count: the rooms above give them once.</summary>
    static bool CanChange(FieldInfo field) => field.IsInitOnly
        ? IsList(field.FieldType) || field.FieldType.Assembly == typeof(Game).Assembly && field.FieldType.GetFields(Fields | BindingFlags.Instance)
            .Any(static part => !part.IsInitOnly || IsList(part.FieldType))
        : !field.FieldType.IsAssignableTo(typeof(Delegate));

    /// <summary>Arrays and lists that can only be read are tables.</summary>
    static bool IsList(Type type) => type is { IsClass: true, IsArray: false } && type != typeof(string) && type.IsAssignableTo(typeof(IEnumerable));

    static readonly Dictionary<Type, bool> Holders = [];

    /// <summary>Whether anything can be reached from a value of this type.</summary>
    static bool CanHold(Type type)
    {
        if (type.IsPointer || type.IsFunctionPointer || type.IsPrimitive || type.IsEnum) return false;
        if (!type.IsValueType) return true;
        if (Holders.TryGetValue(type, out var known)) return known;
        return Holders[type] = type.GetFields(Fields | BindingFlags.Instance).Any(static field => CanHold(field.FieldType));
    }

    /// <summary>The shortest way to each of these objects from a static field of the game or the engine.</summary>
    static IEnumerable<string> Ways(HashSet<object> wanted)
    {
        var seen = new HashSet<object>(ReferenceEqualityComparer.Instance);
        var open = new Queue<(object Thing, string Way)>();
        foreach (var type in new[] { typeof(Game), typeof(Loop) }.SelectMany(static known => known.Assembly.GetTypes()))
        {
            if (type.ContainsGenericParameters) continue;
            foreach (var field in type.GetFields(Fields | BindingFlags.Static))
                if (!field.IsLiteral && !field.FieldType.IsPointer && !field.FieldType.IsByRefLike) Look(field.GetValue(null), $"{type.Name}.{field.Name}");
        }
        while (open.TryDequeue(out var next))
        {
            if (wanted.Contains(next.Thing))
            {
                yield return $"{next.Thing.GetType().FullName} is held by {next.Way}";
                continue;
            }
            if (next.Thing is Array array)
            {
                foreach (var item in array) Look(item, next.Way + "[]");
                continue;
            }
            for (var type = next.Thing.GetType(); type != null; type = type.BaseType)
                foreach (var field in type.GetFields(Fields | BindingFlags.Instance))
                    if (CanHold(field.FieldType))
                        Look(field.GetValue(next.Thing), $"{next.Way}.{field.Name}");
        }

        void Look(object? thing, string way)
        {
            if (thing is null or string or Type or MemberInfo or Pointer or Thread or WeakReference or Assembly || !CanHold(thing.GetType())) return;
            if (thing is Array array && !CanHold(array.GetType().GetElementType()!)) return;
            if (thing.GetType().IsValueType || seen.Add(thing)) open.Enqueue((thing, way));
        }
    }
}
