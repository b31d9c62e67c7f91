using System.Numerics;

namespace Dwellory;

/// <summary>
/// A reward on each of seven days. The next day opens at the server's refresh hour, and only after a claim: none is ever lost.
/// </summary>
public sealed class Day7BonusModel : Manager<Day7BonusModel>
{
    /// <summary>The types of a reward line.</summary>
    public const int ResourceLine = 0, BuildingLine = 1;

    const ulong Day = TimeSpan.SecondsPerDay;

    public static StorageDay7Bonus Saved => UserDataMoudule.Instance.StorageCook.Day7bonus;

    /// <summary>The run of days that the player is in; none before the first opening.</summary>
    public static Day7BonusConfig? CurrentRun => Config.Common.Day7BonusConfigs.Find(static run => run.Id == Saved.CurrentId);

    public override void InitImmediately() => this.Listen<JobCompleteEvent>(OnJobComplete);

    public void OnJobComplete(JobCompleteEvent completed)
    {
        if (completed.Job.JobType == JobType.Day7Bonus)
            CheckNextDay7Bonus();
    }

    public bool IsUnlockDay7Bonus() =>
        GameMain.App.DecorationMgr.FindBuildingPoint(Config.Common.GlobalConfig.Day7BonusUnlockCondition)?.HasAndUnlockedBuilding == true;

    /// <summary>Opens the window if the bonus is unlocked, and tells whether it did.</summary>
    /// <param name="checkClaim">Only when today's reward still waits.</param>
    public bool OpenDay7BonusWithCheck(bool showFailMessage, bool checkClaim)
    {
        if (!IsUnlockDay7Bonus())
        {
            if (showFailMessage)
                NoticeController.TellLocked("&key.UI_store_lock", Config.Common.GlobalConfig.Day7BonusUnlockCondition);
            return false;
        }
        CheckGenerateDay7Bonus();
        if (checkClaim && Saved.IsClaim)
            return false;
        UIManager.Instance.OpenWindow<DailyBonusController>();
        return true;
    }

    public void CheckGenerateDay7Bonus()
    {
        if (SecondsToNextDay == 0)
            CheckNextDay7Bonus();
    }

    public void CheckNextDay7Bonus()
    {
        if (CurrentRun is null || Saved.IsClaim)
            ToNextDay7Bonus();
    }

    public void ToNextDay7Bonus()
    {
        StartJob();
        if (CurrentRun is not { } run)
            (Saved.CurrentId, Saved.CurrentRewardIndex) = (Config.Common.Day7BonusConfigs.FirstOrDefault()?.Id ?? 0, 0);
        else if (++Saved.CurrentRewardIndex >= run.RewardIdList.Count)
        {
            (Saved.CurrentId, Saved.CurrentRewardIndex) = (run.NextId, 0);
            Saved.Paid.Clear();
        }
        Saved.IsClaim = false;
    }

    public void DebugToNextDay7Bonus() => ToNextDay7Bonus();

    /// <summary>Grants the current day, once.</summary>
    /// <param name="startPosition">The point of the world from which the rewards fly.</param>
    public void Claim(Vector3 startPosition)
    {
        if (Saved.IsClaim)
            return;
        Saved.IsClaim = true;
        if (SecondsToNextDay == 0)
            StartJob();
        if (FindReward(CurrentRun?.RewardIdList.ElementAtOrDefault(Saved.CurrentRewardIndex) ?? 0) is not { } reward)
            return;
        var lines = LinesOf(Saved.CurrentRewardIndex, reward).ToList();
        Saved.Paid[Saved.CurrentRewardIndex] = string.Join('#', lines.Select(static line => $"{line.Line.m_ResourceId},{line.Line.m_Amount}"));
        foreach (var (type, line) in lines)
            if (type == BuildingLine)
                GameMain.App.DecorationMgr.RewardBuildingInSight(line.m_ResourceId);
            else if (type == ResourceLine)
                GrantResource(line, startPosition);
    }

    public static Day7BonusRewardConfig? FindReward(int id)
    {
        var reward = Config.Common.Day7BonusRewardConfigs.Find(row => row.Id == id);
        if (reward is null)
            Log.Error("Day7Bonus reward id error: " + id);
        return reward;
    }

    /// <summary>What a day of the run pays. A claimed one goes on saying what it has paid.</summary>
    public static IEnumerable<(int Type, Proceeds Line)> LinesOf(int day, Day7BonusRewardConfig reward)
    {
        var paid = Proceeds.Parse(Saved.Paid.GetValueOrDefault(day));
        return Proceeds.FromList(reward.RewardIdList, reward.RewardCountList)
            .Select((line, i) => reward.RewardTypeList.ElementAtOrDefault(i) is var type && type == BuildingLine
                ? (type, line) : (type, paid.ElementAtOrDefault(i) ?? UserDataMoudule.Useful(line)));
    }

    /// <summary>
    /// Seconds from a time to the next refresh hour. At the very second it is a whole day: a job of no length never completes.
    /// </summary>
    public static ulong SecondsToRefresh(ulong serverMilliseconds, int refreshHour) =>
        Day - (serverMilliseconds / 1000 + Day - (ulong)refreshHour * TimeSpan.SecondsPerHour % Day) % Day;

    static ulong SecondsToNextDay => JobModule.Instance.GetJob(JobType.Day7Bonus)?.RemainingTime ?? 0;

    static void StartJob() => JobModule.Instance.UpdateJob(
        JobType.Day7Bonus,
        SecondsToRefresh(IServerClient.Current.GetServerTime(), Config.Common.GlobalConfig.ShopDailySaleRefreshTime) * 1000);

    static void GrantResource(Proceeds line, Vector3 startPosition)
    {
        var reason = new DIZE.ItemChangeReasonArgs(ItemChangeReason.DailyBonus) { data1 = (Saved.CurrentRewardIndex + 1).ToString() };
        UserDataMoudule.Instance.Grant([line], reason);
        RewardView.Fly(line, startPosition);
    }
}
