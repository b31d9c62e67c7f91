namespace Dwellory;

/// <summary>What the upgrade windows of friend tree and candy maker share: the level, what the next one brings, and its price.</summary>
/// <param name="root">The name of the template's panel.</param>
/// <param name="group">The name of the group with the building's picture.</param>
/// <param name="picture">The path of the picture in that group.</param>
public abstract class ProducerUpgradeWindow(string root, string group, string picture) : UIWindow
{
    Node board = null!;

    protected Button UpgradeButton { get; private set; } = null!;

    /// <summary>Says at the top level that there is no more.</summary>
    protected LocalizeTextLabel Description => board.Part<LocalizeTextLabel>("InformationGroup/DesctiptionText");

    public abstract void OnBtnUpgrade();

    public virtual void OnBtnClose() => Close();

    protected override void PrivateAwake()
    {
        CurrentUIType.UIForms_Type = UIFormType.PopUp;
        board = this.Part(root + "/BgImageLayout");
        UpgradeButton = this.Bind(board.Part<Button>("UpgradeGroup/UpgradeButton"), OnBtnUpgrade);
        this.Bind(board.Part<Button>("TopGroup/CloseGroup/CloseButton"), OnBtnClose);
        this.Follow(UpdateContent);
    }

    public abstract void UpdateContent();

    /// <param name="price">Of the next level; null at the top.</param>
    protected void ShowLevel(int level, DecorationBuilding? building, int? price)
    {
        board.Part<LocalizeTextLabel>(group + "/LevelGroup/LevelText").SetText(level);
        if (building is not null)
            board.Part<Image>($"{group}/{picture}").Sprite =
                ResourcesManager.Instance.GetSpriteVariant("UICandyMakerAtlas", building.Config.IconPath);
        UpgradeButton.Node.Active = price is not null;
        // The candy maker's words about upgrades.
        board.Find("InformationGroup/Hint")?.Active = price is not null;
        UpgradeButton.Part<LocalizeTextLabel>("NumberText").SetText($"{price}");
    }

    /// <param name="figure">"Quantity" or "Capacity".</param>
    protected void ShowStep(string figure, int now, int? next)
    {
        var row = board.Part($"InformationGroup/{figure}InformationGroup");
        row.Part<LocalizeTextLabel>($"Current{figure}Group/{figure}Text").SetText(now);
        row.Part<LocalizeTextLabel>($"Next{figure}Group/{figure}Text").SetText(next?.ToString() ?? "-");
    }

    protected void ShowStock(int count, int limit) =>
        board.Part<LocalizeTextLabel>(group + "/LevelGroup/LevelCandyGroup/BgImage/NumberText").SetText($"{count}/{limit}");
}
