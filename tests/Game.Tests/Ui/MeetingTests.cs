using Dwellory.Tools;

namespace Game.Tests.Ui;

/// <summary>Things that come up by themselves meet: at the same moment, or one while the other opens, stands or closes.</summary>
public sealed class MeetingTests : ShownGame
{
    const int Area = 101, Story = 900;

    /// <param name="Open">Brings it up, and calls back when it is over.</param>
    /// <param name="Window">What the player must have seen of it.</param>
    sealed record Thing(string Name, Action<Action> Open, Type? Window = null);

    static readonly Thing[] things =
    [
        new("notice", static ended => NoticeController.Tell("&key.UI_storagefull_notice_text", ended), typeof(NoticeController)),
        new("question", static ended => Flow.Run(async () =>
        {
            await Questions.Ask(new() { DescString = "Well?", HasCancelButton = true });
            ended();
        }), typeof(NoticeController)),
        new("rewards", static ended => GameMain.App.ClientHelper.PopupGetRewardWindow([new(ConstDefine.RESOURCE_GEM_ID, 5)], ended),
            typeof(CommonGetRewardController)),
        new("reward of a video", static ended =>
            AdShowModel.Instance.ClaimAdReward(RewardedVideoPositionEnum.E_MainScene, ended, canOneMore: false),
            typeof(Notice4Controller)),
        new("finished area", static ended =>
            Windows.OpenWindow<NoticeOldAreaFinishedController>()!.SetData(Config.Decoration.GetMapAreaConfig(Area)!, ended),
            typeof(NoticeOldAreaFinishedController)),
        new("offered art", static ended =>
            Windows.OpenWindow<NoticeDownloadAreaController>()!.SetData(Area, ended, null, hasCloseButton: true),
            typeof(NoticeDownloadAreaController)),
        new("due", static ended =>
        {
            Dues.Add(new RewardDue([new(ConstDefine.RESOURCE_GEM_ID, 5)], BiEventQZR.Types.ItemChangeReason.Debug));
            WhenTold(static () => !Dues.Any, ended);
        }, typeof(CommonGetRewardController)),
        new("story", static ended =>
        {
            Stories.KeepForResume(Story);
            WhenTold(static () => !Stories.HasDue && !Stories.IsRunning, ended);
        }, typeof(UIStoryController)),
        new("full-screen view", static ended =>
        {
            var view = Windows.OpenWindow<UIExitPreviewActivityStateController>()!;
            view.SetData(EActivityType.OPS_EVENT_TYPE_COLLECTION, "", null);
            view.WhenClosed(ended);
        }, typeof(UIExitPreviewActivityStateController)),
        new("curtains", static ended =>
        {
            if (UIRoot.Instance.IsShowingCookingLoading())
                ended();
            else
                UIRoot.Instance.ShowCookingLoading(
                    new() { m_NextSceneType = SceneType.World, m_IsNextSceneResPreloaded = true },
                    static () => SceneFsm.mInstance.ChangeScene(SceneType.World), ended);
        }),
    ];

    public MeetingTests()
    {
        Tutorial.IsSkipped = false;
        GameMain.App.WorldGuideMgr.DebugSkipAll = true;
        Stories.GetWaitingTriggerList().ForEach(static row => Stories.SaveStoryToFinished(row.Id));
        Config.Stories.StoryConfigDict[Story] =
            new() { Id = Story, NextId = -1, AreaId = 100, Npc = "Tansy", NpcEmotion = 1, Content = "Well!" };
    }

    static StoryManager Stories => GameMain.App.StoryMgr;

    static void WhenTold(Func<bool> isTold, Action ended) => Flow.Run(async () =>
    {
        await Wait.Until(isTold);
        ended();
    });

    [Theory]
    [InlineData(0)]
    [InlineData(0.4f)]
    [InlineData(1.3f)]
    public void Whatever_meets_each_is_seen_and_ends_exactly_once(float secondsBetween)
    {
        List<string> faults = [];
        var player = new Habits(isCurious: false);
        GameRun.FrameSeconds = 1 / 20f;
        foreach (var first in things)
            foreach (var second in things)
            {
                var (firstEnds, secondEnds) = (0, 0);
                HashSet<Type> seen = [];
                first.Open(() => firstEnds++);
                Rest(secondsBetween);
                second.Open(() => secondEnds++);
                for (var looks = 0; looks < 30 && (firstEnds == 0 || secondEnds == 0 || !UIRoot.Instance.IsHomeQuiet); looks++)
                {
                    Rest(1);
                    if (Habits.TopWindow is not UIWorldMainController)
                        player.Act();
                }
                if ((firstEnds, secondEnds) != (1, 1) || !IsSeen(first) || !IsSeen(second))
                    faults.Add($"{Tell(first, firstEnds)}, then {Tell(second, secondEnds)}");

                bool IsSeen(Thing thing) => thing.Window is null || seen.Contains(thing.Window);
                string Tell(Thing thing, int ends) => $"{thing.Name} (ended {ends} times{(IsSeen(thing) ? "" : ", unseen")})";

                void Rest(float seconds)
                {
                    for (var frames = seconds * 20; frames > 0; frames--)
                    {
                        GameRun.Play(1);
                        // Questions lie above the curtains.
                        seen.UnionWith(Habits.OpenWindows
                            .Where(static window => window is NoticeController || !UIRoot.Instance.IsShowingCookingLoading())
                            .Select(static window => window.GetType()));
                    }
                }
            }
        GameRun.FrameSeconds = 1 / 60f;
        Assert.True(faults.Count == 0, $"{faults.Count} of {things.Length * things.Length} pairs:\n" + string.Join('\n', faults));
    }
}
