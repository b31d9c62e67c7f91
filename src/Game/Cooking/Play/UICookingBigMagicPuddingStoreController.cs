/*
 * Opens when the muffin button is pressed with none in stock. Init fixes the price and pauses the
 * game; a successful purchase leaves through the close button's handler, which resumes it.
 */
namespace Dwellory;

/// <summary>Sells a muffin while the level waits.</summary>
public sealed class UICookingBigMagicPuddingStoreController : UIWindow
{
    public const string Path = CookGameUIPath.BigMagicPuddingStore;

    LevelCollection level = null!;
    int price;

    protected override void PrivateAwake()
    {
        this.Bind("BigMagicPuddingStore/close", OnClickClose);
        this.Bind("BigMagicPuddingStore/Button", OnClickBuy);
    }

    public void Init(LevelCollection levelCollection)
    {
        level = levelCollection;
        price = GameHelper.Instance.GetBoostPriceInGame(level, (int)BoostTypeEnum.E_BigFood);
        this.Part<LocalizeTextLabel>("BigMagicPuddingStore/Button/NumberText").SetText(price);
        GameEventDispatcher.Instance.Dispatch(GameEventConst.C_GamePause);
    }

    /// <summary>
    /// Init's pause is matched by this resume, so another way out of the window has to send it too.
    /// </summary>
    void OnClickClose()
    {
        GameEventDispatcher.Instance.Dispatch(GameEventConst.C_GameResume);
        CloseWindowWithinUIMgr(false);
    }

    void OnClickBuy()
    {
        // A failed purchase leaves the window open and the game paused.
        if (LevelPurchase.Buy(level, BoostTypeEnum.E_BigFood, price, MonetizationIAPEventPlacement.PlacementLevelBuyBigFood))
            OnClickClose();
    }
}
