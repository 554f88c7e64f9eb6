using System.Collections;
using System.Linq.Expressions;
using System.Numerics;
using System.Reflection;

namespace Lanternway.Client.Script;

/// <summary>Turns a member into a function for <see cref="LuaNative"/>: compiled once, a call then reads its arguments, calls
/// and pushes the result without any look at types.</summary>
static class MethodCompiler
{
    // Readers and writers of the types that are copied; the others are objects.
    static readonly Dictionary<Type, (string Read, string Push)> Copied = new()
    {
        [typeof(double)] = (nameof(LuaState.ReadNumber), nameof(LuaState.PushNumber)),
        [typeof(long)] = (nameof(LuaState.ReadLong), nameof(LuaState.PushLong)),
        [typeof(ulong)] = (nameof(LuaState.ReadULong), nameof(LuaState.PushULong)),
        [typeof(bool)] = (nameof(LuaState.ReadBool), nameof(LuaState.PushBool)),
        [typeof(string)] = (nameof(LuaState.ReadText), nameof(LuaState.PushText)),
        [typeof(byte[])] = (nameof(LuaState.ReadBytes), nameof(LuaState.PushBytes)),
        [typeof(Vector2)] = (nameof(LuaState.ReadVector2), nameof(LuaState.PushVector2)),
        [typeof(Vector3)] = (nameof(LuaState.ReadVector3), nameof(LuaState.PushVector3)),
        [typeof(Vector4)] = (nameof(LuaState.ReadVector4), nameof(LuaState.PushVector4)),
        [typeof(Quaternion)] = (nameof(LuaState.ReadQuaternion), nameof(LuaState.PushQuaternion)),
        [typeof(Type)] = (nameof(LuaState.ReadClass), nameof(LuaState.PushAny)),
        [typeof(object)] = (nameof(LuaState.ReadAny), nameof(LuaState.PushAny)),
    };

    static readonly ParameterExpression State = Expression.Parameter(typeof(LuaState), "lua");

    /// <summary>Whether a call gives more than its result.</summary>
    public static bool HasOutputs(MethodBase method) => method.GetParameters().Any(IsOutput);

    public static bool IsOutput(ParameterInfo parameter) => parameter.ParameterType.IsByRef && !parameter.IsIn;

    /// <summary>A parameter's type without its "ref" or "out".</summary>
    public static Type Plain(ParameterInfo parameter) => parameter.ParameterType.IsByRef ? parameter.ParameterType.GetElementType()! : parameter.ParameterType;

    // ---- members

    public static LuaNative Getter(MemberInfo member)
    {
        var place = Place(member);
        return new(Compile([Push(place), Expression.Constant(1)]));
    }

    /// <summary>A value is set from the second argument; the first is the object or the class.</summary>
    public static LuaNative Setter(MemberInfo member)
    {
        var place = Place(member);
        var value = Read(place.Type, 2);
        if (IsNeededList(member, place.Type)) value = Expression.Coalesce(value, Expression.New(place.Type));
        return new(Compile([Expression.Assign(place, value), Expression.Constant(0)]));
    }

    /// <summary>Scripts empty a list with nil, and most of the game's have to be there.</summary>
    static bool IsNeededList(MemberInfo member, Type type) =>
        type.IsGenericType && (type.GetGenericTypeDefinition() == typeof(List<>) || type.GetGenericTypeDefinition() == typeof(Dictionary<,>))
        && (member is PropertyInfo property ? new NullabilityInfoContext().Create(property) : new NullabilityInfoContext().Create((FieldInfo)member))
            .WriteState == NullabilityState.NotNull;

    static MemberExpression Place(MemberInfo member)
    {
        var isStatic = member is FieldInfo { IsStatic: true } or PropertyInfo { GetMethod.IsStatic: true } or PropertyInfo { SetMethod.IsStatic: true };
        return Expression.MakeMemberAccess(isStatic ? null : Self(member.DeclaringType!), member);
    }

    // What scripts hold of a value type is a box, whose content is changed in place.
    static Expression Self(Type type) => type.IsValueType
        ? Expression.Unbox(Expression.Call(State, nameof(LuaState.ReadSelf), [typeof(object)]), type)
        : Expression.Call(State, nameof(LuaState.ReadSelf), [type]);

