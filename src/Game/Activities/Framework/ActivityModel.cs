using static Dwellory.EActivityType;

namespace Dwellory;

/// <summary>Asks the server which activities there are, and hands each to the model of its type.</summary>
public sealed partial class ActivityModel : ActivityResHotUpdate<ActivityModel>
{
    /// <summary>The model of each type. Types without one are announced to nobody.</summary>
    static readonly Dictionary<EActivityType, Func<IActivity>> models = new()
    {
        // fed by cooking levels
        [OPS_EVENT_TYPE_NEW_PIGGY_BANK] = static () => PiggyBankActivityModel.Instance,
        [OPS_EVENT_TYPE_WIN_STREAK] = static () => WinStreakActivityModel.Instance,
        [OPS_EVENT_TYPE_LEVEL_RUSH] = static () => LevelRushActivityModel.Instance,
        [OPS_EVENT_TYPE_EXTERNAL_RESTAURANT] = static () => ActivityRestaurantModel.Instance,
        [OPS_EVENT_TYPE_BEACH_PARTY] = static () => BeachPartyActivityModel.Instance,
        [OPS_EVENT_TYPE_PROPS_RUSH] = static () => PropsRushActivityModel.Instance,

        // fed by spins and visits
        [OPS_EVENT_TYPE_SPIN_DECORATION_COLLECT] = static () => SpringChallengeModel.Instance,
        [OPS_EVENT_TYPE_SPIN_LANTERN_FESTIVAL] = static () => LanternFestivalModel.Instance,
        [OPS_EVENT_TYPE_EASTER] = static () => EasterChallengeModel.Instance,
        [OPS_EVENT_TYPE_GREENBACK_TREASURE] = static () => GreenbackTreasureModel.Instance,
        [OPS_EVENT_TYPE_HALLOWEEN_TREASURE] = static () => GreenbackTreasureModel.Instance,

        // bundles
        [OPS_EVENT_TYPE_SPIN_NEW_YEAR_BUNDLE] = static () => NewYearBundleModel.Instance,
        [OPS_EVENT_TYPE_BUFF_BUNDLE] = static () => BeachPartyActivityBuildingSaleModel.Instance,
        [OPS_EVENT_TYPE_COLLECT_BUNDLE] = static () => BeachPartyActivitySaleModel.Instance,
        [OPS_EVENT_TYPE_SPRING_BUFF_BUNDLE] = static () => DoubleFlowerActivityModel.Instance,
        [OPS_EVENT_TYPE_SHOP_TIMELIMIT_BUNDLE] = static () => StoreDailySaleModel.Instance,
        [OPS_EVENT_TYPE_CASH_BUNDLE] = static () => GreenNotesModel.Instance,
        [OPS_EVENT_TYPE_PROPS_RUSH_BUNDLE] = static () => LevelPropRushBundleModel.Instance,
        [OPS_EVENT_TYPE_HALLOWEEN_BUNDLE] = static () => HalloweenBundleModel.Instance,
    };

    readonly Dictionary<EActivityType, ActivityCheckData> activityCheckDatas = [];
    string m_ActivityDataFetchedTime = "0";

    /// <summary>The server has said in this run which activities there are.</summary>
    public bool HasList => m_ActivityDataFetchedTime != "0";

    sealed record ActivityCheckData(string ActivityId, ulong StartTime, ulong EndTime, ulong RewardEndTime, bool ManualEnd);

    /// <summary>Null for a text that is not the name of a type.</summary>
    public static EActivityType? ParseType(string name) =>
        Enum.IsDefined(typeof(EActivityType), name) ? Enum.Parse<EActivityType>(name) : null;

    /// <summary>The model of a type, whether or not the server has announced anything for it.</summary>
    public T? ModelOf<T>(EActivityType type) where T : class, IActivity => models.GetValueOrDefault(type)?.Invoke() as T;

