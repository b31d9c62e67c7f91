using System.Buffers;
using System.Text.Encodings.Web;
using System.Text.Json;

namespace Dwellory.Engine;

/// <summary>
/// Small values that outlive the program. They are written to one file, on another thread: soon after each change, and at
/// once when <see cref="Flush"/> asks for it. The file is replaced as a whole, so it holds one finished save at any moment.
/// </summary>
public sealed class KeyValueStore : IDisposable
{
    readonly Dictionary<string, string> values = [];
    readonly Lock disk = new();
    readonly string? file;
    readonly Timer? writer;
    bool isChanged;

    /// <summary>A store that is forgotten with the program, for tests and tools.</summary>
    public KeyValueStore() { }

    /// <summary>Opens the store of a file, or a new one if there is none.</summary>
    public KeyValueStore(string file)
    {
        this.file = file;
        writer = new Timer(_ => Write());
        if (!File.Exists(file))
            return;
        try
        {
            Read(WholeFile.Read(file));
        }
        catch (Exception error) when (error is JsonException or InvalidOperationException)
        {
            values.Clear();
            WasDamaged = true;
            var aside = WholeFile.PutAside(file);
            Log.Error($"The saved values in '{file}' are damaged ({error.Message}). The game starts without them; the file was kept as '{aside}'.");
        }
    }

    /// <summary>How long a change waits for others before it is written.</summary>
    public TimeSpan AfterChange { get; init; } = TimeSpan.FromSeconds(0.5);

    /// <summary>How long a write that has failed waits for its next try.</summary>
    public TimeSpan AfterFailure { get; init; } = TimeSpan.FromSeconds(5);

    /// <summary>The file was damaged: this store began empty.</summary>
    public bool WasDamaged { get; }

    /// <summary>The last write failed; the store goes on trying.</summary>
    public bool CannotWrite { get; private set; }

    public bool Has(string key)
    {
        lock (values)
            return values.ContainsKey(key);
    }

    public string GetString(string key, string missing = "")
    {
        lock (values)
            return values.GetValueOrDefault(key, missing);
    }

    public int GetInt(string key, int missing = 0) =>
        int.TryParse(GetString(key), out var value) ? value : missing;

    public void Set(string key, string value) => Change(() => values[key] = value);
    public void Set(string key, int value) => Set(key, value.ToString());

    /// <summary>Sets values that belong together: the file holds all of them or none.</summary>
    public void Set(params (string Key, string Value)[] together) => Change(() =>
    {
        foreach (var (key, value) in together)
            values[key] = value;
    });

    public void CopyTo(KeyValueStore other)
    {
        lock (values)
            other.Set([.. values.Select(static value => (value.Key, value.Value))]);
    }

    public void Delete(string key) => Change(() => values.Remove(key));
    public void DeleteAll() => Change(values.Clear);

    /// <summary>Has all changes written now, without waiting for it. Many calls in a row cost few writes.</summary>
    public void Flush() => writer?.Change(TimeSpan.Zero, Timeout.InfiniteTimeSpan);

    /// <summary>Has all changes written now, and goes on, on the main thread, when that is done or has failed.</summary>
    public void Flush(Action then)
    {
        if (file is null)
            then();
        else
            Flow.Run(async () =>
            {
                await Wait.For(Task.Run(Write));
                then();
            });
    }

    /// <summary>Returns when everything is on disk.</summary>
    public void Dispose()
    {
        writer?.Dispose();
        Write();
    }

    void Change(Action change)
    {
        lock (values)
        {
            change();
            if (!isChanged)
                writer?.Change(AfterChange, Timeout.InfiniteTimeSpan);
            isChanged = true;
        }
    }

    void Write()
    {
        if (file is null)
            return;
        lock (disk)
        {
            Dictionary<string, string> all;
            lock (values)
            {
                if (!isChanged)
                    return;
                isChanged = false;
                all = new(values);
            }
            try
            {
                WholeFile.Write(file, ToJson(all));
                CannotWrite = false;
            }
            catch (Exception error) when (error is IOException or UnauthorizedAccessException)
            {
                Log.Once($"The game can't save to '{file}': {error.Message} Free some space or mend the folder's rights; the game tries again.");
                CannotWrite = true;
                lock (values)
                    isChanged = true;
                writer!.Change(AfterFailure, Timeout.InfiniteTimeSpan);
            }
        }
    }

    // Reader and writer are used directly: a serialiser alone would take longer to get ready than the whole store takes to load.
    void Read(byte[] text)
    {
        using var saved = JsonDocument.Parse(text);
        foreach (var value in saved.RootElement.EnumerateObject())
            values[value.Name] = value.Value.GetString() ?? "";
    }

    static ReadOnlyMemory<byte> ToJson(Dictionary<string, string> values)
    {
        var text = new ArrayBufferWriter<byte>();
        using var json = new Utf8JsonWriter(text, new() { Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping });
        json.WriteStartObject();
        foreach (var (key, value) in values)
            json.WriteString(key, value);
        json.WriteEndObject();
        json.Flush();
        return text.WrittenMemory;
    }
}
