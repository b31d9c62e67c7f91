/*
 * Prices, draws and pays out the chests of the spring challenge, and turns leftover fragments into
 * gems. A chest takes two steps: Draw picks a line and keeps the prize in ChestResourceId and
 * ChestResourceAmount, then Claim takes the flowers, counts the chest and grants the prize. The
 * record's OpenedChestCount is also the index that selects price, rewards and weights, so raising
 * it moves on to the next chest. Fragment states are worked out from the bag and the map at each
 * call, and they decide which lines a chest can still drop.
 */
using static Dwellory.Tables.CollectionActivityLists;
using static Dwellory.Tables.ConstDefine;

namespace Dwellory;

public enum FragmentState { Collecting, Full, Builded }

/// <summary>The chests that flowers pay for, and the fragments that come out of them.</summary>
public sealed partial class SpringChallengeModel
{
    const int MostDraws = 999, UsualSetSize = 5;

    /// <summary>One card of the main window; the last one carries no fragment.</summary>
    public sealed record FragmentVO(int Id, FragmentState State, bool IsFragment);

    /// <summary>One line of a chest. A roll from 1 to 100 hits it when it is above the start and not above the end.</summary>
    public sealed record RewardDropInfo(int Id, int Weight_Start, int Weight_End, bool Available, int Min, int Max)
    {
        /// <summary>
        /// Stays 0 until RandomAmount has run, so Draw rolls it before reading it.
        /// </summary>
        public int Amount { get; private set; }

        /// <summary>
        /// Max itself is never drawn: 1 and 100 give 1 to 99.
        /// </summary>
        public void RandomAmount() => Amount = Stage.Random.Next(Min, Max);
    }

    /// <summary>What was drawn for the chest on offer; 0 while nothing is.</summary>
    public int ChestResourceId { get; private set; }

    /// <summary>
    /// Belongs to ChestResourceId; Draw sets both and Claim clears both.
    /// </summary>
    public int ChestResourceAmount { get; private set; }

    public int GetCurrStepIdx() => ThisRun.OpenedChestCount;
    public int GetItemTargetAmount() => PriceOf(GetCurrStepIdx());
    /// <summary>
    /// Without a config the price reads as 0, which any count of flowers would meet, hence the
    /// check.
    /// </summary>
    public bool CanOpenChest() => CurrConfig is not null && GetItemCollectedAmount() >= GetItemTargetAmount();

    public void PopCurrChest() => Draw(GetCurrStepIdx());

    /// <summary>Pays for the chest that was drawn and grants it, once.</summary>
    public void ClaimCurrChest() => Claim(ThisRun);

    /// <summary>Opens the chests that flowers had paid for when their run ended.</summary>
    public List<Proceeds> PayLeftRewards()
    {
        List<Proceeds> paid = [];
        // Not ThisRun, because the flowers may belong to another run than the one StorageKey
        // names.
        var record = Record;
        // Without a config every price would be 0 and the loop below would not end.
        if (CurrConfig is null || IsRunning && record.SectionData.ContainsKey(StorageKey))
            return paid;
        // Claim lowers the flowers and raises the count, so each turn compares with the next
        // price. With prices 10, 20, 30 and 35 flowers, two chests open and 5 flowers stay.
        while (record.CurrItemCount >= PriceOf(record.OpenedChestCount))
        {
            Draw(record.OpenedChestCount);
            paid.Add(new(ChestResourceId, ChestResourceAmount));
            Claim(record);
        }
        return paid;
    }

    [NotUsed] public List<RewardDropInfo> GetResourcesListFromChest() => LinesOf(GetCurrStepIdx());

    public RewardDropInfo RandomChestReward(List<RewardDropInfo> lines)
    {
        // A roll that hits an unavailable line is repeated, which leaves the other lines their
        // relative odds. The limit ends the search when no line is available, and coins are paid
        // instead.
        for (var draw = 0; draw < MostDraws; draw++)
        {
            var roll = Stage.Random.Next(1, 101);
            if (lines.Find(line => line.Available && line.Weight_Start < roll && roll <= line.Weight_End) is { } hit)
                return hit;
        }
        return new(RESOURCE_BUILDING_COIN_ID, 0, 0, true, 1, 100);
    }

    [NotUsed] public string GetRewardString() => CurrConfig is null ? "" : OrLast(CurrConfig.ChestTexts(), GetCurrStepIdx()).Reward;
    [NotUsed] public string GetWeightString() => CurrConfig is null ? "" : OrLast(CurrConfig.ChestTexts(), GetCurrStepIdx()).Weight;
    /// <summary>
    /// Sums the weights before the index. Weights 30, 20, 50 give the second line start 30 and end
    /// 50, so rolls 31 to 50 hit it.
    /// </summary>
    public static int GetWeightStart(string weights, int index) => Numbers(weights).Take(index).Sum();
    public static int GetWeightEnd(string weights, int index) => GetWeightStart(weights, index + 1);
    public static int GetAmountMin(string rewards, int index) => Ranges(rewards)[index].Min;
    public static int GetAmountMax(string rewards, int index) => Ranges(rewards)[index].Max;

    int PriceOf(int chest) => CurrConfig is null ? 0 : OrLast(CurrConfig.ChestPrice, chest);

