/*
 * Binds the tap and registers the refresh on creation; each refresh then copies the model's
 * figures into bar, text and gift. No progress is kept here. A variant overrides the virtual
 * members and reuses the rest.
 */
namespace Dwellory;

/// <summary>The level pass among the main screen's event buttons: the next gift and how far it is.</summary>
public class UILevelPassGuideEntry : Component
{
    public const string Template = "UI/UILevelPassGuide/UILevelPassGuideButton";

    /// <summary>
    /// The progress text is looked up below this path too, so an override moves both.
    /// </summary>
    protected virtual string BarPath => "Root/ProgressBar";

    protected override void OnCreated()
    {
        this.Bind("Root", OnClicked);
        this.Follow(OnRefresh);
    }

    public virtual void OnRefresh()
    {
        // If the pass opens at level 10, the first milestone is 15 and level 13 is next, this
        // gives 2/5 and 0.4.
        this.Part<Slider>(BarPath).Value = LevelPassGuideModel.Instance.CalculateSingleProgress(out var won, out var needed, out var next);
        this.Part<LocalizeTextLabel>(BarPath + "/ProgressText").SetText($"{won}/{needed}");
        ShowGift(Node, next);
    }

    /// <summary>Of a template's gifts only one shows.</summary>
    public static void ShowGift(Node root, int index)
    {
        // Counts from 0, like the milestones; an index beyond the gifts hides them all.
        foreach (var (i, gift) in root.Numbered("Root/GiftsGroup/GiftCell").Index())
            gift.Active = i == index;
    }

    public virtual void OnClicked() => OpenPass();

    [NotUsed] public void Show() => Node.Active = true;
    [NotUsed] public void Hide() => Node.Active = false;

    protected static UILevelPassGuideMainUIController? OpenPass()
    {
        var window = UIManager.Instance.OpenWindow<UILevelPassGuideMainUIController>();
        window?.SendBI(isAuto: false);
        return window;
    }
}
