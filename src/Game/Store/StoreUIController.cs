using static TorvikSDK.Network.API.Protocol.BiEventQZR.Types;

namespace Dwellory;

/// <summary>The store's window.</summary>
public sealed class StoreUIController : UIWindow
{
    /// <summary>The icons of the store's own counters: rewards fly there while it is open.</summary>
    public Node? DiamondImageNode { get; private set; }

    public Node? SpinEnergyImageNode { get; private set; }

    /// <summary>Opens the store.</summary>
    /// <param name="biExtraData">From where, for what is bought there.</param>
    public static StoreUIController? Open(StoreUIModel.BIIAPExtra? biExtraData)
    {
        if (biExtraData is not null)
            StoreUIModel.Instance.biExtraData = biExtraData;
        return null;
    }

    /// <summary>Opens the store for somebody who has too few diamonds. There is no store yet, but a word about the diamonds.</summary>
    public static void OpenForDiamonds(StoreUIModel.BIIAPExtra biExtraData)
    {
        if (Open(biExtraData) is { } store)
            store.SendBI("diamond");
        else
            CommonUtils.OpenCommonConfirmWindow(new NoticeUIData
            {
                DescString = LocalizationManager.Instance.GetLocalizedString("&key.UI_notice_title_lack_diamond"),
                HasCloseButton = false,
            });
    }

    /// <summary>Reports that the store was opened, and from where.</summary>
    public void SendBI(string data1) => DIZE.SendGameEvent(GameEventType.GameEventShopOpen, data1);

    protected override void PrivateAwake() { }
}
