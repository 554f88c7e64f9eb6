using System.Numerics;

namespace Lanternway.Realm;

/// <summary>One use of a skill, as everybody in view is told of it.</summary>
/// <param name="By">1 a role, 2 its pet; monsters need another number, or players are warned of each other.</param>
readonly record struct Use(int By, int Skill, Vector2 Aim, int Level = 1, int Step = 1);
