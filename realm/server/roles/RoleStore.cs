using System.Globalization;
using System.Text.Json;
using System.Threading.Channels;

namespace Lanternway.Realm;

/// <summary>All roles, one file each. A file is written beside the old one and takes its name when it is whole; a disk may be slow, and the
/// world doesn't wait for it. One realm at a time has the folder: two would give the same id to different roles.</summary>
sealed class RoleStore : IDisposable
{
    const long FirstId = 10_000_001; // far from the ids of exits, people and monsters

    /// <summary>Anybody can think up accounts, and each role takes its place on the disk.</summary>
    const int Most = 2000;

    readonly string _folder;
    readonly Lock _lock = new(); // the server list asks from other threads
    readonly Dictionary<long, Role> _roles = [];
    readonly Dictionary<long, byte[]> _saved = []; // what the files hold, or will in a moment
    readonly HashSet<long> _due = [];
    readonly Channel<long> _queue = Channel.CreateUnbounded<long>(); // each role that is due stands there once
    readonly Task _writing;
    readonly Action<string> _log;
    readonly FileStream _claim;
    long _last = FirstId - 1;

    /// <exception cref="RolesTakenException">Another realm has the folder.</exception>
    public RoleStore(string folder, Action<string> log)
    {
        (_folder, _log) = (folder, log);
        _claim = FolderClaim.Take(folder) ?? throw new RolesTakenException(folder);
        foreach (var file in Directory.EnumerateFiles(folder, "*.json"))
        {
            // The id of a damaged file stays taken.
            if (long.TryParse(Path.GetFileNameWithoutExtension(file), NumberStyles.None, CultureInfo.InvariantCulture, out long id))
                _last = Math.Max(_last, id);
            try
            {
                if (JsonSerializer.Deserialize(File.ReadAllBytes(file), RoleJson.Default.Role) is { } role) _roles[role.Id] = role;
            }
            catch (Exception error) when (error is JsonException or IOException or UnauthorizedAccessException)
            {
                log($"{Path.GetFileName(file)} gives no role and stays where it is: {error.Message}");
            }
        }
        _writing = Task.Run(WriteAll);
    }

    /// <summary>The disk has refused the last role that was to be saved.</summary>
    public bool IsFailing { get; private set; }

    public bool IsFull
    {
        get
        {
            lock (_lock) return _roles.Count >= Most;
        }
    }

    public Role? Find(long id)
    {
        lock (_lock) return _roles.GetValueOrDefault(id);
    }

    /// <summary>The roles of an account on one of the listed servers, oldest first.</summary>
    public List<Role> Of(string account, int server)
    {
        lock (_lock) return [.. _roles.Values.Where(role => role.Account == account && role.Server == server).OrderBy(role => role.Id)];
    }

    public bool IsTaken(string name)
    {
        lock (_lock) return _roles.Values.Any(role => role.Name.Equals(name, StringComparison.OrdinalIgnoreCase));
    }

    public Role Create(Func<long, Role> make)
    {
        Role role;
        lock (_lock)
        {
            role = make(++_last);
            _roles.Add(role.Id, role);
            _saved[role.Id] = Bytes(role);
        }
        Write(role.Id);
        return role;
    }

    static byte[] Bytes(Role role) => JsonSerializer.SerializeToUtf8Bytes(role, RoleJson.Default.Role);

    /// <summary>Has a role written if it has changed. A disk that refuses is told of, and tried again with the next save.</summary>
    public void Save(Role role)
    {
        var bytes = Bytes(role);
        lock (_lock)
        {
            if (_saved.TryGetValue(role.Id, out var before) && before.AsSpan().SequenceEqual(bytes)) return;
            _saved[role.Id] = bytes;
            if (_due.Add(role.Id)) _queue.Writer.TryWrite(role.Id);
        }
    }

    async Task WriteAll()
    {
        await foreach (long id in _queue.Reader.ReadAllAsync()) Write(id);
    }

    void Write(long id)
    {
        byte[] bytes;
        lock (_lock)
        {
            _due.Remove(id);
            bytes = _saved[id];
        }
        try
        {
            WholeFile.Write(Path.Combine(_folder, id.ToString(CultureInfo.InvariantCulture) + ".json"), bytes);
            IsFailing = false;
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            lock (_lock)
                if (!_due.Contains(id)) _saved.Remove(id);
            if (!IsFailing) _log($"roles can't be saved: {error.Message}");
            IsFailing = true;
        }
    }

    public void Dispose()
    {
        _queue.Writer.TryComplete(); // it may have ended before
        _writing.Wait();
        _claim.Dispose();
    }
}
