/*
 * Leads the player into the activity restaurant by a button and by a notice window, both of which
 * end in the model's OpenStartUI. The button goes there directly; the notice closes itself first,
 * through Cook. Whoever opens the notice from the start window sets IsFromStartUI, so that closing
 * it returns there.
 */
namespace Dwellory;

/// <summary>The way into the activity restaurant, beside the main screen's wheel.</summary>
public sealed class UIActivityRestaurantButtonController : EntryButton
{
    static ActivityRestaurantModel Model => ActivityRestaurantModel.Instance;

    protected override bool IsDue => Model.IsActivityOpened();

    protected override string Caption => Model.TimeLeftText;

    protected override void OnStarted()
    {
        base.OnStarted();
        this.Part<Image>("Root/NormalState/IconImage").Sprite = ResourcesManager.Instance
            .GetSpriteVariant("ActivityRestaurantAtlas", $"ActivityRestaurant_Cooking_Icon_Level_{Model.GetMapId()}");
        Model.SendBI(OpsEventAction.ShowIcon, "lobby");
    }

    protected override void OnClicked() => Model.OpenStartUI();
}

/// <summary>Tells what the activity restaurant is about.</summary>
public sealed class UIActivityRestaurantNoticeController : LevelActivityWindow
{
    public const string Path = "UIActivityRestaurant/UIActivityRestaurantNotice";

    /// <summary>Closing leads back to the start window.</summary>
    public bool IsFromStartUI { get; set; }

    protected override IActivity Activity => Model;

    static ActivityRestaurantModel Model => ActivityRestaurantModel.Instance;

    protected override void PrivateAwake()
    {
        base.PrivateAwake();
        this.Part<Image>(Scene + "BG").Sprite =
            ResourcesManager.Instance.GetSpriteVariant("ActivityRestaurantAtlas", $"ActivityRestaurant_Texture_{Model.GetMapId()}");
        // Replaces the text when a won level pays no currency: the row names none, or the party's
        // section is past the last one that counts.
        if (!Model.ShouldRewardCurrency())
            Write(Main + "Words/Text", Text("&key.UI_summerkitchen_no_shells"));
        this.Bind(PlayButton, Cook);
    }

    protected override void OnBtnClose()
    {
        // If the restaurant has shut while the notice stood, there is no start window to return
        // to, and it only closes.
        if (IsFromStartUI && Model.IsActivityOpened())
            Cook();
        else
            Close();
    }

    void Cook()
    {
        Close();
        Model.OpenStartUI();
    }
}
