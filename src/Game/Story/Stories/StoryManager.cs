namespace Dwellory;

/// <summary>Plays the stories, and tells who waits for the screen when nothing occupies it any more.</summary>
public sealed partial class StoryManager
{
    const float ReleaseSeconds = 1.5f;
    const int Finished = 1;

    int occupyCount;
    float releaseCountdown;

    /// <summary>Every start is refused.</summary>
    public bool DebugSkipAll { get => field || Tutorial.IsSkipped; set; }

    public bool IsRunning => false;

    /// <summary>Work that waits until nothing has occupied the screen for a moment. It runs once.</summary>
    public Action? OnStoryOccupyRelease { get; set; }

    static StorageStoryModel Save => UserDataMoudule.Instance.StorageCook.StoryModel;

    public void StartStory(int storyId) { }
    public bool CheckResume() => false;
    public bool OnResumeLevelResult(int levelId) => false;
    public bool OnBuildTrigger(int buildingPointId, int buildingId) => false;
    public void AddStoryEndListener(Action action) { }

    public bool IsStoryFinished(int storyId) => UserDataMoudule.RequireStorageStory(storyId).State == Finished;

    /// <summary>The story counts as told.</summary>
    public void SaveStoryToFinished(int storyId)
    {
        UserDataMoudule.RequireStorageStory(storyId).State = Finished;
        if (Save.ResumeData.ContainsKey(storyId))
            Save.ResumeData.Remove(storyId);
    }

    /// <summary>Holds <see cref="OnStoryOccupyRelease"/> back until the matching <see cref="SubStoryOccupy"/>.</summary>
    public void AddStoryOccupy() => occupyCount++;

    public void SubStoryOccupy()
    {
        occupyCount = Math.Max(0, occupyCount - 1);
        if (occupyCount == 0)
            releaseCountdown = ReleaseSeconds;
    }

    public void Update(float seconds)
    {
        if (OnStoryOccupyRelease is not { } release || occupyCount > 0)
            return;
        releaseCountdown = Math.Max(0, releaseCountdown - seconds);
        if (releaseCountdown > 0)
            return;
        OnStoryOccupyRelease = null;
        release();
    }

    public void Clean() => (OnStoryOccupyRelease, occupyCount) = (null, 0);
}
