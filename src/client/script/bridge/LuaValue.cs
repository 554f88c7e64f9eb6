using System.Globalization;

namespace Lanternway.Client.Script;

/// <summary>What a script answered or a table holds. Reading it as another type gives 0, false or null, never an error.</summary>
public readonly struct LuaValue
{
    static readonly object NumberMark = new(), TrueMark = new(), FalseMark = new();

    readonly object? _object;
    readonly double _number;

    internal LuaValue(double number) => (_object, _number) = (NumberMark, number);
    internal LuaValue(bool flag) => _object = flag ? TrueMark : FalseMark;
    internal LuaValue(object? value) => _object = value;

    /// <summary>Any value of the game's.</summary>
    internal static LuaValue Of(object? value) => value switch
    {
        LuaValue known => known,
        double number => new(number),
        bool flag => new(flag),
        long => new(value),
        int or float or uint or short or ushort or byte or sbyte => new(Convert.ToDouble(value, CultureInfo.InvariantCulture)),
        _ => new(value),
    };

    public bool IsNone => _object == null;
    public bool IsNumber => _object == NumberMark;

    /// <summary>Whether it reads as a number: one of any size, or a text of one.</summary>
    public bool IsNumeric => IsNumber || _object is long || _object is string text && double.TryParse(text, CultureInfo.InvariantCulture, out _);

    /// <summary>As scripts see it: all but nil and false are true.</summary>
    public bool Bool => _object != null && _object != FalseMark;

    public double Double => _object switch
    {
        _ when IsNumber => _number,
        long id => id,
        string text when double.TryParse(text, CultureInfo.InvariantCulture, out var number) => number,
        _ => 0,
    };

    public long Long => _object switch
    {
        _ when IsNumber => (long)_number,
        long id => id,
        string text when long.TryParse(text, CultureInfo.InvariantCulture, out var number) => number,
        _ => (long)Double,
    };

    public float Float => (float)Double;
    public int Int => (int)Long;

    /// <summary>A number as its text too; null for all that is neither.</summary>
    public string? Text => IsNumber ? _number.ToString(CultureInfo.InvariantCulture) : _object as string
        ?? (_object as long?)?.ToString(CultureInfo.InvariantCulture);

    public LuaTable? Table => _object as LuaTable;
    public LuaFunction? Function => _object as LuaFunction;

    /// <summary>The game's own object, which a script has handed back.</summary>
    public T? As<T>() where T : class => Object as T;

    /// <summary>As the game's general readers take it: numbers as double, or as long above 2^53.</summary>
    public object? Object => IsNumber ? _number : _object == TrueMark ? true : _object == FalseMark ? false : _object;

    public override string ToString() => Text ?? Object?.ToString() ?? "nil";
}
