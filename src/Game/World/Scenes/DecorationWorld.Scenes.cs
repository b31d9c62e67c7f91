namespace Dwellory;

/// <summary>The characters on the map and their little scenes.</summary>
public sealed partial class DecorationWorld
{
    public void LoadStoryData(DecorationArea area) { }
    public bool TryPreloadStory(string storyPath) => false;
    public bool TryPreloadNpc(string npcName) => false;

    public void PlayStory(string storyPath, Action? callback, bool quickEnd, bool playForever)
    {
        if (!playForever)
            callback?.Invoke();
    }

    public void OnStoryEnd() { }
    public void NpcBeHappy(string indexData) { }
    public void CheckForeverStory(bool fromLogin) { }
    public void UpdateNpcForeverAnimation(string npcName, string storyPath, bool quickEnd) => Storage.WorldNpcStoryDict[npcName] = storyPath;
}
