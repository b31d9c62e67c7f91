namespace Dwellory;

/// <summary>How far the player has come in the kitchens, and what they have improved there.</summary>
public sealed partial class UserDataMoudule
{
    const int FirstMap = 1;

    /// <summary>The level that comes next on a map. Asking opens the map's first level.</summary>
    public int GetNextLevelId(int mapId)
    {
        UnlockFirstLevel(mapId);
        if (storageCook.LevelProgressDic.TryGetValue(mapId, out var next))
            return next;
        DebugUtil.LogError($"### GetNextLevelId Error:{mapId} ###");
        return LevelIds.Of(FirstMap, 1);
    }

    public void UnlockFirstLevel(int mapId)
    {
        if (!storageCook.LevelProgressDic.ContainsKey(mapId)
            && Config.Maps.MapConfigDict.GetValueOrDefault(mapId)?.CopyConfigs is [var first, ..])
            storageCook.LevelProgressDic.Add(mapId, first.LevelId);
    }

    /// <summary>Records a won level of a map.</summary>
    public void PassLevel(int mapId, int levelId)
    {
        storageCook.LevelProgressDic[mapId] = levelId + 1;
        if (GetMaxPassedLevelId(mapId) < levelId)
            SetMaxPassedLevelId(mapId, levelId);
        if (!storageCook.IsSentBeInvited && GetMaxPassedLevelId() >= Config.Common.GlobalConfig.InviteRewardLevel)
            ReportInvitation();
    }

    /// <summary>The highest level won on a map; 1000000 when there is none.</summary>
    public int GetMaxPassedLevelId(int mapId) => storageCook.MaxPassedLevelId.GetValueOrDefault(mapId, LevelIds.Of(FirstMap, 0));

    public void SetMaxPassedLevelId(int mapId, int levelId) => storageCook.MaxPassedLevelId[mapId] = levelId;

    public int GetMaxPassedLevelId() => storageCook.MaxPassedLevelId.Values.Append(LevelIds.Of(FirstMap, 0)).Max();
    public int GetMaxUnlockLevelId() => storageCook.LevelProgressDic.Values.Append(LevelIds.Of(FirstMap, 1)).Max();
    public bool IsLevelUnlocked(int levelId) => GetMaxUnlockLevelId() >= levelId;
    public int GetMaxUnlockMapId() => storageCook.LevelProgressDic.Keys.Append(FirstMap).Max();

    /// <summary>The level of a kitchen item; -1 while it is locked.</summary>
    public int GetUpgradeItemLevel(int mapId, int itemId) => FindUpgradeItem(mapId, itemId)?.Level ?? -1;

    public void SetUpgradeItemLevel(int mapId, int itemId, int level) =>
        storageCook.UpgradeShop.Require(mapId).Items.Require(itemId).Level = level;

    public bool IsUpgradeItemPlayedUnlockAnimation(int mapId, int itemId) =>
        FindUpgradeItem(mapId, itemId)?.PlayedAnimationOfUnlock ?? false;

    public void SetUpgradeItemPlayedUnlockAnimation(int mapId, int itemId, bool played)
    {
        if (FindUpgradeItem(mapId, itemId) is { } item)
            item.PlayedAnimationOfUnlock = played;
    }

    public bool HasUpgrade(int mapId) => storageCook.UpgradeShop.ContainsKey(mapId);

    /// <summary>Whether nothing is left to improve in a kitchen.</summary>
    public bool IsUpgradeMax(int mapId) =>
        Config.Maps.MapConfigDict.GetValueOrDefault(mapId) is { } map &&
        map.UpgradeConfigs.TrueForAll(row => GetUpgradeItemLevel(mapId, row.Id) >= row.Level);

    /// <summary>Counts how often the player has failed one level in a row.</summary>
    public void SetFailedLevelCount(int levelId, int count)
    {
        var info = storageCook.FailedLevelInfo;
        if (info.LevelId != levelId)
            info.PopedNotice = false;
        info.LevelId = levelId;
        info.FailedNumber = count;
    }

    public int GetFailedLevelCount(int levelId) =>
        storageCook.FailedLevelInfo is var info && info.LevelId == levelId ? info.FailedNumber : 0;

    public void SetFailedLevelNoticed(int levelId, bool noticed)
    {
        storageCook.FailedLevelInfo.LevelId = levelId;
        storageCook.FailedLevelInfo.PopedNotice = noticed;
    }

    public bool IsFailedLevelNoticed(int levelId) => storageCook.FailedLevelInfo is var info && info.LevelId == levelId && info.PopedNotice;

    StorageCookUpgradeShopItem? FindUpgradeItem(int mapId, int itemId) =>
        storageCook.UpgradeShop.GetValueOrDefault(mapId)?.Items.GetValueOrDefault(itemId);

    /// <summary>
    /// Tells the server that an invited player has played far enough. Until it has heard so, each won level tells it again.
    /// </summary>
    void ReportInvitation()
    {
        var request = new CInviteFinished { InviteCode = StorageManager.Instance.GetStorage<StorageCommon>().InviteCode ?? "" };
        IServerClient.Current.Send<CInviteFinished, SInviteFinished>(request, OnReply, OnError);

        void OnReply(SInviteFinished reply)
        {
            DebugUtil.Log("CInviteFinished sent success !");
            storageCook.IsSentBeInvited = true;
        }

        static void OnError(ErrorCode error, string message, SInviteFinished? reply) =>
            DebugUtil.Log($"CInviteFinished sent failed ! {error} {message} {reply}");
    }
}
