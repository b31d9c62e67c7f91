namespace Dwellory;

/// <summary>
/// Claims go through the server, which holds the spin energy. They are settled here, so that no window has to stay for the
/// answer.
/// </summary>
public sealed partial class DailyTaskManager
{
    const int BonusId = 1;

    List<Proceeds> lastPaid = [];

    /// <summary>The server's answer to a claim is outstanding.</summary>
    public bool IsClaiming { get; private set; }

    public bool CanClaimTask => CurrentDailyTask is { IsComplete: true } && GetDailyTaskState() == DailyTaskState.DOING;

    public bool CanClaimFinalReward => GetDailyTaskState() == DailyTaskState.CLAIM;

    public DailyTaskBonusConfig GetDailyTaskBonusConfig() => Config.Tasks.DailyTaskBonusConfig[BonusId];

    /// <summary>Claims the current task, if it is complete, and draws the next one.</summary>
    /// <param name="paid">Hears the reward once it is stored.</param>
    public void ClaimTask(Action<Proceeds> paid)
    {
        if (CanClaimTask && CurrentDailyTask?.Config is { } row)
            Claim(row.Id, isBonus: false, rewards => paid(rewards[0]));
    }

    /// <summary>Claims what all five tasks bring together, if it is due.</summary>
    public void ClaimFinalReward(Action<List<Proceeds>> paid)
    {
        if (CanClaimFinalReward)
            Claim(BonusId, isBonus: true, paid);
    }

    void Claim(int id, bool isBonus, Action<List<Proceeds>> paid)
    {
        if (IsClaiming)
            return;
        if (!IServerClient.Current.HasNetwork)
        {
            NoticeController.TellNoNetwork();
            return;
        }
        IsClaiming = true;
        var claim = new DailyTaskClaim(id, isBonus, Saved.LastCreateDailyTaskTime.Start, Saved.TodayCompeleteCount);
        GameNetConnection.Instance.RequestClaimDailyTaskRewards(claim, isPaid =>
        {
            IsClaiming = false;
            // A restart has taken the window away.
            if (isCleaned)
                return;
            if (isPaid)
                paid(lastPaid);
            else
                NoticeController.TellNoNetwork();
        });
    }

    /// <summary>Grants what the server doesn't hold. The day goes on unless it has ended since.</summary>
    internal void Settle(DailyTaskClaim claim)
    {
        var detail = claim.IsBonus ? null : UserDataMoudule.Instance.GetExtensionData(DrawRecord)?.Parm1 ?? "false";
        lastPaid = RewardsOf(claim);
        if (claim.IsBonus)
            Dues.Add(UITaskController.WordOf(lastPaid));
        UserDataMoudule.Instance.Grant(lastPaid, new(ItemChangeReason.DailyTask) { data1 = detail });
        if ((claim.Day, claim.DoneBefore) != (Saved.LastCreateDailyTaskTime.Start, Saved.TodayCompeleteCount))
            return;
        if (claim.IsBonus)
            CompleteFnailDailyTask();
        else
        {
            Saved.IsFinishOneTask = true;
            CompleteCurrentDailyTask();
        }
    }

    List<Proceeds> RewardsOf(DailyTaskClaim claim) =>
        claim.IsBonus ? UserDataMoudule.Useful(GetDailyTaskBonusConfig().Bonus)
        : Config.Tasks.DailyTaskDict.TryGetValue(claim.TaskId, out var row) ? [new(row.Reward, row.RewardCount)]
        : [];

    public void CompleteCurrentDailyTask()
    {
        Saved.TodayCompeleteCount++;
        Saved.IsClamedNowTaskRedard = true;
        CreateRandomDailyTask(isRegresh: false);
    }

    public void CompleteFnailDailyTask()
    {
        Saved.IsClamedFinalRedard = true;
    }
}

/// <summary>A daily task's reward, or the bonus for all five.</summary>
/// <param name="Day">When the day's first task was drawn.</param>
public sealed record DailyTaskClaim(int TaskId, bool IsBonus, long Day, int DoneBefore) : Claim
{
    public override void Settle(Google.Protobuf.ByteString reply) => GameMain.App.DailyTaskManager.Settle(this);
}
