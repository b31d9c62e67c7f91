/*
 * Gathers the common part of a report afresh on each call, from the save, the account, the storage
 * versions, the device and the server's clock. Without a save there is nobody to describe, so
 * callers must be ready for null.
 */
namespace TorvikSDK;

/// <summary>What each report says of the player and the computer.</summary>
public sealed partial class BIManager
{
    /// <summary>Null until the save is read.</summary>
    static BiEvent.Types.Common? DescribePlayer()
    {
        // Inited is tested first, so the save isn't asked for before the storage is ready; the
        // pattern then also turns away a missing save.
        if (!StorageManager.Instance.Inited || StorageManager.Instance.GetStorage<StorageCommon>() is not { } save)
            return null;
        var (account, storage, system) = (AccountManager.Instance, StorageManager.Instance, DeviceHelper.GetOSName());
        // A player with both logins bound counts as Facebook, since that is tested before Email;
        // Guest means neither. Platform is cast by number, so the values of GetPlatform must agree
        // with the protocol's enum. CreatedAt follows GetServerTime, which can stand still while
        // the server is silent. The time zone comes from the device only when the save holds none.
        return new BiEvent.Types.Common
        {
            PlayerId = save.PlayerId,
            PlayerType = account.HasBindFacebook() ? PlayerType.Facebook : account.HasBindEmail() ? PlayerType.Email : PlayerType.Guest,
            PlayerName = save.Name,
            PlayerEmail = save.Email,
            FacebookId = save.FacebookId,
            FacebookEmail = save.FacebookEmail,
            FacebookName = save.FacebookName,
            Platform = (Platform)DeviceHelper.GetPlatform(),
            RevenueUsdCents = save.RevenueUSDCents,
            Environment = "prod",
            ClientVersion = TorvikNativeBridge.AndroidVersionCode.ToString(),
            ClientVersionName = TorvikNativeBridge.AndroidVersionName,
            ResourceVersion = save.ResVersion,
            InstalledAt = (ulong)save.InstalledAt.Start,
            CreatedAt = APIManager.Instance.GetServerTime(),
            AdjustId = save.AdjustId,
            Adid = save.Adid,
            Idfa = save.Idfa,
            DeviceId = DeviceHelper.GetDeviceId(),
            DeviceOsName = system,
            DeviceOsVersion = system,
            DeviceScreenResolution = DeviceHelper.GetResolution(),
            DeviceLanguage = DeviceHelper.GetLanguage(),
            DeviceCountry = save.Country,
            DeviceMemory = DeviceHelper.GetTotalMemory().ToString(),
            DeviceModel = DeviceHelper.GetDeviceModel(),
            DeviceTimezone = save.TimeZone != "" ? save.TimeZone : DeviceHelper.GetTimezone(),
            DeviceType = DeviceHelper.GetDeviceType(),
            NetworkType = DeviceHelper.GetNetworkStatus().ToString(),
            Ip = DeviceHelper.GetLocalIp(),
            LocalVersion = storage.LocalVersion,
            RemoteVersionAck = storage.RemoteVersionACK,
            RemoteVersionLocal = storage.RemoteVersionSYN,
            HasLogin = account.HasLogin,
            HasNetwork = APIManager.Instance.HasNetwork,
            Abtests = ChangeableConfig.Instance.GetGroups(),
        };
    }
}
