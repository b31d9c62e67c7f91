using System.Numerics;

namespace Dwellory;

public enum ECurrencyType { WORLD1_COIN = 1 }

/// <summary>
/// Grants rewards, opens the common windows and answers small questions about resources. The application object owns the one
/// that there is.
/// </summary>
public sealed partial class ClientHelper
{
    const int LongestName = 16;
    const string FineAtlas = AssetManager.HD_RES_END_STRING, CoarseAtlas = AssetManager.SD_RES_END_STRING;

    /// <summary>
    /// Grants rewards and then shows them or calls back. Spin energy and friend coins belong to the server, whose answers
    /// have set them already: they are only reported, unless <paramref name="isModifyLocalNetworkItem"/> is set.
    /// </summary>
    /// <param name="subAmount">The reward is contained in the amount already: report the one before.</param>
    public void CommonGetReward(IReadOnlyList<Proceeds> proceedsList, DIZE.ItemChangeReasonArgs args, bool dispatchEvent,
        bool isPopupWindow, Action? windowCloseCallback, bool subAmount = false, bool isModifyLocalNetworkItem = false)
    {
        var player = UserDataMoudule.Instance;
        foreach (var (id, amount) in proceedsList)
        {
            if (!IsNetworkItem(id) || isModifyLocalNetworkItem)
            {
                player.AddResource(id, amount, args, dispatchEvent);
                continue;
            }
            var current = (ulong)Math.Max(0, player.GetResourceAmount(id) - (subAmount ? amount : 0));
            DIZE.SendItemChangeEvent(player.ConvertResourceIdToBiItem(id), amount, current, player.ItemChangeReasonAddInfo(args, id));
        }
        if (isPopupWindow)
            PopupGetRewardWindow(proceedsList, windowCloseCallback);
        else
            windowCloseCallback?.Invoke();
    }

    /// <param name="isGranted">The player has them already. Otherwise the callback grants them.</param>
    public void PopupGetRewardWindow(IReadOnlyList<Proceeds> proceedsList, Action? closeCallback, bool isGranted = true) =>
        UIManager.Instance.OpenWindow<CommonGetRewardController>()?.SetData(proceedsList, closeCallback, isGranted);

    public bool IsNetworkItem(int resourceId) => resourceId is ConstDefine.RESOURCE_SPIN_ENERGY_ID or ConstDefine.RESOURCE_FRIEND_COIN_ID;

    public bool HasNetWorkItem(IEnumerable<Proceeds> proceedsList) => proceedsList.Any(line => IsNetworkItem(line.m_ResourceId));

    // ---- windows

    public void OpenCommonConfirmWindow(NoticeUIData data) => CommonUtils.OpenCommonConfirmWindow(data);

    public void ShowMiniLoading(float timeOut, float delay) => WaitingManager.Instance.OpenWindow(timeOut, delay);

    public void HideMiniLoading() => WaitingManager.Instance.CloseWindow();

    /// <summary>Hangs the bubble with name and price over the card of a building.</summary>
    public void ShowBuildingInformation(Node target, DecorationBuilding building)
    {
        var bubble = GameMain.App.ObjectPoolMgr.SpawnSceneObject("UI/UIWorld/UIWorldMainDialogInformation", target);
        bubble?.GetOrAdd<UIWorldMainDialogInformationController>().ShowInformation(building, finishDownload: false);
    }

    // ---- the resource table, by position

    public int ParseRewardId(string name) => Config.Common.ResourceConfigs.FindIndex(row => row.Name == name);
    public int ParseRewardId(int resourceId) => Config.Common.ResourceConfigs.FindIndex(row => row.Id == resourceId);

    public bool IsInfinityEnergy(int rewardIndex) => RewardAt(rewardIndex)?.Id == ConstDefine.RESOURCE_INFINITY_ENERGY_ID;

    public string ParseRewardNumText(int rewardIndex, uint amount) =>
        RewardAt(rewardIndex) is null ? ""
        : IsInfinityEnergy(rewardIndex) ? ParsenfinityEnergyText((int)Math.Min(amount, int.MaxValue))
        : amount.ToString();

    /// <summary>A time that is a reward: "2h" or "30m".</summary>
    public string ParsenfinityEnergyText(int seconds)
    {
        var (number, unit) = seconds >= 3600 ? (seconds / 3600, "&key.UI_common_time_h") : (seconds / 60, "&key.UI_common_time_m");
        return number.ToString() + LocalizationManager.Instance.GetLocalizedString(unit);
    }

    static ResourceConfig? RewardAt(int index) =>
        index >= 0 && index < Config.Common.ResourceConfigs.Count ? Config.Common.ResourceConfigs[index] : null;

    public int GetBoostIdForDailyTask(EDailyTaskType type) => type switch
    {
        EDailyTaskType.ULTRA => ConstDefine.RESOURCE_ULTRA_COOKER_ID,
        EDailyTaskType.INSTANT => ConstDefine.RESOURCE_INSTANT_COOK_ID,
        EDailyTaskType.DOUBLE => ConstDefine.RESOURCE_DOUBLE_PRICE_ID,
        EDailyTaskType.AUTO_SERVE => ConstDefine.RESOURCE_AUTO_SERVE_ID,
        _ => -1,
    };

