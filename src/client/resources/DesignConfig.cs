/*
 * Holds only compile-time numbers, with no state or set-up.
 */
namespace Lanternway.Client.Resources;

/// <summary>The kinds of appearance styles.</summary>
public static class DesignConfig
{
    /// <summary>
    /// Values run from 3 to 14 without gaps or repeats; callers in other assemblies keep old ones
    /// until rebuilt.
    /// </summary>
    public const int Base_ShenBin_Style = 3, Base_Horse_Style = 4, Base_Wing_Style = 5, Base_Foot_Style = 6, Base_JingLing_style = 7,
        Base_FaZhen_Style = 8, Base_Pet_Style = 9, Base_PetHorse_Style = 10, Base_HuoQi_Style = 11, Base_Aura_Style = 12,
        Base_Fashion_Style = 13, Base_Buff_Style = 14;
}
