namespace Dwellory;

/// <summary>The level pass: it runs once, for a time. Won levels unlock its rewards, and each arrival at home pays one of them.</summary>
public sealed class LevelPassGuideModel : Manager<LevelPassGuideModel>
{
    public const int RewardState_None = 0, RewardState_WaitingClaim = 1, RewardState_Claimed = 2;

    /// <summary>The row of the pass. Without one, or without rewards, it never runs.</summary>
    public static LevelPassGuideConfig Track => Config.Common.LevelPassGuideConfigs.FirstOrDefault() ?? new();

    public static long RemainingMilliseconds => (long)(JobModule.Instance.GetJob(JobType.LevelPassGuide)?.RemainingTime ?? 0) * 1000;

    static StorageLevelPassGuide Saved => UserDataMoudule.Instance.StorageCook.LevelPassGuide;
    static List<int> Milestones => Track.RewardUnlockLevelIdList;

    public override void InitImmediately() => this.Listen<JobCompleteEvent>(OnJobComplete);

    public void OnJobComplete(JobCompleteEvent completed)
    {
        if (completed.Job.JobType == JobType.LevelPassGuide)
            EventDispatcher.Instance.DispatchEvent(new ActivityUpdateEvent());
    }

    public bool IsRunning => Milestones.Count > 0 && RemainingMilliseconds > 0;

    [NotUsed] public bool IsOpening() => IsRunning;

    /// <summary>The pass never opens by itself among the popups.</summary>
    public bool OpenWithCheck() => false;

    public static int StateOf(int rewardId) => Saved.RewardStateDict.GetValueOrDefault(rewardId);

    /// <summary>What a reward holds; nothing when its row is missing.</summary>
    public static List<Proceeds> ContentOf(int rewardId)
    {
        if (Config.Common.LevelPassGuideRewardConfigs.Find(row => row.Id == rewardId) is { } reward)
            return UserDataMoudule.Useful(Proceeds.FromList(reward.RewardIdList, reward.RewardCountList));
        Log.Error($"The level pass has no reward {rewardId}.");
        return [];
    }

    public void OnCompleteLevel(int mapId, int levelId)
    {
        if (IsRunning)
            UnlockRewards(levelId);
        else if (levelId == Track.OpenLevelId && Saved.OpenCount == 0)
            Begin();
    }

    static void Begin()
    {
        Saved.OpenCount = 1;
        JobModule.Instance.UpdateJob(JobType.LevelPassGuide, (ulong)Track.LifeTime * 1000);
        JobModule.Instance.StopJob(JobType.LevelPassGuidePopCD);
        EventDispatcher.Instance.DispatchEvent(new ActivityUpdateEvent());
    }

    static void End()
    {
        JobModule.Instance.StopJob(JobType.LevelPassGuide);
        JobModule.Instance.StopJob(JobType.LevelPassGuidePopCD);
        EventDispatcher.Instance.DispatchEvent(new ActivityUpdateEvent());
    }

    static void UnlockRewards(int levelId)
    {
        var reached = Track.RewardIdList.Zip(Milestones)
            .Where(step => levelId >= step.Second && StateOf(step.First) == RewardState_None).ToList();
        foreach (var (rewardId, _) in reached)
            Saved.RewardStateDict[rewardId] = RewardState_WaitingClaim;
        if (reached.Count > 0)
            EventDispatcher.Instance.DispatchEvent(new LevelPassGuideRefreshEvent());
    }

    // ---- progress

    /// <summary>How far it is to the next milestone, from 0 to 1.</summary>
    public float CalculateSingleProgress(out int current_pass_count, out int total_pass_count, out int next_reward_index)
    {
        var level = NextLevel;
        next_reward_index = Milestones.FindIndex(milestone => milestone >= level) is >= 0 and var next ? next : Milestones.Count - 1;
        // A win in a later restaurant unlocks them all: what was paid already is not the next one.
        while (next_reward_index < Milestones.Count - 1 && StateOf(Track.RewardIdList[next_reward_index]) == RewardState_Claimed)
            next_reward_index++;
        CalculateTargetReward(next_reward_index, out current_pass_count, out total_pass_count);
        return total_pass_count == 0 ? 1 : current_pass_count / (float)total_pass_count;
    }

    /// <summary>Levels won and needed since the milestone before. Toward a later milestone the first is below 0.</summary>
    public void CalculateTargetReward(int target_reward_index, out int current_pass_count, out int total_pass_count)
    {
        var before = target_reward_index == 0 ? Track.OpenLevelId : Milestones[target_reward_index - 1];
        total_pass_count = Milestones[target_reward_index] - before;
        current_pass_count = StateOf(Track.RewardIdList[target_reward_index]) == RewardState_None
            ? Math.Min(total_pass_count, NextLevel - 1 - before) : total_pass_count;
    }

    static int NextLevel => UserDataMoudule.Instance.GetNextLevelId(Track.OpenMapId);

    // ---- payment

    /// <summary>
    /// Pays one waiting reward and shows it, also after the pass is over. False when there is none: then nobody is called back.
    /// </summary>
    public bool CheckAutoReward(Action? callback)
    {
        foreach (var rewardId in Saved.RewardStateDict.Keys.Where(static id => StateOf(id) == RewardState_WaitingClaim).ToList())
            if (ClaimReward(rewardId))
            {
                Present(rewardId, () =>
                {
                    if (CheckAllRewardClaimed())
                        End();
                    else
                        EventDispatcher.Instance.DispatchEvent(new LevelPassGuideRefreshEvent());
                    callback?.Invoke();
                });
                return true;
            }
        // The game may have been left while the last reward showed.
        if (IsRunning && CheckAllRewardClaimed())
            End();
        return false;
    }

    /// <summary>Pays a reward that waits, and tells whether it held anything.</summary>
    public bool ClaimReward(int reward_id)
    {
        if (StateOf(reward_id) != RewardState_WaitingClaim)
            return false;
        Saved.RewardStateDict[reward_id] = RewardState_Claimed;
        var content = ContentOf(reward_id);
        foreach (var (id, amount) in content)
            UserDataMoudule.Instance.AddResource(
                id, amount, new(ItemChangeReason.LevelpassGuildReward) { data1 = reward_id.ToString() }, false);
        return content.Count > 0;
    }

    public bool CheckAllRewardClaimed() => Track.RewardIdList.TrueForAll(static id => StateOf(id) == RewardState_Claimed);

    /// <summary>Shows the first reward without paying it.</summary>
    public void DebugAutoReward() => Present(Track.RewardIdList[0], null);

    static void Present(int rewardId, Action? closed)
    {
        var window = UIManager.Instance.OpenWindow<UILevelPassGuideRewardController>();
        window?.SetData(rewardId, Track.RewardIdList.IndexOf(rewardId), closed);
        window?.StartFly();
    }
}

/// <summary>A reward of the level pass was unlocked or paid.</summary>
public sealed class LevelPassGuideRefreshEvent() : BaseEvent("LEVEL_PASS_GUIDE_REFRESH");
