/*
 * Gathers the folder names of models as compile-time strings, usable in constant patterns.
 */
namespace Lanternway.Client.Things;

/// <summary>The folders of models.</summary>
public static class AnCategory
{
    public const string NPC = "npc", USER = "roles", MOUNTS = "mounts", MONSTER = "monster", EFFECT = "effects", SCENE_EFFECT = "sceneEffect",
        PRODUCE = "produce";
}
