namespace Dwellory;

/// <summary>Plays the story, unless something occupies the screen.</summary>
public sealed class StoryManager
{
    public void AddStoryOccupy() { }
    public void SubStoryOccupy() { }
    public void Update(float seconds) { }
    public void Clean() { }

    /// <summary>The story counts as told.</summary>
    public void SaveStoryToFinished(int storyId)
    {
        UserDataMoudule.RequireStorageStory(storyId).State = 1;
        var waiting = UserDataMoudule.Instance.StorageCook.StoryModel.ResumeData;
        if (waiting.ContainsKey(storyId))
            waiting.Remove(storyId);
    }
}
