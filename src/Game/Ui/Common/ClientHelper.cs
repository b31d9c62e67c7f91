/*
 * Passes requests for rewards, icons, windows, table lookups and files on to the managers and
 * static helpers that do the work. It keeps no state of its own, so its methods need no set order
 * of calls; what they change lives in the objects behind them. A few decide something here:
 * CommonGetReward chooses between a window and an immediate callback, AotuFlyDiamonds picks a
 * target, and FilterBuiltinAtlas sorts out files and may queue downloads. The tests at the end
 * compare an id with constants of ConstDefine and touch nothing else.
 */
using System.Numerics;

namespace Dwellory;

/// <summary>
/// The numbering starts at 1, so a default value of 0 names no currency.
/// </summary>
public enum ECurrencyType { WORLD1_COIN = 1 }

/// <summary>
/// One object that other parts of the system ask for rewards, common windows and resources. The game itself calls what stands
/// behind each of its members.
/// </summary>
public sealed class ClientHelper
{
    /// <summary>
    /// Endings of file names that tell the two forms of an atlas apart. FilterBuiltinAtlas swaps
    /// one for the other to find a file's counterpart.
    /// </summary>
    const string FineAtlas = AssetManager.HD_RES_END_STRING, CoarseAtlas = AssetManager.SD_RES_END_STRING;

    /// <summary>
    /// Grants first, then reports, so the window or the callback comes after the call to Grant.
    /// Without a window the callback runs before this method returns; with one it is handed to the
    /// window.
    /// </summary>
    [NotUsed]
    public void CommonGetReward(IReadOnlyList<Proceeds> proceedsList, DIZE.ItemChangeReasonArgs args, bool dispatchEvent,
        bool isPopupWindow, Action? windowCloseCallback, bool subAmount = false, bool isModifyLocalNetworkItem = false)
    {
        // The last three arguments are all bool and go by position, so swapping two of them would
        // still compile.
        UserDataMoudule.Instance.Grant(proceedsList, args, dispatchEvent, subAmount, isModifyLocalNetworkItem);
        if (isPopupWindow)
            CommonGetRewardController.Open(proceedsList, windowCloseCallback);
        else
            windowCloseCallback?.Invoke();
    }

    /// <summary>
    /// Makes no call to Grant, unlike CommonGetReward; isGranted is only handed on to the window.
    /// </summary>
    [NotUsed]
    public void PopupGetRewardWindow(IReadOnlyList<Proceeds> proceedsList, Action? closeCallback, bool isGranted = true) =>
        CommonGetRewardController.Open(proceedsList, closeCallback, isGranted);

    [NotUsed] public bool IsNetworkItem(int resourceId) => UserDataMoudule.BelongsToServer(resourceId);

    /// <summary>
    /// Stops at the first item that belongs to the server; an empty list gives false.
    /// </summary>
    [NotUsed] public bool HasNetWorkItem(IEnumerable<Proceeds> proceedsList) => proceedsList.Any(UserDataMoudule.BelongsToServer);

    // ---- icons

    [NotUsed] public Sprite? GetResourceIcon(int resourceId) => Icons.OfResource(resourceId);
    /// <summary>
    /// The result is assigned even when it is null.
    /// </summary>
    [NotUsed] public void SetRewardItemIcon(Image image, int resourceId) => image.Sprite = Icons.OfResource(resourceId);
    [NotUsed] public static Sprite? LoadBuildingIconSprite(string? iconName) => Icons.OfBuilding(iconName);
    [NotUsed] public Sprite? GetCoinSprite(int worldId) => Icons.OfCoin(worldId);
    [NotUsed] public Sprite? GetComboCoinSprite(int worldId) => Icons.OfComboCoin(worldId);
    [NotUsed] public Sprite? GetBoostSprite(BoostTypeEnum boost) => Icons.OfBoost(boost);
    [NotUsed] public Sprite? GetFragmentCornerSprite(int fragmentId) => Icons.CornerOf(fragmentId);
    [NotUsed] public Sprite? GetBuildingBoardSprite(DecorationBuildingConfig building) => Icons.BoardOf(building);

