using static TorvikSDK.Network.API.Protocol.BiEventQZR.Types;

namespace Dwellory;

/// <summary>The store's window.</summary>
public sealed class StoreUIController : UIWindow
{
    public const string Path = "UIStore/StoreUI";

    /// <summary>Opens the store.</summary>
    /// <param name="biExtraData">From where, for what is bought there.</param>
    public static void Open(StoreUIModel.BIIAPExtra? biExtraData)
    {
        if (biExtraData is not null)
            StoreUIModel.Instance.biExtraData = biExtraData;
        UIManager.Instance.OpenWindow(Path);
    }

    /// <summary>Reports that the store was opened, and from where.</summary>
    public void SendBI(string data1) => DIZE.SendGameEvent(GameEventType.GameEventShopOpen, data1);

    protected override void PrivateAwake() { }
}
