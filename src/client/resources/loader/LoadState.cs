/*
 * Tells apart a load under way from one ended, well or badly.
 */
namespace Lanternway.Client.Resources;

public enum LoadState
{
    Running,
    Finished,
    Failed,
}