    /// <summary>
    /// With an interval of 5, the chests with index 4 and 9 shut out gems and coins. Once no
    /// fragment can drop they are let in again, or no line could be hit.
    /// </summary>
    List<RewardDropInfo> LinesOf(int chest)
    {
        if (CurrConfig is null)
            return [];
        var (rewards, weights) = OrLast(CurrConfig.ChestTexts(), chest);
        var full = CurrConfig.FragmentIds.ConvertAll(IsFragmentFull);
        // Every so many chests surely hold a fragment.
        var paysCurrency = (chest + 1) % CurrConfig.BasicRewardInterval != 0 || !CanDropAnyFragment(full);
        // The order must match the weights and rewards texts, which are read by the same index:
        // fragments first, then gems, then coins.
        int[] ids = [.. CurrConfig.FragmentIds, RESOURCE_GEM_ID, RESOURCE_BUILDING_COIN_ID];
        return [.. ids.Select((id, i) => new RewardDropInfo(
            id, GetWeightStart(weights, i), GetWeightEnd(weights, i), i < full.Count ? !full[i] : paysCurrency,
            GetAmountMin(rewards, i), GetAmountMax(rewards, i)))];
    }

    void Draw(int chest)
    {
        var line = RandomChestReward(LinesOf(chest));
        line.RandomAmount();
        (ChestResourceId, ChestResourceAmount) = (line.Id, line.Amount);
    }

    /// <summary>
    /// The prize is cleared before anything is granted, so a second call does nothing.
    /// </summary>
    void Claim(StorageSpringChallengeActivity record)
    {
        var (id, amount) = (ChestResourceId, ChestResourceAmount);
        if (id == 0)
            return;
        (ChestResourceId, ChestResourceAmount) = (0, 0);
        // The price is that of the old count; the grant below reports the raised one.
        record.CurrItemCount -= PriceOf(record.OpenedChestCount++);
        StepCollection.Grant(new(id, amount), record.OpenedChestCount);
        EventDispatcher.Instance.DispatchEvent(new FragmentChangedEvent());
    }

    // ---- fragments

    public List<int> GetFragmentsInCurrSection() => CurrConfig?.FragmentIds ?? [];
    /// <summary>
    /// Sets whose building already stands don't count here, though IsFragmentFull holds for them.
    /// </summary>
    public bool IsAnyFragmentFull() => GetFragmentsInCurrSection().Exists(CanBuild);
    /// <summary>
    /// False for an empty list too, so a section without fragments still pays currency.
    /// </summary>
    public static bool CanDropAnyFragment(List<bool> isFull) => isFull.Contains(false);
    public static bool IsFragmentFullInBag(int fragmentId) => UserDataMoudule.Instance.HasAllFragments(fragmentId);

    /// <summary>All its fragments are in the bag, and its building doesn't stand yet.</summary>
    public static bool CanBuild(int fragmentId) => GetFragmentState(fragmentId) == FragmentState.Full;

    /// <summary>
    /// A standing building wins over the bag, whatever is still held. A fragment without a row is
    /// never Builded.
    /// </summary>
    public static FragmentState GetFragmentState(int fragmentId) =>
        Config.Common.GetFragementConfig(fragmentId) is { } row && !GameMain.App.DecorationMgr.IsBuildingLock(row.Building)
            ? FragmentState.Builded
            : IsFragmentFullInBag(fragmentId) ? FragmentState.Full : FragmentState.Collecting;

    public static void GetFragmentAmount(int fragmentId, out int current, out int maximum) => (current, maximum) =
        (Player.GetResourceAmount(fragmentId), Config.Common.GetFragementConfig(fragmentId)?.UpperLimit ?? UsualSetSize);

    /// <summary>It can't drop any more.</summary>
    public static bool IsFragmentFull(int fragmentId) =>
        GetBuildingId(fragmentId) == 0 || GetFragmentState(fragmentId) != FragmentState.Collecting;

    /// <summary>
    /// IsFragmentFull takes the 0 of a missing row as a fragment that can't drop.
    /// </summary>
    public static int GetBuildingId(int fragmentId)
    {
        if (Config.Common.GetFragementConfig(fragmentId) is { } row)
            return row.Building;
        Log.Error($"The fragment {fragmentId} has no row.");
        return 0;
    }

    /// <summary>The section's fragments in the bag that can't become a building any more.</summary>
    public int GetFragmentAmountOverflow() => GetFragmentsInCurrSection().Sum(SpareOf);

    public int GetGemRewardOnActivityEnd() => GetFragmentAmountOverflow() * Config.Common.GlobalConfig.TrashFragmentToDiamondAmount;

    public void ClaimGemRewardOnActivityEnd()
    {
        // The gems are counted from the bag, so this must come before the loop that empties it.
        Player.AddResource(
            RESOURCE_GEM_ID, GetGemRewardOnActivityEnd(), new(ItemChangeReason.HourlyBonus) { data1 = "6" }, disEvent: true);
        // Complete sets that can be built stay. Afterwards nothing is spare, so another claim
        // would come to 0 gems.
        foreach (var id in GetFragmentsInCurrSection())
            Player.SetResourceAmount(id, Player.GetResourceAmount(id) - SpareOf(id), dispathEvent: false);
        EventDispatcher.Instance.DispatchEvent(new FragmentChangedEvent());
    }

    /// <summary>A complete set is not spare: it can still be built.</summary>
    static int SpareOf(int fragmentId)
    {
        GetFragmentAmount(fragmentId, out var held, out var need);
        // With 5 needed and 7 held, 2 are spare before the building stands and all 7 after it. An
        // incomplete set of 3 is spare as a whole.
        return CanBuild(fragmentId) ? held - need : held;
    }
}
