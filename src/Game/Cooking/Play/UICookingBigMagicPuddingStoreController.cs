using static TorvikSDK.Network.API.Protocol.BiEventQZR.Types;

namespace Dwellory;

/// <summary>Sells a muffin while the level waits.</summary>
public sealed class UICookingBigMagicPuddingStoreController : UIWindow
{
    LevelCollection level = null!;
    Node panel = null!;
    int price;
    bool isClosing;

    protected override void PrivateAwake()
    {
        panel = this.Part("BigMagicPuddingStore");
        this.Part<Button>("BigMagicPuddingStore/close").OnClick(this, OnClickClose);
        this.Part<Button>("BigMagicPuddingStore/Button").OnClick(this, OnClickBuy);
    }

    protected override void OnOpenWindow(object[] objs) => CommonUtils.TweenOpen(panel);

    public void Init(LevelCollection levelCollection)
    {
        (level, isClosing) = (levelCollection, false);
        price = GameHelper.Instance.GetBoostPriceInGame(level, (int)BoostTypeEnum.E_BigFood);
        this.Part<LocalizeTextLabel>("BigMagicPuddingStore/Button/NumberText").SetText(price);
        GameEventDispatcher.Instance.Dispatch(GameEventConst.C_GamePause);
    }

    void OnClickClose()
    {
        if (isClosing)
            return;
        isClosing = true;
        GameEventDispatcher.Instance.Dispatch(GameEventConst.C_GameResume);
        CommonUtils.TweenClose(panel, () => CloseWindowWithinUIMgr(false));
    }

    void OnClickBuy()
    {
        if (isClosing || !LevelPurchase.Buy(level, BoostTypeEnum.E_BigFood, price, MonetizationIAPEventPlacement.PlacementLevelBuyBigFood))
            return;
        level.GameUICtr.RefreshFoodBoostUI();
        OnClickClose();
    }
}