    /// <summary>All worlds pay in the coins of the first one.</summary>
    public ECurrencyType GetCurrWorldCoinEmenuType(int worldId) => ECurrencyType.WORLD1_COIN;

    /// <summary>Reads another player's home as the server sends it; null when the text is no home.</summary>
    public StorageDictionary<int, StorageCookWorld>? ParseWorldFromJson(string? strJson) => FriendHome.Parse(strJson);

    // ---- experience

    /// <summary>How full the bar of the home level is.</summary>
    public float GetHomeExpSliderValue(int homeLevel, int exp)
    {
        var (gathered, needed) = ChooseProgressData.CalcHomeExpByHomeLevel(homeLevel, exp);
        return needed == 0 ? 1 : gathered / (float)needed;
    }

    public int GetHomeLevelFromExp(int exp) =>
        Config.Decoration.GetHomeLevelFromExp(exp);

    // ---- others

    /// <summary>Counts a number on a label.</summary>
    public Tween TweenChangeValue(LocalizeTextLabel label, float from, float to, float seconds) =>
        Tween.Number(from, to, seconds, value => label.SetText(MathF.Floor(value).ToString()), label.Node);

    public string SubstringFacebookName(string name) => name.Length > LongestName ? name[..LongestName] + ".." : name;

    /// <summary>
    /// Flies diamonds to a place, or to their counter on the main screen. Without an open main screen nothing flies and nobody
    /// is called.
    /// </summary>
    public void AotuFlyDiamonds(Node start, int diamondNum, Node? end, Action? callback, float time)
    {
        end ??= UIManager.Instance.GetOpenWindow<UIWorldMainController>()?.DiamondImage.Node;
        if (end is not null)
            EffectManager.Instance.FlyDiamonds(start.WorldPosition.AsVector2(), end.WorldPosition.AsVector2(), time, diamondNum, callback);
    }

    /// <summary>The files without those of atlases in the form that this computer doesn't show.</summary>
    public Dictionary<string, string> FilterVariantAtlas(IReadOnlyDictionary<string, string> files) =>
        AssetUtils.FilterVariantAtlas(files);

    /// <summary>
    /// The files without atlases that are there in their other form; the form that this computer shows is fetched quietly.
    /// </summary>
    public Dictionary<string, string> FilterBuiltinAtlas(IReadOnlyDictionary<string, string> files, bool autoDownload)
    {
        return files.Where(file => !IsThereOtherwise(file.Key, file.Value)).ToDictionary();

        bool IsThereOtherwise(string name, string md5)
        {
            var (own, other) = name.EndsWith(FineAtlas, StringComparison.Ordinal) ? (FineAtlas, CoarseAtlas) : (CoarseAtlas, FineAtlas);
            if (!name.EndsWith(own, StringComparison.Ordinal) || !FilePathTools.IsFileExists(name[..^own.Length] + other))
                return false;
            if (autoDownload && own == (ResourcesManager.Instance.IsSdVariant ? CoarseAtlas : FineAtlas))
                GameMain.App.BackgroundTaskMgr.AddDownloadTask(name, md5);
            return true;
        }
    }

    /// <summary>The computer's model is the one that the settings name as an emulator.</summary>
    public bool IsEmulator() => ConfigurationController.Instance.EmulatorMarker is { Length: > 0 } marker && Machine.Model.Contains(marker);

    public bool IsFragmentResource(int id) => id is >= ConstDefine.MIN_FRAGEMENT_RESOURCES_ID and <= ConstDefine.MAX_FRAGEMENT_RESOURCES_ID;

    /// <summary>The building that a fragment completes, with some more of it; -1 when there are not enough.</summary>
    public int GetUnlockedBuildingId(int fragmentId, int extraCount) =>
        Config.Common.GetFragementConfig(fragmentId) is { } fragment
        && UserDataMoudule.Instance.GetResourceAmount(fragmentId) + extraCount >= fragment.UpperLimit
            ? fragment.Building
            : -1;

    public bool IsCandyBuilding(int id) => id == ConstDefine.CANDY_BUILDING_ID_MIN;
    public bool IsCandySugar(int id) => id == ConstDefine.CANDY_SUGAR_ID;
    public bool IsCandyType(int id) => id is >= ConstDefine.CANDY_BUILDING_ID_MIN and < ConstDefine.CANDY_BUILDING_ID_MAX;
    public bool IsFriendTreeBuilding(int id) => id == ConstDefine.FRIEND_TREE_BUILDING_ID_MIN;
    public bool IsFriendTreeUpgradeBuilding(int id) => id == ConstDefine.FRIEND_TREE_BUILDING_UPGRADE_ID;
    public bool IsFriendTreeDefenseBuilding(int id) => id is ConstDefine.FRIEND_TREE_DEFENSE_ID or ConstDefine.FRIEND_TREE_DEFENSE_ID2;
    public bool IsFriendTreeType(int id) => id is >= ConstDefine.FRIEND_TREE_BUILDING_ID_MIN and < ConstDefine.FRIEND_TREE_BUILDING_ID_MAX;
}