    /// <param name="first">The stack index of the first argument.</param>
    public static Func<LuaState, int> Method(MethodBase method, int first)
    {
        List<ParameterExpression> variables = [];
        List<Expression> steps = [];
        List<Expression> arguments = [];
        var outputs = new List<ParameterExpression>();
        foreach (var parameter in method.GetParameters())
        {
            // Arguments are read in their order, before the call, so that a wrong one calls nothing.
            var variable = Expression.Variable(Plain(parameter), parameter.Name);
            variables.Add(variable);
            arguments.Add(variable);
            if (IsOutput(parameter)) outputs.Add(variable);
            // What the method only gives back still has its place, where scripts put nil.
            if (parameter.IsOut) first++;
            else steps.Add(Expression.Assign(variable, Argument(parameter, first++)));
        }
        var call = method is ConstructorInfo constructor
            ? (Expression)Expression.New(constructor, arguments)
            : Expression.Call(method.IsStatic ? null : Self(method.DeclaringType!), (MethodInfo)method, arguments);
        var hasResult = call.Type != typeof(void);
        steps.Add(hasResult ? Push(call) : call);
        steps.AddRange(outputs.Select(Push));
        steps.Add(Expression.Constant((hasResult ? 1 : 0) + outputs.Count));
        return Compile(steps, variables);
    }

    static Func<LuaState, int> Compile(IEnumerable<Expression> steps, IEnumerable<ParameterExpression>? variables = null) =>
        Expression.Lambda<Func<LuaState, int>>(Expression.Block(variables ?? [], steps), State).Compile();

    // ---- values

    static Expression Argument(ParameterInfo parameter, int index)
    {
        var type = Plain(parameter);
        if (parameter.IsDefined(typeof(ParamArrayAttribute)))
            return Expression.Call(State, nameof(LuaState.ReadRest), [type.GetElementType()!], Expression.Constant(index));
        var given = Read(type, index);
        if (!parameter.HasDefaultValue && !IsOutput(parameter)) return given;
        var fallback = parameter is { HasDefaultValue: true, DefaultValue: { } value }
            ? Expression.Convert(Expression.Constant(value), type)
            : (Expression)Expression.Default(type);
        return Expression.Condition(Expression.Call(State, nameof(LuaState.Has), [], Expression.Constant(index)), given, fallback);
    }

    static Expression Read(Type type, int index)
    {
        var place = Expression.Constant(index);
        if (Copied.TryGetValue(type, out var copied)) return Expression.Call(State, copied.Read, [], place);
        if (type.IsEnum) return Expression.Convert(Expression.Call(State, nameof(LuaState.ReadLong), [], place), type);
        if (type.IsPrimitive) return Expression.Convert(Expression.Call(State, nameof(LuaState.ReadNumber), [], place), type);
        if (Nullable.GetUnderlyingType(type) is { } inner)
            return Expression.Condition(Expression.Call(State, nameof(LuaState.Has), [], place),
                Expression.Convert(Read(inner, index), type), Expression.Default(type));
        if (type.IsSubclassOf(typeof(Delegate))) return Expression.Call(State, nameof(LuaState.ReadCallback), [type], place);
        if (type.IsSZArray) return Expression.Call(State, nameof(LuaState.ReadArray), [type.GetElementType()!], place);
        if (IsMap(type)) return Expression.Call(State, nameof(LuaState.ReadMap), [type, .. type.GetGenericArguments()], place);
        if (ItemOf(type) is { } item) return Expression.Call(State, nameof(LuaState.ReadList), [type, item], place);
        return Expression.Call(State, nameof(LuaState.ReadObject), [type], place);
    }

    /// <summary>What a list holds that a script's table can be read as.</summary>
    public static Type? ItemOf(Type type) => type == typeof(IList) ? typeof(object)
        : type.IsGenericType && type.GetGenericArguments() is [var item] && type.IsAssignableFrom(typeof(List<>).MakeGenericType(item)) ? item : null;

    /// <summary>Whether a table may stand for it with its keys.</summary>
    public static bool IsMap(Type type) => type.IsGenericType && type.GetGenericArguments() is [var key, var item] && type.Name.Contains("Dictionary")
        && type.IsAssignableFrom(typeof(Dictionary<,>).MakeGenericType(key, item));

    static Expression Push(Expression value)
    {
        var type = value.Type;
        if (Copied.TryGetValue(type, out var copied)) return Expression.Call(State, copied.Push, [], value);
        if (type.IsEnum) return Expression.Call(State, nameof(LuaState.PushLong), [], Expression.Convert(value, typeof(long)));
        if (type.IsPrimitive) return Expression.Call(State, nameof(LuaState.PushNumber), [], Expression.Convert(value, typeof(double)));
        // An interface or a nullable value may hide anything; a class of the game's is an object and no more.
        var isObject = type.IsClass && !type.IsSubclassOf(typeof(Delegate)) && !type.IsAssignableTo(typeof(LuaReference));
        return Expression.Call(State, isObject ? nameof(LuaState.PushObject) : nameof(LuaState.PushAny), [], Expression.Convert(value, typeof(object)));
    }
}
