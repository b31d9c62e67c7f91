namespace Dwellory;

/// <summary>A won level of the activity restaurant. Its currency falls into a bucket.</summary>
public sealed class UIActivityRestaurantCompleteRewardController : UICookingCompleteRewardController
{
    public new const string Path = CookGameUIPath.CompleteRewardActivityRestaurant;

    protected override async Task CheckStart()
    {
        await Wait.Seconds(1);
        if (ActivityRestaurantModel.Instance.ShouldRewardCurrency())
            UIManager.Instance.OpenWindow<UIActivityRestaurantRewardAniController>();
        UIPropRushFloatingObjectController.AddTo(ActivityGroupTransform,
            LevelRushActivityModel.MainUIEntryMode.GameOverUI, LevelCollection.LevelId);
        CheckLevelRush();
    }
}

/// <summary>The currency of a won level falls into a bucket.</summary>
public sealed class UIActivityRestaurantRewardAniController : LevelDropWindow
{
    public const string Path = "UIActivityRestaurant/UIActivityRestaurantRewardAni";

    protected override void PrivateAwake()
    {
        base.PrivateAwake();
        this.Part<LocalizeTextLabel>("Root/Target/NumText").SetText($"+{ActivityRestaurantModel.Instance.GetRewardCurrencyNum()}");
    }
}

/// <summary>A lost level of the activity restaurant. It leaves the win streak alone.</summary>
public sealed class UIActivityRestaurantLevelFailedUIController : UICookingLevelFailedUIController
{
    public new const string Path = CookGameUIPath.FailedActivityRestaurant;

    protected override void ExecuteFailLogic() { }

    protected override void OpenStartUI() => ActivityRestaurantModel.Instance.OpenStartUI();
}
