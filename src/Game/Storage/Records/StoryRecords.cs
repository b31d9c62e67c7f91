namespace TorvikSDK;

public sealed class StorageStoryModel : StorageBase
{
    public StorageDictionary<int, StorageStory> StoryDict { get; } = new();
    public StorageDictionary<int, bool> ResumeData { get; } = new();
}

public sealed class StorageStory : StorageBase
{
    public int State { get; set => Set(ref field, value); }
}
