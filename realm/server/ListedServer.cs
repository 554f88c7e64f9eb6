namespace Lanternway.Realm;

/// <summary>One line of the server list. All lead to this realm; each has its own roles, and every kind is there once.</summary>
sealed record ListedServer(int Id, int Zone, string Name, int Status, string OpenTime)
{
    const int Maintenance = -1, Closed = 0, Open = 1, New = 3;

    public static readonly (int Id, string Name)[] Zones = [(1, "燈河兩岸"), (2, "霧澤深處")];

    public static readonly ListedServer[] All =
    [
        new(1, 1, "燈河一區", Open, "2018-03-23 10:00:00") { Online = 128, IsDefault = true },
        new(2, 1, "燈河二區", New, "2018-04-02 10:00:00") { Online = 12 },
        new(3, 1, "渡口", Open, "2018-03-01 10:00:00") { Online = 500, MaxOnline = 500 },
        new(4, 2, "霧澤一區", Maintenance, "2018-02-11 10:00:00"),
        new(5, 2, "霧澤二區", Closed, "2018-02-18 10:00:00") { Text = "霧澤二區已與燈河一區合併，請從燈河一區進入。" },
    ];

    public int Online { get; init; }

    /// <summary>0 for no limit.</summary>
    public int MaxOnline { get; init; }

    public bool IsDefault { get; init; }

    /// <summary>Shown to whoever wants to enter a closed server.</summary>
    public string Text { get; init; } = "";

    public bool IsOpen => Status is Open or New && (MaxOnline == 0 || Online < MaxOnline);

    public static ListedServer Find(int id) => All.First(server => server.Id == id);
}
