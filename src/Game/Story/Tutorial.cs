using System.Numerics;

namespace Dwellory;

/// <summary>Film, stories, guides and lessons as one, for tests and tools.</summary>
public static class Tutorial
{
    /// <summary>None of them starts, and all guides count as finished.</summary>
    public static bool IsSkipped
    {
        get => Surroundings.Current.IsTutorialSkipped;
        set => Surroundings.Current.IsTutorialSkipped = value;
    }

    /// <summary>One of them holds the screen: nothing but <see cref="NextTap"/> goes on.
    /// A question that lies above them comes first.</summary>
    public static bool IsBusy => UIManager.Instance.GetOpenWindow<NoticeController>() is not { Data.IsHighSortingOrder: true }
        && (Lesson is { StepInfo.FreeClick: false } || StoryWindow is not null
            || GameMain.App is { CGVideoMgr.IsVideoPlaying: true } or { StoryMgr.IsRunning: true } or { WorldGuideMgr.IsRunning: true });

    /// <summary>The point of the screen at which the hand points, if it shows.</summary>
    public static Vector2? Hand => Kit is { Arrow.IsShow: true } kit ? kit.ScreenPoint : null;

    /// <summary>Where a tap goes on now: at the hand, or on a line or bubble that waits. Null while there is nothing to tap.</summary>
    public static Vector2? NextTap =>
        Lesson is { TakesTouches: true, StepInfo.HasMask: true } || Guide is { CanResponse: true, IsStepFinished: false }
        || StoryWindow is { WaitsForTap: true }
            ? Hand ?? Screen.Center
            : null;

    /// <summary>The hand asks for two quick taps.</summary>
    public static bool WantsDoubleTap => Lesson is { FinishType: GGEventTypeEnum.DropFood };

    static GGStepExecutor? Lesson => GameGuideManager.Instance.GuideStepExecutor;
    static WorldGuideStepExecutor? Guide => GameMain.App?.WorldGuideMgr?.StepExecutor;
    static UIStoryController? StoryWindow => UIManager.Instance.GetOpenWindow<UIStoryController>();
    static GuideKit? Kit =>
        Lesson is not null ? GameGuideManager.Instance.Kit : Guide is not null ? GameMain.App.WorldGuideMgr.Kit : null;
}
