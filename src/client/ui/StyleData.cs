namespace Lanternway.Client.UI;

/// <summary>What a role wears in each place, for the scripts.</summary>
public sealed class StyleData
{
    public int fazhen, jingling, shenbin, cloth, waepon, mount, is_horse, wings, fabao, zhenling, shenjian, foot, fashion, pet, pet_mount,
        pet_weapon, pet_fabao, pet_aura, buff;
}
