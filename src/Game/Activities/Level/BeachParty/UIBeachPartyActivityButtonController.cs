/*
 * Puts the progress towards the next building on a main screen button and opens the activity's
 * window on a tap; Refresh stores the progress record that Caption and HasNews then read.
 */
namespace Dwellory;

/// <summary>The beach party on the main screen: how far the next building is.</summary>
public sealed class UIBeachPartyActivityButtonController : EntryButton
{
    public const string Template = "UI/UIBeachPartyActivity/UIBeachPartyActivityButton";

    BeachPartyBuildingProgressData? next;

    static BeachPartyActivityModel Model => BeachPartyActivityModel.Instance;

    protected override bool IsDue => Model.IsActivityOpened();
    protected override string Caption => next is null ? "" : $"{next.m_SelfValue}/{next.m_EndValue}";
    protected override bool HasNews => next?.Progress >= 1;

    public override void Refresh()
    {
        // Fetched before base.Refresh, because Caption and HasNews read it. Without a next
        // building the bar is full, the caption is empty and HasNews is false, as null >= 1 is
        // false.
        next = Model.GetCurrenBuildingProgressData();
        this.Part<Slider>("Root/ProgressBar").Value = next?.Progress ?? 1;
        this.Part("Root/FinishedState").Active = Model.IsGotAllBuilding();
        base.Refresh();
    }

    protected override void OnStarted()
    {
        base.OnStarted();
        this.Part<Image>("Root/NormalState/IconImage").Sprite =
            ResourcesManager.Instance.GetSpriteVariant("UIBeachPartyActivityAtlas", $"BeachPartyActivity_Button_{Model.SectionId}");
        Model.SendBI(OpsEventAction.ShowIcon, "lobby");
    }

    protected override void OnClicked()
    {
        // The activity can end while the button is still on screen, so a tap asks again.
        if (IsDue)
            Model.OpenMainUI(isAuto: false);
    }
}