    // ---- windows

    [NotUsed] public void OpenCommonConfirmWindow(NoticeUIData data) => Questions.Tell(data);

    [NotUsed] public void ShowMiniLoading(float timeOut, float delay) => WaitingManager.Instance.OpenWindow(timeOut, delay);

    [NotUsed] public void HideMiniLoading() => WaitingManager.Instance.CloseWindow();

    [NotUsed]
    public void ShowBuildingInformation(Node target, DecorationBuilding building) =>
        UIWorldMainDialogInformationController.Open(target, building);

    // ---- the resource table, by position

    [NotUsed] public int ParseRewardId(string name) => MailModel.Instance.ParseRewardId(name);
    [NotUsed] public int ParseRewardId(int resourceId) => MailModel.Instance.ParseRewardId(resourceId);

    /// <summary>
    /// Takes a position in the resource table, not a resource id. The amount passed is 0 because
    /// only the id of the row is compared, and a position without a row gives false.
    /// </summary>
    [NotUsed]
    public bool IsInfinityEnergy(int rewardIndex) =>
        MailModel.RewardAt(rewardIndex, 0)?.m_ResourceId == ConstDefine.RESOURCE_INFINITY_ENERGY_ID;

    [NotUsed] public string ParseRewardNumText(int rewardIndex, uint amount) => MailModel.Instance.ParseRewardNumText(rewardIndex, amount);

    [NotUsed] public string ParsenfinityEnergyText(int seconds) => RewardView.TimeText(seconds);

    [NotUsed] public int GetBoostIdForDailyTask(EDailyTaskType type) => DailyTaskKind.Of(type).Boost;

    /// <summary>All worlds pay in the coins of the first one.</summary>
    [NotUsed] public ECurrencyType GetCurrWorldCoinEmenuType(int worldId) => ECurrencyType.WORLD1_COIN;

    /// <summary>
    /// The result can be null, so callers have to check it before reading a world.
    /// </summary>
    [NotUsed] public StorageDictionary<int, StorageCookWorld>? ParseWorldFromJson(string? strJson) => FriendHome.Parse(strJson);

    // ---- experience

    [NotUsed] public float GetHomeExpSliderValue(int homeLevel, int exp) => ChooseProgressData.ShareOfHomeLevel(homeLevel, exp);

    [NotUsed]
    public int GetHomeLevelFromExp(int exp) =>
        Config.Decoration.GetHomeLevelFromExp(exp);

    // ---- others

    /// <summary>Counts a number on a label.</summary>
    [NotUsed]
    public Tween TweenChangeValue(LocalizeTextLabel label, float from, float to, float seconds) =>
        Tween.Number(from, to, seconds, value => label.SetText(MathF.Floor(value).ToString()), label.Node);

    [NotUsed] public string SubstringFacebookName(string name) => PlayerNames.Shorten(name);

    /// <summary>
    /// Flies diamonds to a place, or to their counter on the main screen. Without an open main screen nothing flies and nobody
    /// is called.
    /// </summary>
    [NotUsed]
    public void AotuFlyDiamonds(Node start, int diamondNum, Node? end, Action? callback, float time)
    {
        // A given end wins, and then the main screen need not be open. It is looked up only when
        // end is null.
        end ??= UIManager.Instance.GetOpenWindow<UIWorldMainController>()?.DiamondImage.Node;
        if (end is not null)
            EffectManager.Instance.FlyDiamonds(start.WorldPosition.AsVector2(), end.WorldPosition.AsVector2(), time, diamondNum, callback);
    }

    /// <summary>The files without those of atlases in the form that this computer doesn't show.</summary>
    [NotUsed]
    public Dictionary<string, string> FilterVariantAtlas(IReadOnlyDictionary<string, string> files) =>
        AssetUtils.FilterVariantAtlas(files);

