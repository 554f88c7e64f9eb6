namespace Lanternway.Client.Role;

/// <summary>A bundle that a film needs. A failed load is tried again, but not for ever: whoever waits behind a dark screen has to
/// get on.</summary>
sealed class FilmFile(string path, Action<LoadParam> loaded, Action missing)
{
    const string Holder = "newer";
    const int MostTries = 3;

    LoadParam? _bundle;
    bool _isOver;
    int _tries;

    /// <param name="isPeople">A model that others wear, too; it stays longer.</param>
    public void Load(bool isPeople = false)
    {
        _tries++;
        if (isPeople) LoadManager.getInstance().LoadSceneBundle(path, OnLoaded, null, _ => Again(isPeople), priority: 2, keepTime: 60);
        else LoadManager.getInstance().LoadScene(path, OnLoaded, null, _ => Again(isPeople), priority: 4, keepTime: 5);
    }

    void OnLoaded(LoadRequest request, object? _)
    {
        if (_isOver) return;
        _bundle = LoadManager.getInstance().getResource(request, Holder);
        if (_bundle == null) missing();
        else loaded(_bundle);
    }

    void Again(bool isPeople)
    {
        if (_isOver) return;
        if (_tries < MostTries) Load(isPeople);
        else missing();
    }

    public void Release()
    {
        _isOver = true;
        if (_bundle != null) LoadManager.getInstance().returnResource(_bundle, Holder);
        _bundle = null;
    }
}
