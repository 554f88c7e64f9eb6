using System.Text.Json.Serialization;

namespace Lanternway.Realm;

/// <summary>A role as it is kept on disk.</summary>
sealed class Role
{
    public required long Id { get; init; }

    public required string Account { get; init; }

    /// <summary>The listed server it lives on.</summary>
    public required int Server { get; init; }

    public required string Name { get; init; }

    /// <summary>1 man, 2 woman.</summary>
    public required int Sex { get; init; }

    /// <summary>Seconds since 1970.</summary>
    public required long Created { get; init; }

    public long LastPlayed { get; set; }

    public int Level { get; set; } = 1;

    public long Experience { get; set; }

    public int Scene { get; set; }

    /// <summary>World units.</summary>
    public float X { get; set; }

    public float Y { get; set; }

    /// <summary>Degrees, -180 to 180.</summary>
    public int Toward { get; set; }

    public long Blood { get; set; }

    /// <summary>The bag: how many of each item.</summary>
    public Dictionary<int, long> Items { get; init; } = [];

    // What older files lack keeps its beginning only when it can be set.

    /// <summary>The things of the bag that it wears.</summary>
    public List<int> Worn { get; set; } = [];

    /// <summary>Sits on its mount.</summary>
    public bool Rides { get; set; }

    /// <summary>How many of each box it has opened.</summary>
    public Dictionary<int, int> Opened { get; set; } = [];

    /// <summary>The task that it has, or can have next; 0 after the last one.</summary>
    public int Task { get; set; } = 1001;

    /// <summary>It has accepted the task.</summary>
    public bool HasTask { get; set; }

    /// <summary>What it has killed or gathered for it.</summary>
    public int TaskCount { get; set; }

    public List<int> Titles { get; set; } = [Realm.Titles.Newcomer];

    /// <summary>The title it shows; 0 for none.</summary>
    public int Title { get; set; } = Realm.Titles.Newcomer;

    /// <summary>The name of its club; empty for none.</summary>
    public string Club { get; set; } = "";

    /// <summary>The number of its head picture; 0 for the one that everybody has.</summary>
    public long Picture { get; set; }

    /// <summary>Steps of the newcomer's guide that it has taken.</summary>
    public List<string> Guides { get; set; } = [];

    public bool HasDuelled { get; set; }

    /// <summary>When it came to the islet for a match; a lost connection doesn't end that.</summary>
    [JsonIgnore]
    public double? DuelSince { get; set; }

    /// <summary>Whom it means to strike among players: 0 outlaws only, 2 everybody.</summary>
    public int Mood { get; set; }
}
