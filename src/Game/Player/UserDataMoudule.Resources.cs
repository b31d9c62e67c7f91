using static Dwellory.Tables.ConstDefine;

namespace Dwellory;

/// <summary>Currencies, boosts, tokens and building fragments: an amount for each resource id.</summary>
public sealed partial class UserDataMoudule
{
    public StorageDictionary<int, int> UserCurrency => storageCook.UserResourceDic;

    public int Gem => GetResourceAmount(RESOURCE_GEM_ID);
    public int BuildCoin => GetResourceAmount(RESOURCE_BUILDING_COIN_ID);
    public int FriendCoin => GetResourceAmount(RESOURCE_FRIEND_COIN_ID);
    public int SpinEnergy => GetResourceAmount(RESOURCE_SPIN_ENERGY_ID);
    public int Candy => GetResourceAmount(RESOURCE_CANDY_ID);
    public int FriendTreeCost => GetResourceAmount(RESOURCE_FRIENDTREE_UPGRADE_COST);

    public int GetResourceAmount(int resourceId) => UserCurrency.GetValueOrDefault(resourceId);

    /// <summary>Stores an amount as it is, such as one that the server holds. Rewards and prices go through add and cost.</summary>
    public void SetResourceAmount(int resourceId, int amount, bool dispathEvent)
    {
        var before = GetResourceAmount(resourceId);
        UserCurrency[resourceId] = amount;
        if (resourceId == RESOURCE_FRIEND_COIN_ID && before < amount)
            TaskProgressEvent.Book(EDailyTaskType.FRIEND_COIN, amount - before);
        if (dispathEvent)
            EventDispatcher.Instance.DispatchEvent(new CurrencyChangeEvent(resourceId, amount, before));
    }

    /// <summary>Gives the player something. Some resources are no balance but start or prolong an effect.</summary>
    public void AddResource(int resourceId, int amount, DIZE.ItemChangeReasonArgs args, bool disEvent)
    {
        if (amount < 1)
            return;

        switch (resourceId)
        {
            case RESOURCE_INFINITY_ENERGY_ID:
                EnergyModel.Instance.SetEnergyUnlimitedTime(amount * 1000L, args);
                break;
            case var id when ShellBuff.Of(id) is { } buff:
                BeachPartyActivityBuildingSaleModel.Instance.StartBuff(buff.Type);
                break;
            case RESOURCE_BUFF_FLOWER_DOUBLE:
                ProlongFlowerBuff(amount);
                break;
            default:
                AddToBalance(resourceId, amount, args, disEvent);
                break;
        }
    }

    /// <summary>
    /// Gives the player what they have won or bought. What belongs to the server its answers have set already: that is only
    /// reported, unless <paramref name="setsServerItems"/> is set.
    /// </summary>
    /// <param name="subAmount">The reward is contained in the amount already: report the one before.</param>
    public void Grant(IReadOnlyList<Proceeds> rewards, DIZE.ItemChangeReasonArgs reason, bool dispatchEvent = false,
        bool subAmount = false, bool setsServerItems = false)
    {
        foreach (var (id, amount) in rewards)
        {
            if (!BelongsToServer(id) || setsServerItems)
            {
                AddResource(id, amount, reason, dispatchEvent);
                continue;
            }
            var current = (ulong)Math.Max(0, GetResourceAmount(id) - (subAmount ? amount : 0));
            DIZE.SendItemChangeEvent(ConvertResourceIdToBiItem(id), amount, current, ItemChangeReasonAddInfo(reason, id));
        }
    }

    /// <summary>Spin energy and friend coins belong to the server.</summary>
    public static bool BelongsToServer(int resourceId) => resourceId is RESOURCE_SPIN_ENERGY_ID or RESOURCE_FRIEND_COIN_ID;

    public static bool BelongsToServer(Proceeds reward) => BelongsToServer(reward.m_ResourceId);

    /// <summary>Whether the player's fragments, with some more of them, complete their building.</summary>
    public bool HasAllFragments(int fragmentId, int more = 0) =>
        Config.Common.GetFragementConfig(fragmentId) is { } fragment && GetResourceAmount(fragmentId) + more >= fragment.UpperLimit;

