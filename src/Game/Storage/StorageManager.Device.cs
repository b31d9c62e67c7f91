/*
 * Fills the StorageCommon record with facts about the device, the installation and the native
 * version. Init does it once after loading; then OnUpdate passes real seconds to
 * RefreshDeviceRecord, which repeats it at growing intervals. Adopt sets the interval back when
 * the server's copy replaces the save.
 */
using static TorvikSDK.Network.API.Protocol.BiEventCommon.Types;

namespace TorvikSDK;

/// <summary>What the save tells of the device. Some of it is known late, so it's looked up again, less and less often.</summary>
public sealed partial class StorageManager
{
    const float FirstRefresh = 1, LongestRefresh = 64; // seconds

    float refreshInterval = FirstRefresh, refreshTick;

    /// <summary>The service that knows where the installation came from, if there is one.</summary>
    public IAttribution? Attribution { get; set; }

    void RefreshDeviceRecord(float seconds)
    {
        refreshTick += seconds;
        if (refreshTick <= refreshInterval)
            return;
        // Refreshes come a little over 1, 2, 4, 8, 16, 32 and 64 seconds apart, then stay at 64.
        refreshTick = 0;
        refreshInterval = Math.Min(refreshInterval * 2, LongestRefresh);
        UpdateStorageCommon();
    }

    void UpdateStorageCommon()
    {
        if (GetStorage<StorageCommon>() is not { } common)
            return;

        common.Platform = DeviceHelper.GetPlatform();
        if (Attribution is { } attribution)
            TakeAttribution(common, attribution);
        // An empty answer leaves the field empty, so the next refresh tries again.
        common.DeviceType = Known(common.DeviceType, DeviceHelper.GetDeviceType());
        common.DeviceModel = Known(common.DeviceModel, DeviceHelper.GetDeviceModel());
        if (string.IsNullOrEmpty(common.DeviceMemory))
            common.DeviceMemory = DeviceHelper.GetTotalMemory().ToString();

        var version = TorvikNativeBridge.GetVersionCode().ToString();
        var before = common.NaviveVersion;
        // Stored before the comparison ends the method, so a step from "41" to "42" is told once;
        // the next refresh finds "42" on both sides. With nothing saved before, the version is
        // noted silently.
        common.NaviveVersion = version;
        if (string.IsNullOrEmpty(before) || before == version)
            return;
        EventManager.Instance.Trigger<NativeVersionChanged>().Data(before, version).Trigger();
        Report(CommonGameEventType.NativeVersionChanged, before, version);
    }

    static void TakeAttribution(StorageCommon common, IAttribution attribution)
    {
        common.AdjustId = Known(common.AdjustId, attribution.GetTrackeeID());
        common.InviteCode = Known(common.InviteCode, attribution.GetInviteCode());
        common.Idfa = Known(common.Idfa, attribution.GetIdfa());
        // Zero means that no player is known yet; a later refresh passes the id on.
        if (common.PlayerId != 0)
            attribution.SetSessionParameter("playerId", common.PlayerId.ToString());
        if (!string.IsNullOrEmpty(common.FirebaseInstanceId))
            attribution.SetPushToken(common.FirebaseInstanceId);
        if (attribution.GetAdjustAttribution() is not { } data)
            return;

        // Unlike the ids above, these follow the latest attribution and overwrite what was saved.
        var marketing = common.Marketing;
        marketing.Tracker = data.TrackerName;
        marketing.Network = data.Network;
        marketing.Campaign = data.Campaign;
        marketing.AdGroup = data.AdGroup;
        marketing.Creative = data.Creative;
        marketing.ClickLabel = data.ClickLabel;
    }

    /// <summary>What the save knows already stays.</summary>
    static string Known(string saved, string found) => string.IsNullOrEmpty(saved) ? found : saved;
}
