using Dwellory.Tools;
using Game.Tests.App;

namespace Game.Tests.Story;

/// <summary>A new player with the tutorial on, who follows the hand and otherwise does the obvious thing, all by real taps.</summary>
public abstract class Newcomer : HomeGame
{
    const int MostTurns = 900;

    static readonly int[] Road = [3100310, 3100320, 3100340, 3100220, 3100330, 3101620, 3100500, 3100510, 3100530];

    // What goes on in a window, the topmost first.
    static readonly string[] Buttons =
    [
        "OkayButton", "OkButton", "MapButton", "RetryButton", "ContinueButton", "ConfirmButton", "SpinGroup/SpinButton",
        "CookingLevelStartUI/ButtonGroup/PlayButton",
        "CloseButton", "close",
    ];

    /// <summary>The story rows, guide steps and lesson steps that were tapped, in their order.</summary>
    protected List<int> Seen { get; } = [];

    protected static UserDataMoudule Player => UserDataMoudule.Instance;

    static int Shown => GameGuideManager.Instance.GuideStepExecutor?.StepInfo.StepId
        ?? Math.Max(GameMain.App.StoryMgr.GetCurStoryId(), GameMain.App.WorldGuideMgr.GetIsRunningGuideId());

    protected override void Start(KeyValueStore store)
    {
        base.Start(store);
        Tutorial.IsSkipped = false;
    }

    /// <summary>Plays until something is so.</summary>
    /// <param name="calm">Seconds for which the player looks on before doing something unasked.</param>
    /// <param name="meets">Runs before the first tap on each row or step.</param>
    protected void PlayOn(Func<bool> until, float calm, Action<int>? meets = null)
    {
        for (var turns = 0f; !until(); turns += Math.Min(calm, 1))
        {
            if (turns > MostTurns)
            {
                SavePicture("Stuck");
                Assert.Fail($"The player is stuck after {string.Join(' ', Seen)}.");
            }
            if (Tutorial.IsBusy)
                Pupil.TapNext(() => Meet(meets));
            else if (LooksOn(calm) && !until())
                DoTheObvious();
        }
    }

    void Meet(Action<int>? meets)
    {
        if (Shown is var id && Seen.Contains(id))
            return;
        Seen.Add(id);
        meets?.Invoke(id);
    }

    static bool LooksOn(float seconds)
    {
        var end = Time.RealNow + seconds;
        PlayUntil(() => Tutorial.IsBusy || Time.RealNow > end);
        return !Tutorial.IsBusy;
    }

    static void DoTheObvious()
    {
        if (Array.Exists(Buttons, TryTap))
            return;
        if (WheelRun.NextTap() is { } spot)
            Pointer.Tap(spot);
        if (Scene != SceneType.World || Windows.IsExistWindowExceptMainUI() || UIRoot.Instance.IsTouchBlocked || HomeMap.Map.IsBuilding)
            return;
        var next = Road.Select(HomeMap.Point).First(static point => !point.HasBuilding);
        var price = next.FindBuilding(int.Parse(next.Config.ReplaceableBuildingList[0]))!.Config.Price;
        var mode = GameMain.App.WorldMgr.BuildUIMode;
        if (HomeMap.Point(3101620).HasBuilding && Player.GetMaxPassedLevelId(1) < LevelIds.First)
            _ = TryTap("ReturnlButton") || TryTap("NextLevelButton/NextLevelButton");
        else if (Player.BuildCoin < price)
            _ = TryTap("CancelButton") || TryTap("ReturnlButton") || TryTap("MainGroup/SpinButton");
        else if (mode == BuildUIMode.ShowBuildPoint && next.EnableDecorate)
            HomeMap.TapPoint(next.Id);
        else
            _ = TryTap("DetermineButton") || TryTap("BuildButton");
    }

    static bool TryTap(string path)
    {
        if (Aim.At(path) is not { } point)
            return false;
        Pointer.Tap(point);
        Play(2);
        return true;
    }
}
