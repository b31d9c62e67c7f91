namespace Dwellory;

/// <summary>How a boost's slot shows that it is chosen, before a level and while one waits.</summary>
static class BoostSlot
{
    const string Waiting = "Common_Button_Sphere_Normal_1", Chosen = "Common_Button_Sphere_Selected_1";

    /// <summary>The tick takes the place of the number.</summary>
    public static void ShowChoice(Node slot, bool isChosen)
    {
        slot.Part("checked").Active = isChosen;
        slot.Part("Number").Active = !isChosen;
        ShowPlate(slot, isChosen);
    }

    /// <summary>How many the player has; a plus for none.</summary>
    public static void ShowCount(Node slot, int count)
    {
        slot.Part<LocalizeTextLabel>("Number/Test").SetText(count > 0 ? count.ToString() : "+");
        slot.Part("Number/Buy").Active = count < 1;
    }

    /// <param name="boost">The boost that is locked; none for one that isn't.</param>
    public static void ShowLock(Node slot, BoostConfig? boost)
    {
        slot.Part("BoostLock").Active = boost is not null;
        slot.Part("Boost").Active = boost is null;
        if (boost is not null)
            slot.Part<LocalizeTextLabel>("BoostLock/Level").SetText(LevelIds.NameOf(boost.UnlockLevel));
    }

    public static void ShowPlate(Node slot, bool isChosen) =>
        slot.Part<Image>("plate").Sprite = ResourcesManager.Instance.GetSpriteVariant("CommonGameAtlas", isChosen ? Chosen : Waiting);

    /// <summary>Says in which level a locked boost opens.</summary>
    public static void TellUnlockLevel(int unlockLevel, string levelName) =>
        UIManager.Instance.OpenWindow<CookingUpgradeUnlockNoticeController>()?
            .InitWindow(LevelIds.NameOf(unlockLevel), levelName);
}
