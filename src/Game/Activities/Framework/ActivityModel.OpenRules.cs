namespace Dwellory;

/// <summary>What a configuration row may ask of a player before its activity opens.</summary>
public enum ActivityOpenType
{
    PassLevel = 1,
    PlayerType,
    GreaterThanRegisterTime,
    LessThanRegisterTime,
    LessThanLevel,
    ConflictStarterPack,
    UnlockedBuildingPoint,
}

public sealed partial class ActivityModel
{
    const int Payer = 1, NonPayer = 2;

    /// <summary>What the log has been told. Displays ask many times a second.</summary>
    readonly HashSet<(string, ActivityOpenType)> toldClosed = [];

    static StorageCommon Account => StorageManager.Instance.GetStorage<StorageCommon>();

    static long AccountSeconds => Account.InstalledAt.Since((long)APIManager.Instance.GetServerTime()) / 1000;

    /// <summary>Whether the player passes all rules of a row. A rule that lacks its parameter fails.</summary>
    /// <param name="logStr">Who asks, for the developers' log.</param>
    public bool CheckOpenType(IReadOnlyList<int>? openType, IReadOnlyList<int>? openTypeParam, string logStr)
    {
        var isOpen = true;
        for (var i = 0; i < openType?.Count; i++)
            if (!Passes((ActivityOpenType)openType[i], i < openTypeParam?.Count ? openTypeParam[i] : null))
            {
                isOpen = false;
                if (DebugUtil.Sink is not null && toldClosed.Add((logStr, (ActivityOpenType)openType[i])))
                    DebugUtil.Log("{0} is closed by the rule {1}", logStr, (ActivityOpenType)openType[i]);
            }
        return isOpen;
    }

    static bool Passes(ActivityOpenType rule, int? parameter) => rule switch
    {
        ActivityOpenType.PassLevel => parameter is { } level && UserDataMoudule.Instance.IsLevelUnlocked(level),
        ActivityOpenType.PlayerType => parameter switch
        {
            null => false,
            Payer => Account.RevenueUSDCents != 0,
            NonPayer => Account.RevenueUSDCents == 0,
            _ => true,
        },
        ActivityOpenType.GreaterThanRegisterTime => AccountSeconds >= parameter,
        ActivityOpenType.LessThanRegisterTime => AccountSeconds <= parameter,
        ActivityOpenType.ConflictStarterPack => !StarterPackModel.Instance.CheckIfCanOpen(false),
        ActivityOpenType.UnlockedBuildingPoint =>
            parameter is { } point && GameMain.App.DecorationMgr.FindBuildingPoint(point) is { HasAndUnlockedBuilding: true },
        _ => true,
    };
}
