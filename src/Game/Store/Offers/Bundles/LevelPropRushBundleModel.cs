/*
 * Sells the bundle row that belongs to the active props rush, through a window and an entry
 * button. The model matches BindActivityID to the active activity's Id, and IsCurrent accepts just
 * that row. Both ways in end in SendBI: OpenWindowWithCheck reports an automatic opening, a click
 * on the entry a manual one.
 */
namespace Dwellory;

/// <summary>One basket a day, with the boosts that the props rush asks for on that day.</summary>
public sealed class LevelPropRushBundleModel() : ActivityBundleModel<LevelPropRushBundleModel, LevelPropRushBundleConfig>(new(
    UILevelPropRushController.Path, BundleCap.OnceADay, PopUpPause: JobType.LevelPropRushBundlePopCD))
{
    protected override OfferConfigManager<LevelPropRushBundleConfig> Table => LiveConfig.LevelPropRushBundle;

    /// <summary>
    /// The starter pack goes first. Asking with isAuto false ignores its limit of one popup a day,
    /// so this bundle still waits after the pack has popped up today.
    /// </summary>
    protected override bool GivesWay => StarterPackModel.Instance.CheckIfCanOpen(isAuto: false);

    public LevelPropRushBundleConfig? GetActiveConfig() => PropsRushActivityModel.Instance.GetActiveConfig() is { } day
        ? Table.All.FirstOrDefault(row => row.BindActivityID == day.Id)
        : null;

    public bool OpenWindowWithCheck()
    {
        // No window means no report and a false result.
        var window = PopUp() as UILevelPropRushController;
        window?.SendBI(isAuto: true);
        return window is not null;
    }

    protected override bool IsCurrent(LevelPropRushBundleConfig row) => row == GetActiveConfig();
}

public sealed class UILevelPropRushController : BundleWindow<LevelPropRushBundleModel>
{
    public const string Path = "UILevelPropRush/UILevelPropRush";

    public void SendBI(bool isAuto) => ReportOpening(OpsEventType.PropRushPack, isAuto);

    protected override void Buy(Offer offer)
    {
        base.Buy(offer);
        Close();
    }
}

public sealed class UILevelPropRushEntry : BundleEntry<LevelPropRushBundleModel>
{
    public const string Template = "UI/UILevelPropRush/UILevelPropRushButton";

    protected override void OnClicked() => UIManager.Instance.OpenWindow<UILevelPropRushController>()?.SendBI(isAuto: false);
}
