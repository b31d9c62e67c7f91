/*
 * Fills one card of the shelf and keeps track of whether it is chosen. A card from the pool is
 * readied by Init, filled by SetData, and then chosen or reset by taps or by the main screen.
 * Choosing one sends a ChooseBuildingEvent, on which the cards with another building reset
 * themselves, so the cards need no knowledge of each other. The video discount is taken once in
 * SetData, and the purchase later uses that same amount.
 */
using static Dwellory.Tables.ConstDefine;

namespace Dwellory;

/// <summary>A building's card on the shelf. Choosing it shows the building on its point and the bubble with its price.</summary>
public sealed class UIWorldMainBuildInformationItemController : Component
{
    public const string Template = "UI/UIWorld/UIWorldMainBuildInformationItem";

    /// <summary>
    /// Null until the first SetData; Init does not clear it.
    /// </summary>
    public DecorationBuildingPoint? BuildingPoint { get; private set; }
    public DecorationBuilding? Building { get; private set; }
    public bool IsSelected { get; private set; }

    /// <summary>The missing coins that a video covers, as they were when the card was filled.</summary>
    public int AdEqualCoins { get; private set; }

    public bool UseAdInsteadCoin => AdEqualCoins > 0;

    Animator Motion => this.Part<Animator>("");

    protected override void OnCreated()
    {
        this.Badge("RedPoint", () => Building is { IsUnlock: false } && Building.CanBuildingWithBuildingResource(null));
        this.Listen<ChooseBuildingEvent>(chosen =>
        {
            // The chosen card hears its own event too and stays as it is, because the ids match.
            if (chosen.m_BuildingId != Building?.Id)
                Reset();
        });
    }

    /// <summary>Forgets what the card showed before it lay in its pool.</summary>
    public void Init()
    {
        (IsSelected, AdEqualCoins) = (false, 0);
        Motion.Release();
    }

    /// <summary>
    /// Does not touch IsSelected. Reset the card first, or a card that is still chosen will ignore
    /// the next SetSelected(true) and open no bubble for its new building.
    /// </summary>
    public void SetData(DecorationBuildingPoint buildingPoint, DecorationBuilding building)
    {
        (BuildingPoint, Building, AdEqualCoins) = (buildingPoint, building, BuildingChoice.VideoDiscount(building));
        Motion.Release();
        Node.GetInTree<UIWorldMainDialogInformationController>()?.Remove();
        this.Part<Image>("LevelBackground").Sprite = Icons.BoardOf(building.Config);
        this.Part<Image>("PropImage").Sprite = Icons.OfBuilding(building.Config.BuildingIcon);
        var corner = this.Part<Image>("CoinTypeGroup/TypeImage");
        corner.Sprite = CornerOf(building.Config);
        corner.Node.Active = corner.Sprite is not null;
        this.Part("IconVideoGroup/TypeImage").Active = UseAdInsteadCoin;
        // An unlocked building that is still new shows the mark for new ones instead of the one
        // for owned ones.
        this.Part("NewStateGroup").Active = building.IsNewBuilding;
        this.Part("Owned").Active = building.IsUnlock && !building.IsNewBuilding;
    }

    public void OnClicked() => SetSelected(true);

    public void Reset() => SetSelected(false);

    public void SetSelected(bool isSelected)
    {
        // A second tap on the chosen card sends no second event, and a card that was never filled
        // cannot be chosen.
        if (isSelected == IsSelected || Building is null)
            return;
        IsSelected = isSelected;
        Motion.Trigger(isSelected ? "Selected" : "Normal");
        // A reset ends here without an event, so the resets that a choice sets off do not set off
        // more.
        if (!isSelected)
            return;
        EventDispatcher.Instance.DispatchEvent(new ChooseBuildingEvent(BuildingPoint!.Id, Building.Id));
        UIWorldMainDialogInformationController.Open(Node, Building);
    }

    /// <summary>The mark of what a building is paid with; coins have none.</summary>
    static Sprite? CornerOf(DecorationBuildingConfig row) => row switch
    {
        { OpenType: not 1 } or { OpenResource: RESOURCE_BUILDING_COIN_ID } => null,
        { OpenResource: RESOURCE_FRIEND_COIN_ID } => Mark("Friend_1"),
        { OpenActivityType: >= 1 } => Mark($"Activity_{row.OpenActivityType}"),
        _ => Icons.CornerOf(row.OpenResource),
    };

    /// <summary>
    /// Activity type 3 asks for CommonWorld_BuildTypeIcon_Activity_3. Where no sprite is found,
    /// SetData hides the corner.
    /// </summary>
    static Sprite? Mark(string name) => ResourcesManager.Instance.GetSpriteVariant("CommonIconsAtlas", "CommonWorld_BuildTypeIcon_" + name);
}
