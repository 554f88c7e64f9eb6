/*
 * Keeps the titles that a role owns apart from the one it shows. Give and Choose both end in Show,
 * which stores the choice, sends the owner the whole list and tells the others on the map.
 */
using Lanternway.Proto;

namespace Lanternway.Realm;

/// <summary>The titles of a role. It shows one of them.</summary>
static class Titles
{
    /// <summary>That of a newcomer, lost with the first one that is earned.</summary>
    public const int Newcomer = 1;

    const int Owned = 0, Shown = 1;

    public static void List(Hero hero) => hero.Send(new Proto81407004 { title_list = [.. hero.Role.Titles.Select(title => Info(hero, title))] });

    public static void Give(Hero hero, int title)
    {
        if (hero.Role.Titles.Contains(title)) return;
        hero.Role.Titles.Add(title);
        if (hero.Role.Titles.Remove(Newcomer)) hero.Send(new Proto81407006 { title_list = [Newcomer] });
        Show(hero, title);
    }

    /// <summary>
    /// Any is_equi but 1 takes the shown title off; asking for a title that isn't owned changes
    /// nothing.
    /// </summary>
    public static void Choose(World world, Hero hero, Proto11407001 request)
    {
        if (hero.Role.Titles.Contains(request.title_id)) Show(hero, request.is_equi == 1 ? request.title_id : 0);
    }

    static void Show(Hero hero, int title)
    {
        // Set before List, because Info marks as shown whichever title equals it.
        hero.Role.Title = title;
        List(hero);
        hero.Place.Tell(new Proto80400119 { role_id = hero.Id, title_list = [.. hero.Titles] }, except: hero);
    }

    static TitleInfo Info(Hero hero, int title) => new() { title_id = title, state = title == hero.Role.Title ? Shown : Owned };
}
