/*
 * Walks a chain of story rows, each naming its successor in NextId, until a negative id ends it.
 * Play is the loop: ShowStep shows the current row and waits, then EndStep carries out its finish
 * action. Skip and the window's callback don't advance anything themselves; they clear
 * waitsForTap, which ShowStep's wait polls. Leaving home or losing the window sets IsCutOff and
 * stops the loop before that row's ending. End reads the Row at which Play stopped, so it belongs
 * after Play.
 */
using static Dwellory.Tables.StoryFinishActionType;

namespace Dwellory;

/// <summary>One story from its first row to its last: each row shows, waits for the player, and does what it ends with.</summary>
sealed class StoryPlayback(StoryConfig first)
{
    // No story waits longer for the map's camera or one of its scenes.
    const float LongestGlide = 5, LongestScene = 120;
    const float SecondsOfWaking = 1.8f;

    /// <summary>
    /// A skip outlasts its row: isSkipping stays set until a row opens the window for a tap or
    /// PlayScenes runs.
    /// </summary>
    bool isSkipping, waitsForTap, isCutShort;

    public StoryConfig First { get; } = first;
    public StoryConfig Row { get; private set; } = first;

    /// <summary>The player has left home before it was told to its end: it is still due.</summary>
    public bool IsCutOff { get; private set; }

    static GameApp App => GameMain.App;
    static DecorationWorld? World => App.DecorationMgr.CurrentWorld;
    static UIStoryController? Window => UIManager.Instance.GetUIWindow<UIStoryController>();

    /// <summary>
    /// Text that is no number counts as 0.
    /// </summary>
    int Param1 => int.TryParse(Row.StepFinishActionParam1, out var number) ? number : 0;

    public async Task Play()
    {
        await FetchAreaArt();
        while (true)
        {
            await ShowStep();
            // The |= keeps a cut-off that ShowStep has already found, even if the player is at
            // home.
            if (IsCutOff |= !SceneFsm.IsAtHome)
                return;
            await EndStep();
            if (Row.NextId < 0)
                return;
            if (Config.Stories.GetStoryConfig(Row.NextId) is not { } next)
            {
                Log.Error(" Next " + Row.NextId + " config not found");
                // Only End reads this: a chain that breaks off here must not go on to the build
                // points.
                isCutShort = true;
                return;
            }
            Row = next;
        }
    }

    public void Skip()
    {
        if (!waitsForTap)
            return;
        App.WorldGuideBIMgr.SendGuideBI(GameEventType.GameEventStorylineSkip, Row.Id.ToString());
        (waitsForTap, isSkipping) = (false, true);
    }

    public void End()
    {
        World?.OnStoryEnd();
        Window?.EndDialogStory();
        if (!isCutShort && Row.StepFinishActionParam3 == "1")
            Flow.Run(App.StoryMgr.ShowBuildPoints);
    }

    // The player may decline, and the download may fail: the story is then told without the art.
    async Task FetchAreaArt()
    {
        if (App.DecorationMgr.FindArea(Row.AreaId) is not { } area)
            Log.Error("StoryManager.OnStoryBegan: not found area: " + Row.AreaId);
        else if (!area.ResourceLoaded)
        {
            area.PopupDownloadResource(null, null, hasCloseButton: true);
            await Wait.Until(static () => UIManager.Instance.GetOpenWindow<NoticeDownloadAreaController>() is null);
        }
    }

    /// <summary>
    /// The start event is sent even for rows that show nothing: those of type ONLY_PLAY_PARAM_5,
    /// and skipped ones whose CgControlType is 0.
    /// </summary>
    async Task ShowStep()
    {
        App.WorldGuideBIMgr.SendGuideBI(GameEventType.GameEventStorylineStart, Row.Id.ToString());
        if (Row.StoryType == StoryType.NPC_SHOW)
            await PlayScenes();
        else if (Row.StoryType != StoryType.ONLY_PLAY_PARAM_5 && (!isSkipping || Row.CgControlType != 0) && OpenWindow() is { } window)
        {
            (isSkipping, waitsForTap) = (false, true);
            // The callback compares its own row with the current one, so a late call from an
            // earlier row leaves the new row's wait alone.
            var row = Row;
            window.PlayDialogStory(row, () => waitsForTap &= row != Row);
            // If the window dies first, waitsForTap is still true, and the next line turns that
            // into IsCutOff. A tap or a skip has cleared it.
            await Wait.Until(() => !waitsForTap || !window.IsAlive);
            (IsCutOff, waitsForTap) = (waitsForTap, false);
        }
    }

