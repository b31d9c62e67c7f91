using System.Text.Json;
using Dwellory.Tables;
using Google.Protobuf;
using TorvikSDK.Network.API.Protocol;

namespace Dwellory.Server;

/// <summary>One player and the files that keep them. A player's requests come one after the other, each a whole or nothing.</summary>
sealed class Player
{
    static readonly JsonSerializerOptions strictly = new() { RespectNullableAnnotations = true };

    readonly Lock gate = new();
    readonly List<IMessage> news = [];
    readonly string stateFile, profileFile;
    byte[] stored, whole;
    long clock;

    Player(string stateFile, byte[] stored, Random random)
    {
        this.stateFile = stateFile;
        this.stored = whole = stored;
        profileFile = Path.ChangeExtension(stateFile, ".save");
        Random = random;
        State = Read(stored);
    }

    /// <summary>Hears what the player did not ask for, such as a visit. It must return at once.</summary>
    public event Action<IMessage>? Told;

    public bool IsHeard => Told != null;

    public PlayerState State { get; private set; }

    public Random Random { get; }

    public int Id => State.Id;

    /// <summary>The player of a file, or null when the file is damaged.</summary>
    public static Player? Load(string file, Random random, long now)
    {
        var player = SafeFile.Read(file, bytes => new Player(file, bytes, random));
        player?.LookAtClock(now);
        return player;
    }

    public static Player Create(string file, PlayerState state, Random random)
    {
        var bytes = Write(state);
        WholeFile.Write(file, bytes);
        return new Player(file, bytes, random);
    }

    /// <summary>Runs a change and stores it before it returns. If anything fails, the player stays as they were.</summary>
    public T Change<T>(Func<T> change)
    {
        lock (gate)
        {
            try
            {
                var result = change();
                Store();
                foreach (var message in news)
                    Told?.Invoke(message);
                return result;
            }
            catch
            {
                State = Read(whole);
                throw;
            }
            finally
            {
                news.Clear();
            }
        }
    }

    /// <summary>
    /// Shows the clock to all countdowns when the file was read, and when it was set back: before a change, with which it reaches
    /// the disk.
    /// </summary>
    public void LookAtClock(long now)
    {
        if (clock == 0 || now < clock)
        {
            var looking = new JsonSerializerOptions { Converters = { new CountdownJson(now, last: clock) } };
            State = JsonSerializer.Deserialize<PlayerState>(whole, looking)!;
            whole = Write(State);
        }
        clock = now;
    }

    /// <summary>Sends a message to the player's clients as soon as the present change is stored.</summary>
    public void Tell(IMessage message) => news.Add(message);

    /// <summary>The player's save, as the client sent it, or null before the first one.</summary>
    public Profile? Profile
    {
        get => SavedProfile.Read(profileFile);
        set => WholeFile.Write(profileFile, value!.ToByteArray());
    }

    void Store()
    {
        var bytes = Write(State);
        if (!bytes.AsSpan().SequenceEqual(stored))
            WholeFile.Write(stateFile, bytes);
        stored = whole = bytes;
    }

    static PlayerState Read(byte[] bytes) =>
        JsonSerializer.Deserialize<PlayerState>(bytes, strictly) ?? throw new JsonException("It holds no player.");

    static byte[] Write(PlayerState state) => JsonSerializer.SerializeToUtf8Bytes(state);
}
