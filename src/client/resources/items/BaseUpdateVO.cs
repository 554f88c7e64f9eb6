namespace Lanternway.Client.Resources;

/// <summary>A change of what the role carries, for scripts to tell each other.</summary>
/// <param name="type">What has changed, see <see cref="UpdateConfig"/>.</param>
public class BaseUpdateVO(string type)
{
    public string type = type;
}
