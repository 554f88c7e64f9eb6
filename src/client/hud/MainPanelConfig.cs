namespace Lanternway.Client.Hud;

/// <summary>The numbers of the HUD's parts.</summary>
public static class MainPanelConfig
{
    public const int SKILL_INDEX = 0, MINIMAP_INDEX = 1, EXP_INDEX = 2, TOP_RIGHT_INDEX = 3, TASK_INDEX = 4, BOTTOM_LEFT_INDEX = 5,
        LEFT_INFO_INDEX = 6, PLAYER_INDEX = 7, CHAT_INDEX = 8, JOY_INDEX = 9, BOSS_INFO_INDEX = 10, ANSWER_RANK = 11, HotSpringGuess = 12,
        CITY_GUARD_INDEX = 13, MAX_PANEL_NUM = 14;

    /// <summary>Parts that come and go by themselves, whatever happens to the others.</summary>
    public static readonly int[] Not_MainMenu = [BOSS_INFO_INDEX, ANSWER_RANK, HotSpringGuess, CITY_GUARD_INDEX];
}
