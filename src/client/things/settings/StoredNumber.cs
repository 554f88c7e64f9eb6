using Lanternway.Engine;

namespace Lanternway.Client.Things;

/// <summary>A number among the stored settings. It is asked for with every frame, so it is read once.</summary>
/// <param name="otherwise">What it is until the player has chosen.</param>
sealed class StoredNumber(string key, int otherwise)
{
    int? _value;

    public string Key => key;

    public int Value
    {
        get => _value ??= StoredSettings.Int(key, otherwise);
        set
        {
            _value = value;
            StoredSettings.Set(key, value);
        }
    }
}