    /// <summary>Takes something from the player; false, and nothing is taken, when they have too little.</summary>
    public bool CostResource(int resourceId, int amount, DIZE.ItemChangeReasonArgs args, bool disEvent)
    {
        var before = GetResourceAmount(resourceId);
        if (amount < 1 || before < amount)
            return false;

        var item = ConvertResourceIdToBiItem(resourceId);
        if (item == Item.Fragment)
            args.data1 = resourceId.ToString();
        args.itemSubType = resourceId.ToString();
        DIZE.SendItemChangeEvent(item, -amount, (ulong)before, args);

        UserCurrency[resourceId] = before - amount;
        if (disEvent)
            EventDispatcher.Instance.DispatchEvent(new CurrencyChangeEvent(resourceId, before - amount, before));
        return true;
    }

    /// <summary>
    /// Takes diamonds. When they are short, the player is shown the way to the store, and the answer is false: give nothing
    /// then.
    /// </summary>
    public bool CostDiamond(int amount, StoreUIModel.BIIAPExtra biExtraData, DIZE.ItemChangeReasonArgs args)
    {
        if (CostResource(RESOURCE_GEM_ID, amount, args, disEvent: true))
            return true;
        OfferStore(biExtraData);
        return false;
    }

    /// <summary>As what a resource is reported.</summary>
    public Item ConvertResourceIdToBiItem(int resourceId) => resourceId switch
    {
        >= RESOURCE_ULTRA_COOKER_ID and <= RESOURCE_AUTO_SERVE_ID => Item.Boost,
        RESOURCE_ENERGY_ID => Item.Energy,
        RESOURCE_SPIN_ENERGY_ID => Item.Spin,
        RESOURCE_BUILDING_COIN_ID => Item.BuildingCoin,
        RESOURCE_FRIEND_COIN_ID => Item.FriendCoin,
        RESOURCE_FRIENDTREE_UPGRADE_COST => Item.Fertilizer,
        RESOURCE_SHELL or RESOURCE_GREEN or RESOURCE_HALLOWEEN => Item.EventToken,
        >= MIN_FRAGEMENT_RESOURCES_ID and <= MAX_FRAGEMENT_RESOURCES_ID => Item.Fragment,
        _ => Item.Diamond,
    };

    /// <summary>Writes the resource into the details of a reason, where that reason has a place for it.</summary>
    public DIZE.ItemChangeReasonArgs ItemChangeReasonAddInfo(DIZE.ItemChangeReasonArgs args, int resourceId)
    {
        if (ConvertResourceIdToBiItem(resourceId) == Item.Fragment ||
            args.reason is ItemChangeReason.MainTask or ItemChangeReason.DailyTask or ItemChangeReason.DailyDeal)
            args.data1 = resourceId.ToString();
        else if (args.reason == ItemChangeReason.Iap && resourceId <= 99)
            (args.data1, args.data2, args.data3) = (resourceId.ToString(), args.data1, args.data2);

        if (args.reason == ItemChangeReason.Visit && resourceId == RESOURCE_GEM_ID)
            args.reason = ItemChangeReason.FragmentRecycle;
        return args;
    }

    void AddToBalance(int resourceId, int amount, DIZE.ItemChangeReasonArgs args, bool disEvent)
    {
        var before = GetResourceAmount(resourceId);
        var after = (int)Math.Min((long)before + amount, int.MaxValue);
        UserCurrency[resourceId] = after;
        if (disEvent)
            EventDispatcher.Instance.DispatchEvent(new CurrencyChangeEvent(resourceId, after, before));

        args = ItemChangeReasonAddInfo(args, resourceId);
        args.itemSubType = resourceId.ToString();
        DIZE.SendItemChangeEvent(ConvertResourceIdToBiItem(resourceId), amount, (ulong)before, args);
    }

    static void OfferStore(StoreUIModel.BIIAPExtra biExtraData) =>
        Questions.Tell(new NoticeUIData
        {
            DescString = LocalizationManager.Instance.GetLocalizedString("&key.UI_notice_title_lack_diamond"),
            OKCallback = () => StoreUIController.Open(biExtraData)?.SendBI("diamond"),
        });

    static void ProlongFlowerBuff(int seconds)
    {
        const BuffModel.BuffType Buff = BuffModel.BuffType.Buff_Flower_Double;
        if (!ActivityModel.Instance.HasList || DoubleFlowerActivityModel.Instance.CheckOpen(out var isSoldOut) || isSoldOut)
            BuffModel.Instance.AddBuff(Buff, (BuffModel.Instance.GetBuffRemainingSecondTime(Buff) + (ulong)seconds) * 1000);
    }
}
