namespace TorvikSDK;

public sealed class StorageStoryModel : StorageBase
{
    public StorageDictionary<int, StorageStory> StoryDict { get; } = new();
    public StorageDictionary<int, bool> ResumeData { get; } = new();
    public Countdown LastOfDay { get; set => Set(ref field, value); } // the day of the last story of which each day tells one
}

public sealed class StorageStory : StorageBase
{
    public int State { get; set => Set(ref field, value); }
}
