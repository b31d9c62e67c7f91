namespace Dwellory;

/// <summary>Plays the stories, and tells who waits for the screen when nothing occupies it any more.</summary>
public sealed partial class StoryManager
{
    const float ReleaseSeconds = 1.5f;
    const int Finished = 1, NoStory = -1;

    readonly List<Action> endActions = [];
    StoryPlayback? playback;
    Flow? flow;
    bool isShowingBuildPoints;
    int occupyCount;
    float releaseCountdown;

    /// <summary>Every start is refused.</summary>
    public bool DebugSkipAll { get => field || Tutorial.IsSkipped; set; }

    public bool IsRunning => playback is not null;

    /// <summary>A story has chosen what the camera shows: nothing else may be recommended now.</summary>
    public bool HoldsCamera => IsRunning || isShowingBuildPoints;

    /// <summary>Work that waits until nothing has occupied the screen for a moment. It runs once.</summary>
    public Action? OnStoryOccupyRelease { get; set; }

    /// <summary>Something holds the screen, or work still waits for its release.</summary>
    public bool IsOccupied => occupyCount > 0 || OnStoryOccupyRelease is not null;

    static StorageStoryModel Save => UserDataMoudule.Instance.StorageCook.StoryModel;

    /// <summary>There is nothing to prepare.</summary>
    [NotUsed] public void Init() { }

    /// <summary>The row that shows now.</summary>
    [NotUsed] public StoryConfig? GetCurStoryRes() => playback?.Row;

    public int GetCurStoryId() => playback?.Row.Id ?? NoStory;

    /// <summary>The id of the running story, which is that of its first row.</summary>
    [NotUsed] public int GetOriginalStoryId() => playback?.First.Id ?? NoStory;

    public void StartStory(int storyId) => StartStory(Config.Stories.GetStoryConfig(storyId), null);

    /// <summary>Starts a story at its first row; false when that can't be now. One in which nobody speaks is over on return.</summary>
    public bool StartStory(StoryConfig? first, Action? endCallback)
    {
        var refusal = DebugSkipAll ? "all stories are skipped"
            : !SceneFsm.IsAtHome ? "the player is not at home"
            : GameMain.App.WorldGuideMgr.IsRunning ? "a guide is running"
            : IsRunning ? $"story {GetCurStoryId()} is running"
            : null;
        if (refusal is not null)
            DebugUtil.LogWarning($"Story {first?.Id} does not start: {refusal}.");
        if (refusal is not null || first is null)
            return false;

        KeepForResume(first.Id);
        if (UIRoot.Instance.IsLeavingHome)
            return false;
        var story = playback = new StoryPlayback(first);
        if (endCallback is not null)
            endActions.Add(endCallback);
        AddStoryOccupy();
        var run = Flow.Run(() => Play(story));
        if (playback == story)
            flow = run;
        foreach (var gameEvent in FirstSteps.At(FirstSteps.Moment.StoryBegan, first.Id))
            GameMain.App.WorldGuideBIMgr.SendGuideBI(gameEvent);
        return true;
    }

    async Task Play(StoryPlayback story)
    {
        try
        {
            await story.Play();
        }
        finally
        {
            // A story that fails ends like any other; one that a restart has dropped starts again later.
            if (playback == story)
                StoryEnd(story);
        }
    }

    void StoryEnd(StoryPlayback story)
    {
        if (!story.IsCutOff)
            SaveStoryToFinished(story.First.Id);
        Action[] actions = [.. endActions];
        endActions.Clear();
        Guard.Call(story.End);
        (playback, flow) = (null, null);
        SubStoryOccupy();
        foreach (var action in actions)
            Guard.Call(action);
    }

    // The main screen comes back in its usual mode when the story's window has gone.
    internal async Task ShowBuildPoints()
    {
        await Wait.Until(static () => UIManager.Instance.GetUIWindow<UIStoryController>() is null);
        if (GameMain.App.WorldGuideMgr.IsRunning)
            return;
        isShowingBuildPoints = true;
        Guard.Call(static () => GameMain.App.WorldMgr.SwitchBuildUIMode(BuildUIMode.ShowBuildPoint));
        isShowingBuildPoints = false;
    }

    /// <summary>Leaves out the rest of the running story's lines. What its rows end with still happens.</summary>
    public void Skip() => playback?.Skip();

    /// <summary>Runs something when the running story ends.</summary>
    [NotUsed]
    public void AddStoryEndListener(Action action)
    {
        if (IsRunning)
            endActions.Add(action);
        else
            DebugUtil.LogError("No story is running whose end could be told.");
    }

    /// <summary>If the game is closed before this story has ended, or even begun, it is told after the next login.</summary>
    public void KeepForResume(int storyId) => Save.ResumeData[storyId] = true;

    /// <summary>A story waits for its turn.</summary>
    public bool HasDue => !DebugSkipAll && Save.ResumeData.Count > 0 && FindDue() is not null;

    /// <summary>Starts the next story that is due: one in which the game was closed, or that could not begin yet.</summary>
    public bool CheckResume() => FindDue() is { } first && StartStory(first, null);

    /// <summary>Forgets what can't be told any more on its way.</summary>
    StoryConfig? FindDue()
    {
        foreach (var id in Save.ResumeData.Keys.ToList())
        {
            if (Config.Stories.GetStoryConfig(id) is not { } first)
                DebugUtil.LogError("resume story error: [{0}] not found config", id);
            else if (!IsBuilt(first.RetiredByPoint))
                return first;
            Save.ResumeData.Remove(id);
        }
        return null;
    }

    public bool IsStoryFinished(int storyId) => UserDataMoudule.RequireStorageStory(storyId).State == Finished;

    /// <summary>The first building stands, so the game's other parts may speak up.</summary>
    public bool HasFirstBuilding => IsBuilt(Config.Common.GlobalConfig.SystemUnlockCondition);

    [NotUsed] public bool IsStoryForGuideFinished() => HasFirstBuilding;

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

    public void Clean()
    {
        subscriptions.Clear();
        endActions.Clear();
        (playback, OnStoryOccupyRelease, occupyCount) = (null, null, 0);
        flow?.End();
    }
}
