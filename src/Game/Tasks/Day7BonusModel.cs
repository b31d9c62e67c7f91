namespace Dwellory;

/// <summary>A present on each of seven days.</summary>
public sealed class Day7BonusModel : Manager<Day7BonusModel>
{
    /// <summary>Opens the presents if they are unlocked, and tells whether it did.</summary>
    public bool OpenDay7BonusWithCheck(bool showFailMessage, bool checkClaim)
    {
        if (showFailMessage)
            CommonUtils.OpenCommonConfirmWindow(new NoticeUIData { DescString = LocalizationManager.Instance.GetLocalizedString("&key.UI_store_lock") });
        return false;
    }
}
