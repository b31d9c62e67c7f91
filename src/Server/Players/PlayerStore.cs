using System.Collections.Concurrent;

namespace Dwellory.Server;

/// <summary>All players of a data folder.</summary>
sealed class PlayerStore
{
    const int FirstId = 100_001;

    readonly string folder;
    readonly Random random;
    readonly Lock creating = new();
    readonly ConcurrentDictionary<int, Player> byId = [];
    readonly ConcurrentDictionary<string, Player> byDevice = [];

    /// <summary>By device: those of whom only the save is left.</summary>
    readonly Dictionary<string, int> lost = [];

    int lastId = FirstId - 1;

    public PlayerStore(string folder, Random random, TimeProvider clock)
    {
        this.folder = folder;
        this.random = random;
        Directory.CreateDirectory(folder);
        // A damaged player's id is taken, too: the save of that player still bears it.
        foreach (var file in Directory.GetFiles(folder))
            if (int.TryParse(Path.GetFileName(file).Split('.')[0], out var id))
                lastId = Math.Max(lastId, id);
        foreach (var file in Directory.GetFiles(folder, "*.json"))
            if (Player.Load(file, NextRandom(), clock.Now()) is { } player)
                Add(player);
        foreach (var file in Directory.GetFiles(folder, "*.save"))
            if (int.TryParse(Path.GetFileNameWithoutExtension(file), out var id) && Find(id) is null && SavedProfile.DeviceOf(file) is { } device)
                lost[device] = id;
    }

    public Player? Find(int id) => byId.GetValueOrDefault(id);

    /// <summary>The player of a device, made at first sight.</summary>
    public Player OfDevice(string deviceId, Func<PlayerState> create)
    {
        if (byDevice.TryGetValue(deviceId, out var known))
            return known;
        lock (creating)
        {
            if (byDevice.TryGetValue(deviceId, out known))
                return known;
            var state = create();
            state.DeviceId = deviceId;
            state.Id = lost.Remove(deviceId, out var id) ? id : ++lastId;
            var file = Path.Combine(folder, state.Id.ToString() + ".json");
            return Add(Player.Create(file, state, NextRandom()));
        }
    }

    Player Add(Player player)
    {
        byId[player.Id] = player;
        return byDevice[player.State.DeviceId] = player;
    }

    // Each player has a source of their own: one player's game goes the same way whatever the others do.
    Random NextRandom() => new(random.Next());
}
