namespace TorvikSDK;

/// <summary>Keeps files that were fetched from the network in memory; those that were not used for longest go first.</summary>
public sealed class FileMemoryCacheManager : Manager<FileMemoryCacheManager>
{
    const int maxMemoryCacheSize = 50 << 20;
    const int maxSingleFileMemoryCacheSize = 5 << 20;

    // The first was not used for longest.
    readonly OrderedDictionary<string, byte[]> dataMemoryCache = [];

    /// <summary>Bytes of all files together.</summary>
    public int CurrentMemoryCacheSize { get; private set; }

    /// <summary>Keeps a file, unless it is large.</summary>
    public void AddDataToMemoryCache(string key, byte[]? data)
    {
        if (key == "" || data is null || data.Length >= maxSingleFileMemoryCacheSize)
            return;
        Take(key);
        while (CurrentMemoryCacheSize + data.Length > maxMemoryCacheSize)
            Take(dataMemoryCache.GetAt(0).Key);
        Put(key, data);
    }

    public byte[]? GetDataFromMemoryCache(string key)
    {
        if (Take(key) is not { } data)
            return null;
        Put(key, data);
        return data;
    }

    void Put(string key, byte[] data)
    {
        dataMemoryCache.Add(key, data);
        CurrentMemoryCacheSize += data.Length;
    }

    byte[]? Take(string key)
    {
        if (!dataMemoryCache.Remove(key, out var data))
            return null;
        CurrentMemoryCacheSize -= data.Length;
        return data;
    }
}
