/*
 * Finds the recipe books of this assembly by reflection and joins their recipes into one list,
 * which is returned if its paths pass both checks.
 */
using System.Reflection;

namespace Lanternway.Packer;

/// <summary>All recipe books of this program.</summary>
public static class RecipeBooks
{
    /// <param name="except">A book that asks what the others hold leaves itself out.</param>
    public static IReadOnlyList<Recipe> All(IRecipeBook? except = null)
    {
        // Each call makes new books, through a constructor without parameters that may be private.
        // ToList runs them once, so the checks and the caller see the same recipes.
        var recipes = Assembly.GetExecutingAssembly().GetTypes()
            .Where(type => type is { IsAbstract: false, IsInterface: false } && type.IsAssignableTo(typeof(IRecipeBook)) && type != except?.GetType())
            .SelectMany(type => ((IRecipeBook)Activator.CreateInstance(type, nonPublic: true)!).Recipes().Select(recipe => recipe with { Book = type }))
            .ToList();
        foreach (var twice in recipes.GroupBy(recipe => recipe.Path).Where(group => group.Count() > 1))
            throw new InvalidOperationException($"{twice.Key} has {twice.Count()} recipes");
        // The lists put commas between their fields, and the publisher appends the path straight
        // to a folder's name.
        foreach (var odd in recipes.Where(recipe => !recipe.Path.StartsWith('/') || recipe.Path.Contains(',')))
            throw new InvalidOperationException($"'{odd.Path}' must begin with '/' and hold no ','");
        return recipes;
    }
}
