/*
 * Presents one boost and lets the player take it into the next try. InitWindow keeps the ids and
 * the callback and fills in the texts, while ShowStock switches between the buying and the using
 * look. The retry button buys the boost if none is in stock and then runs the callback; the map
 * button closes without it.
 */
namespace Dwellory;

/// <summary>Offers the boost that fits a level which was lost several times.</summary>
public sealed class UICookingBoostRecommendNoticeController : UIWindow
{
    public const string Path = "UICooking/UICookingBoostRecommendNotice";

    const string Notice = "CookingBoostRecommendNotice/";

    Action? selectAction;
    int levelId;

    public int BoostId { get; private set; }

    protected override void PrivateAwake()
    {
        CurrentUIType.UIForms_Type = UIFormType.PopUp;
        this.Bind(Notice + "Bottom/MapButton", Close);
        this.Bind(Notice + "Bottom/RetryButton", OnOkClick);
        this.Follow(ShowStock);
    }

    /// <param name="action">Called when the player takes the boost along.</param>
    public void InitWindow(int boostId, int levelId, Action? action)
    {
        (BoostId, this.levelId, selectAction) = (boostId, levelId, action);
        // Once is enough: a second time would be begging.
        UserDataMoudule.Instance.SetFailedLevelNoticed(levelId, true);
        // An unknown boost leaves texts and picture untouched, but the ids, the callback and the
        // noticed mark are already set.
        if (StoreUIModel.Instance.GetBoostConfig(boostId) is not { } boost)
            return;
        this.Part<LocalizeTextLabel>(Notice + "Top/NumberText").SetText(boost.BuyCount);
        this.Part<LocalizeTextLabel>(Notice + "Top/Name").SetTerm(boost.Name);
        this.Part<LocalizeTextLabel>(Notice + "Top/Desc").SetTerm(boost.Desc);
        this.Part<LocalizeTextLabel>(Notice + "Bottom/RetryButton/BuyGroup/Label").SetText(boost.CostDiamond);
        this.Part<Image>(Notice + "Top/PropImage").Sprite = ResourcesManager.Instance.GetSpriteVariant("UIStoreAtlas", boost.Image);
    }

    void ShowStock()
    {
        var mustBuy = StoreUIModel.Instance.BoostCount(BoostId) < 1;
        this.Part(Notice + "Top/NumberText").Active = this.Part(Notice + "Bottom/RetryButton/BuyGroup").Active = mustBuy;
        this.Part(Notice + "Bottom/RetryButton/UseGroup").Active = !mustBuy;
    }

    void OnOkClick()
    {
        var extra = new StoreUIModel.BIIAPExtra
        {
            placement = MonetizationIAPEventPlacement.PlacementBoostRecommend,
            data1 = levelId.ToString(),
        };
        // With one in stock the first test ends the condition and nothing is bought. With none, a
        // failed purchase keeps the window open and the callback unused.
        if (StoreUIModel.Instance.BoostCount(BoostId) < 1 && !StoreUIModel.Instance.BuyBoost(BoostId, extra, disEvent: true))
            return;
        // Runs while this window is still open.
        selectAction?.Invoke();
        Close();
    }
}
