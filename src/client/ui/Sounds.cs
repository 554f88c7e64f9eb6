namespace Lanternway.Client.UI;

/// <summary>The sounds of the interface.</summary>
static class Sounds
{
    public static void Click() => GameState.PlaySound("ui_btn_1");
    public static void Tab() => GameState.PlaySound("ui_label_1");

    public static void Play(string? id)
    {
        if (id != null) GameState.PlaySound(id);
    }
}
