/*
 * Passes the interface's sounds on to the audio classes: two fixed ones, others by id.
 */
namespace Lanternway.Client.UI;

/// <summary>The sounds of the interface.</summary>
static class Sounds
{
    public static void Click() => AudioUtil.playClickBtnSound();
    public static void Tab() => AudioUtil.biaoqianClickBtnSound();

    public static void Play(string? id) => AudioManager.play(id);
}
