namespace Lanternway.Client.Things;

/// <summary>The icons in the upper right: whether they are folded away, which are new, and which the server has closed.</summary>
public sealed class TopRightIconAllData
{
    readonly HashSet<int> _clicked = [], _closed = [];
    bool _playerShows = true, _gameShows = true;

    public bool showState => _playerShows && _gameShows;

    /// <summary>The player's wish to see them counts more than the game's to hide them.</summary>
    public void setPlayerShowState(bool state) => Show(state, state || _gameShows);
    public void setSysShowState(bool state) => Show(_playerShows, state);

    void Show(bool byPlayer, bool byGame)
    {
        (_playerShows, _gameShows) = (byPlayer, byGame);
        AppFacade.getInstance().SendNotification(NotiConst.UPDATE_TOP_RIGHT_SHOW_STATE);
    }

    public bool getHasClick(int id) => _clicked.Contains(id);
    public void setHasClick(int id) => _clicked.Add(id);

    /// <summary>Icons that the server hasn't spoken of are open.</summary>
    public bool getCanServerOpen(int id) => !_closed.Contains(id);

    /// <param name="value">1 for open.</param>
    public void setCanServerOpen(int id, int value)
    {
        if (value == 1) _closed.Remove(id);
        else _closed.Add(id);
    }
}