    /// <summary>Asks for the list, unless the last one is still fresh.</summary>
    public void RequestActivityInfosFromServer()
    {
        if (LiveConfig.IsFresh(m_ActivityDataFetchedTime))
            return;
        APIManager.Instance.Send<CGetResActivities, SGetResActivities>(
            new() { Platform = Platform.Google, Version = ulong.Parse(AssetConfigController.Instance.VersionCode) },
            list =>
            {
                // The account may have changed meanwhile.
                if (!IsAlive)
                    return;
                ParseActivityServerData(list);
                m_ActivityDataFetchedTime = $"{Utils.TotalSeconds()}";
            },
            static (error, text, _) => DebugUtil.LogError("The list of activities did not come: {0} {1}", error, text));
    }

    public void ParseActivityServerData(SGetResActivities data)
    {
        foreach (var activity in data.Activities)
            if (ParseType(activity.ActivityType) is { } type)
                Apply(type, activity);
            else
                DebugUtil.LogError(
                    "Parse activity type from server error, activity id : {0}, activity type : {1}", activity.ActivityId,
                    activity.ActivityType);
        CheckActivityResState();
    }

    public void TryPullActivityRes() => Pull(ActivityResType.Activity);

    /// <summary>Whether the activity runs to which a building or a bundle is bound.</summary>
    public bool IsRunning(EActivityType activityType) =>
        activityType is OPS_EVENT_TYPE_SPIN_DECORATION_COLLECT or OPS_EVENT_TYPE_SPIN_NEW_YEAR_BUNDLE or OPS_EVENT_TYPE_BEACH_PARTY
            or OPS_EVENT_TYPE_GREENBACK_TREASURE or OPS_EVENT_TYPE_HALLOWEEN_TREASURE
        && models.GetValueOrDefault(activityType)?.Invoke().IsActivityOpened() == true;

    [NotUsed] public bool IsActivityOpening(EActivityType activityType) => IsRunning(activityType);

    /// <summary>The player has all that an activity can ever bring.</summary>
    public bool HasNothingLeft(EActivityType activityType) => models.GetValueOrDefault(activityType)?.Invoke().HasNothingLeft == true;

    /// <summary>The section that the player has reached in an activity; 0 for one without sections.</summary>
    public int GetSectionIdx(EActivityType activityType) =>
        models.GetValueOrDefault(activityType)?.Invoke() is ISectionedActivity sectioned ? sectioned.SectionId : 0;

    /// <summary>Tells the activity to which a building belongs, if any, that the player has it.</summary>
    public void OnBuildingUnlocked(DecorationBuildingConfig building) =>
        (models.GetValueOrDefault((EActivityType)building.OpenActivityType)?.Invoke() as ISectionedActivity)?.OnBuildingUnlocked(building);

    /// <summary>Forgets all that was known for the last account: the registry and its models are made anew at their next use.</summary>
    public void Clean()
    {
        foreach (var model in models.Values)
            model().Node.DestroyNow();
        Node.DestroyNow();
    }

    void Apply(EActivityType type, ResActivity activity)
    {
        var id = activity.ActivityId;
        var check = new ActivityCheckData(id, activity.StartTime, activity.EndTime, activity.RewardEndTime, activity.ManualEnd);
        if (activityCheckDatas.GetValueOrDefault(type) == check)
            return;
        var model = models.GetValueOrDefault(type)?.Invoke();
        try
        {
            model?.InitFromServerData(
                id, activity.ActivityType, check.StartTime, check.EndTime, check.RewardEndTime,
                check.ManualEnd, activity.Config, activity.ActivitySubType);
        }
        catch (Exception error)
        {
            Log.Error($"The activity '{id}' can't be set up and stays closed", error);
            model!.Shut();
            activityCheckDatas.Remove(type);
            return;
        }
        activityCheckDatas[type] = check;
        if (!activity.ManualEnd)
            m_ActivityResDict[id] = [.. activity.ResourcePath];
        m_ActivityResDownloadedDict.TryAdd(id, false);
    }
}

/// <summary>An activity whose buildings come section by section.</summary>
public interface ISectionedActivity
{
    int SectionId { get; }

    /// <summary>However one of its buildings has come, the building's section counts as played.</summary>
    void OnBuildingUnlocked(DecorationBuildingConfig building);
}

/// <summary>Something about an activity, a bundle or a sale has changed: the entry buttons look again.</summary>
public sealed class ActivityUpdateEvent() : BaseEvent("ACTIVITY_UPDATE");