    /// <summary>
    /// The files without atlases that are there in their other form; the form that this computer shows is fetched quietly.
    /// </summary>
    [NotUsed]
    public Dictionary<string, string> FilterBuiltinAtlas(IReadOnlyDictionary<string, string> files, bool autoDownload)
    {
        // The test also queues downloads, so it should run once per file. ToDictionary sees to
        // that by going through the files at once; a lazy result would queue them again on each
        // pass.
        return files.Where(file => !IsThereOtherwise(file.Key, file.Value)).ToDictionary();

        // True when the file can be left out because its counterpart in the other form exists.
        bool IsThereOtherwise(string name, string md5)
        {
            // A name without the fine ending is taken for a coarse one here; the next check turns
            // away names that have neither ending.
            var (own, other) = name.EndsWith(FineAtlas, StringComparison.Ordinal) ? (FineAtlas, CoarseAtlas) : (CoarseAtlas, FineAtlas);
            // Cuts off the file's own ending and puts the other in its place: "x" + FineAtlas is
            // looked up as "x" + CoarseAtlas. Files that are not atlases, and atlases without a
            // counterpart, return false and so stay in the result.
            if (!name.EndsWith(own, StringComparison.Ordinal) || !FilePathTools.IsFileExists(name[..^own.Length] + other))
                return false;
            // Only the form in use is worth fetching. With IsSdVariant true a coarse file is
            // queued, while a fine one is left out without a download.
            if (autoDownload && own == (ResourcesManager.Instance.IsSdVariant ? CoarseAtlas : FineAtlas))
                GameMain.App.BackgroundTaskMgr.AddDownloadTask(name, md5);
            // Doesn't depend on autoDownload: the file is left out of the result whether or not it
            // was queued.
            return true;
        }
    }

    [NotUsed] public bool IsEmulator() => DeviceHelper.IsEmulator;

    [NotUsed] public bool IsFragmentResource(int id) => ConstDefine.IsFragment(id);

    /// <summary>The building that a fragment completes, with some more of it; -1 when there are not enough.</summary>
    [NotUsed]
    public int GetUnlockedBuildingId(int fragmentId, int extraCount) =>
        UserDataMoudule.Instance.HasAllFragments(fragmentId, extraCount) ? Config.Common.GetFragementConfig(fragmentId)!.Building : -1;

    /// <summary>
    /// Matches one id only, the lower bound of the range that IsCandyType tests.
    /// </summary>
    [NotUsed] public bool IsCandyBuilding(int id) => id == ConstDefine.CANDY_BUILDING_ID_MIN;
    [NotUsed] public bool IsCandySugar(int id) => id == ConstDefine.CANDY_SUGAR_ID;
    /// <summary>
    /// The lower bound belongs to the range and the upper one doesn't: MAX - 1 is the last id that
    /// counts, so a new candy id has to stay below MAX.
    /// </summary>
    [NotUsed] public bool IsCandyType(int id) => id is >= ConstDefine.CANDY_BUILDING_ID_MIN and < ConstDefine.CANDY_BUILDING_ID_MAX;
    /// <summary>
    /// Matches only the first id of the friend tree range; IsFriendTreeType covers the whole of it.
    /// </summary>
    [NotUsed] public bool IsFriendTreeBuilding(int id) => id == ConstDefine.FRIEND_TREE_BUILDING_ID_MIN;
    [NotUsed] public bool IsFriendTreeUpgradeBuilding(int id) => id == ConstDefine.FRIEND_TREE_BUILDING_UPGRADE_ID;
    /// <summary>
    /// Either of two separate ids counts, and ids between them don't.
    /// </summary>
    [NotUsed]
    public bool IsFriendTreeDefenseBuilding(int id) => id is ConstDefine.FRIEND_TREE_DEFENSE_ID or ConstDefine.FRIEND_TREE_DEFENSE_ID2;
    /// <summary>
    /// Half-open like the candy range: MIN is in, MAX is out.
    /// </summary>
    [NotUsed]
    public bool IsFriendTreeType(int id) => id is >= ConstDefine.FRIEND_TREE_BUILDING_ID_MIN and < ConstDefine.FRIEND_TREE_BUILDING_ID_MAX;
}
