/*
 * Keeps the paths of the cooking windows, effects and map folders as compile-time constants, so
 * that callers share one spelling. The compiler copies the values into the code that uses them, so
 * another assembly must be rebuilt after a change.
 */
namespace Dwellory;

/// <summary>Where the windows and effects of a cooking level lie.</summary>
public static class CookGameUIPath
{
    public const string CookingUpgradeUnlockNotice = "UICooking/CookingUpgradeUnlockNotice";
    public const string UICookingMain = "UICooking/UICookingMain";
    public const string BigMagicPuddingStore = "UICooking/UICookingBigMagicPuddingStore";
    public const string Pause = "UICooking/UICookingLevelPause";
    /// <summary>
    /// The path doesn't repeat the constant's name here, so a search for one won't find the other.
    /// </summary>
    public const string UnlockBoostNotice = "UICooking/Notice3";
    public const string Exit = "UICooking/UICookingExit";
    public const string GameTarget = "UICooking/UICookingGameTarget";
    public const string CompleteReward = "UICooking/UICookingCompleteReward";
    /// <summary>
    /// Has the same ending as CompleteReward but a folder and prefix of its own; renaming one
    /// leaves the other as it was.
    /// </summary>
    public const string CompleteRewardActivityRestaurant = "UIActivityRestaurant/UIActivityRestaurantCompleteReward";
    public const string Moreguest = "UICooking/UICookingMoreguest";
    public const string NoticeGetProps = "UICooking/UICookingNoticeGetProps";
    public const string LevelCompletedNotice = "UICooking/UICookingLevelCompletedNotice";
    public const string Failed = "UICooking/UICookingLevelFailedUI";
    public const string FailedActivityRestaurant = "UIActivityRestaurant/UIActivityRestaurantLevelFailedUI";
    /// <summary>
    /// From here to AnimatorPrewarmPoolCommon the paths begin with "UI/", which the windows above
    /// lack.
    /// </summary>
    public const string OrderFrame = "UI/UICooking/OrderFrame";
    public const string SmallFood = "UI/UIEffect/SmallFood";
    /// <summary>
    /// Written with a small f, unlike SmallFood; the case counts wherever paths are compared
    /// exactly.
    /// </summary>
    public const string Bigfood = "UI/UIEffect/Bigfood";
    public const string Combo3_effect = "UI/UIEffect/Combo3_effect";
    public const string Combo4_effect = "UI/UIEffect/Combo4_effect";
    public const string Combo5_effect = "UI/UIEffect/Combo5_effect";
    public const string CharacterHappy_effect = "UI/UIEffect/CharacterHappy_effect";
    public const string InstantCook = "UI/UIEffect/InstantCook";
    public const string FlyDish = "UI/UIEffect/FlyDish";
    public const string FlyPraise = "UI/UIEffect/FlyPraise";
    public const string AnimatorPrewarmPoolCommon = "UI/UIEffect/AnimatorPrewarmPoolCommon";
    /// <summary>
    /// Only the beginning of a path, without a closing slash: appending 12 gives "Maps/Map12".
    /// </summary>
    public const string MapFolderPrefix = "Maps/Map";
}
