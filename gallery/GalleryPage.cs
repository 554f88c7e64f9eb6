using System.Collections;

namespace Lanternway.Client.Gallery;

/// <summary>One feature on one page: a person clicks through it, and the test run does the same by itself. Every class
/// that derives from this is a page and needs no list.</summary>
public abstract class GalleryPage
{
    /// <summary>What the page is called, in the list and on the command line.</summary>
    public abstract string Name { get; }

    /// <summary>Pages of a group stand together: "Engine", "Toolkit", "Widgets", "World", …</summary>
    public abstract string Group { get; }

    /// <summary>Builds the page's nodes in the scene that is active now, cameras included.</summary>
    public abstract void Build();

    /// <summary>There is little to see before its own steps have begun: whoever opens it watches them up to the first click.</summary>
    public virtual bool PlaysItself => false;

    /// <summary>Tries the page with real pointer events and checks what a person would see.</summary>
    public abstract IEnumerator Try(Hand hand);
}
