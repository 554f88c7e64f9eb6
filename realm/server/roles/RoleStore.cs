using System.Globalization;
using System.Text.Json;

namespace Lanternway.Realm;

/// <summary>All roles, one file each. A file is written beside the old one and takes its name when it is whole.</summary>
sealed class RoleStore
{
    const long FirstId = 10_000_001; // far from the ids of exits, people and monsters

    readonly string _folder;
    readonly Lock _lock = new(); // the server list asks from other threads
    readonly Dictionary<long, Role> _roles = [];

    public RoleStore(string folder, Action<string> log)
    {
        _folder = folder;
        Directory.CreateDirectory(folder);
        foreach (var file in Directory.EnumerateFiles(folder, "*.json"))
        {
            try
            {
                if (JsonSerializer.Deserialize(File.ReadAllBytes(file), RoleJson.Default.Role) is { } role) _roles[role.Id] = role;
            }
            catch (JsonException error)
            {
                log($"{Path.GetFileName(file)} holds no role and stays where it is: {error.Message}");
            }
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
            role = make(_roles.Count == 0 ? FirstId : _roles.Keys.Max() + 1);
            _roles.Add(role.Id, role);
        }
        Save(role);
        return role;
    }

    public void Save(Role role)
    {
        var file = Path.Combine(_folder, role.Id.ToString(CultureInfo.InvariantCulture) + ".json");
        AsideFile.Write(file, JsonSerializer.SerializeToUtf8Bytes(role, RoleJson.Default.Role));
    }
}
