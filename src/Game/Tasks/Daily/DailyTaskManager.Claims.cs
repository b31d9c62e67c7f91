using static TorvikSDK.Network.API.Protocol.BiEventQZR.Types;

namespace Dwellory;

/// <summary>Claims go through the server, which holds the spin energy. They are settled here, so that no window has to stay for the answer.</summary>
public sealed partial class DailyTaskManager
{
    const int BonusId = 1;

    /// <summary>The server's answer to a claim is outstanding.</summary>
    public bool IsClaiming { get; private set; }

    public bool CanClaimTask =>
        CurrentDailyTask is { IsComplete: true } && !Saved.IsClamedNowTaskRedard && GetDailyTaskState() == DailyTaskState.DOING;

    public bool CanClaimFinalReward => GetDailyTaskState() == DailyTaskState.CLAIM;

    public DailyTaskBonusConfig GetDailyTaskBonusConfig() => Config.Tasks.DailyTaskBonusConfig[BonusId];

    /// <summary>Claims the current task, if it is complete, and draws the next one.</summary>
    /// <param name="paid">Hears the reward once it is stored.</param>
    public void ClaimTask(Action<Proceeds> paid)
    {
        if (!CanClaimTask || CurrentDailyTask?.Config is not { } row)
            return;
        var reward = new Proceeds(row.Reward, row.RewardCount);
        Claim(row.Id, isBonus: false, [reward], CommonUtils.GetExtensionData(DrawRecord)?.Parm1 ?? "false", () =>
        {
            Saved.IsFinishOneTask = true;
            CompleteCurrentDailyTask();
            paid(reward);
        });
    }

    /// <summary>Claims what all five tasks bring together, if it is due.</summary>
    public void ClaimFinalReward(Action<List<Proceeds>> paid)
    {
        if (!CanClaimFinalReward)
            return;
        var rewards = Proceeds.Parse(GetDailyTaskBonusConfig().Bonus);
        Claim(BonusId, isBonus: true, rewards, null, () =>
        {
            CompleteFnailDailyTask();
            paid(rewards);
        });
    }

    void Claim(int id, bool isBonus, List<Proceeds> rewards, string? detail, Action granted)
    {
        if (IsClaiming)
            return;
        if (!IServerClient.Current.HasNetwork)
        {
            TellNoNetwork();
            return;
        }
        IsClaiming = true;
        GameNetConnection.Instance.RequestClaimDailyTaskRewards((uint)id, isBonus, isPaid =>
        {
            IsClaiming = false;
            // After a restart the save may be another player's.
            if (isCleaned)
                return;
            if (isPaid)
                GameMain.App.ClientHelper.CommonGetReward(rewards, new(ItemChangeReason.DailyTask) { data1 = detail },
                    dispatchEvent: false, isPopupWindow: false, granted, subAmount: true);
            else
                TellNoNetwork();
        }, claim: $"{Saved.LastCreateDailyTaskTime} {Saved.TodayCompeleteCount}");
    }

    public void CompleteCurrentDailyTask()
    {
        Saved.TodayCompeleteCount++;
        Saved.IsClamedNowTaskRedard = true;
        CheckRedPoint();
        CreateRandomDailyTask(isRegresh: false);
    }

    public void CompleteFnailDailyTask()
    {
        Saved.IsClamedFinalRedard = true;
        CheckRedPoint();
    }

    static void TellNoNetwork() => NoticeController.Tell("&key.UI_no_internet_tips");
}
