namespace Dwellory;

/// <summary>Plays the story, unless something occupies the screen.</summary>
public sealed class StoryManager
{
    public void AddStoryOccupy() { }
    public void SubStoryOccupy() { }
    public void Update(float seconds) { }
    public void Clean() { }
}