    static UIStoryController? OpenWindow() => UIManager.Instance.OpenWindow<UIStoryController>();

    async Task EndStep()
    {
        // Comes before the finish action because PlayScenes resets isSkipping, which quickEnd
        // still needs. A guide started by this same row doesn't delay these scenes either.
        PlayLastingScenes();
        var action = Row.StepFinishActionType;
        // The pattern binds tighter than &&, so a skip suppresses the task info for both types.
        if (action is SHOW_TASK_INFO or NPC_STORY_AND_SHOW_TASK_INFO && !isSkipping)
            OpenWindow()?.ShowTaskInfo(Row);
        switch (action)
        {
            case FOCUS_BUILDING_POINT when !isSkipping && World is { } world:
                Window?.ShowMap();
                await Called(1, LongestGlide, arrived => world.FocusBuildingPoint(Param1, arrived));
                break;
            case START_FTE when App.WorldGuideMgr.GetIsRunningGuideId() != Param1:
                App.WorldGuideMgr.StartGuide(Param1, false);
                break;
            case UNLOCK_FRIEND_TREE:
                Window?.ShowMap();
                FriendTreeModule.Instance.GuideUnlock();
                if (!isSkipping)
                    await Wait.RealSeconds(SecondsOfWaking);
                break;
            case NPC_STORY or NPC_STORY_AND_SHOW_TASK_INFO:
                await PlayScenes();
                break;
            case SHOW_RENAME_UI:
                App.WorldMgr.TellNow(new NamingDue());
                break;
        }
    }

    /// <summary>Starts the scenes that go on behind the story and after it.</summary>
    void PlayLastingScenes()
    {
        if (Paths(Row.StepFinishActionParam5) is [var path, ..])
        {
            // Fixed now, as the scene may start only after a guide, when isSkipping can have
            // changed. The last row never ends quickly, even when skipped.
            var quickEnd = isSkipping && Row.NextId >= 0;
            Action play = () => World?.PlayStory(path, null, quickEnd, false);
            if (App.WorldGuideMgr.IsRunning)
            {
                DebugUtil.Log("World Guide is running , npc actions is watting !");
                App.WorldGuideMgr.WorldGuideEndActions += play;
            }
            else
                play();
        }
        // An entry needs exactly two parts: of "7,walk#8" only the first is used, and "8" is
        // passed over silently.
        foreach (var entry in Row.NpcForeverStory.Split('#'))
            if (Paths(entry) is [var npc, var scene])
                World?.UpdateNpcForeverAnimation(npc, scene, false);
    }

    /// <summary>Hides the window and plays all of the row's scenes on the map at once. They can't be skipped.</summary>
    async Task PlayScenes()
    {
        isSkipping = false;
        // Opened although it hides at once: it keeps the main screen away.
        OpenWindow()?.OnPlayDecorationStory();
        var paths = Paths(Row.StepFinishActionParam4);
        if (paths.Length == 0)
            Log.Error($"PlayDecorationStory error, story [{Row.Id}] StepFinishActionParam4 was null.");
        else if (World is { } world)
            await Called(paths.Length, LongestScene, ended => Array.ForEach(paths, path => world.PlayStory(path, ended, false, false)));
    }

    /// <summary>
    /// Waits until the callback has come the given number of times, the time is up or the player
    /// leaves home. Three scenes need three calls but share one limit of 120 seconds. Both lambdas
    /// use the same times, so a callback that fires during start counts too.
    /// </summary>
    static Wait.Moment Called(int times, float longest, Action<Action> start)
    {
        var latest = Time.RealNow + longest;
        start(() => times--);
        return Wait.Until(() => times <= 0 || Time.RealNow > latest || !SceneFsm.IsAtHome);
    }

    static string[] Paths(string text) => text.Split(',', StringSplitOptions.RemoveEmptyEntries);
}
