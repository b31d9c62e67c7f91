/*
 * Maps pairs of a moment and a number to analytics events, as a flat table with a single lookup.
 * At filters the rows of Events and yields their events; sending them is left to the caller. For
 * guide steps, WorldGuideManager asks at GuideStarted and GuideEnded and sends with SendBIOnce,
 * while WorldGuideStepExecutor asks at GuideShown and GuideTapped and sends with SendGuideBI. A
 * pair without a row yields nothing, so callers need not know which steps are tracked.
 */
using static TorvikSDK.Network.API.Protocol.BiEventQZR.Types.GameEventType;

namespace Dwellory;

/// <summary>Which analytics event belongs to which moment of a story, a building point, a guide step or a lesson step.</summary>
static class FirstSteps
{
    /// <summary>
    /// The first half of the key: the same number can give another event at another moment. Point
    /// 3100220 gives GameEventFteSignBoardPop at SignTapped but GameEventFteSignBoardConfirm at
    /// BuildConfirmed. It also keeps the number series apart, so a lesson's number cannot be
    /// mistaken for that of a guide step.
    /// </summary>
    public enum Moment
    {
        /// <summary>
        /// A guide step that runs through asks for GuideStarted, GuideShown, GuideTapped and
        /// GuideEnded in that order. A step that gives up before it is finished reaches neither of
        /// the last two. If the tap's own action ends the chain, GuideTapped is still reported but
        /// GuideEnded is not. GuideTapped also comes for a step that merely opens a window and
        /// finishes without a tap.
        /// </summary>
        StoryBegan, SignTapped, BuildConfirmed, GuideStarted, GuideEnded, GuideShown, GuideTapped, LessonBegan, LessonEnded,
    }

    /// <summary>
    /// The result is lazy: the table is scanned anew whenever it is enumerated, and events come in
    /// table order. GuideTapped with 1015201 gives GameEventFteTreeTap and then
    /// GameEventFteTreeClaim, while a number without a row gives an empty sequence, not null.
    /// </summary>
    public static IEnumerable<GameEventType> At(Moment moment, int id) =>
        Events.Where(row => row.Moment == moment && row.Id == id).Select(static row => row.Event);

    /// <summary>
    /// A pair of moment and number need not be unique: each matching row yields its event, so a row
    /// entered twice comes out twice. The grouping is for reading and the lookup does not rely on
    /// it; just rows that share a pair depend on their relative order. At the four guide moments
    /// the number is the step's Id from the guide table.
    /// </summary>
    static readonly (Moment Moment, int Id, GameEventType Event)[] Events =
    [
        (Moment.StoryBegan, 10000101, GameEventFteGateStart),
        (Moment.StoryBegan, 10000201, GameEventFtePathStart),
        (Moment.StoryBegan, 10000301, GameEventFteFlowerStart),
        (Moment.StoryBegan, 10000501, GameEventFteSignBoardStart),
        (Moment.StoryBegan, 10000601, GameEventFteStairStart),
        (Moment.StoryBegan, 10010101, GameEventFteMailboxStart),
        (Moment.StoryBegan, 10010301, GameEventFteWheelStart),
        (Moment.StoryBegan, 10100401, GameEventFteRestaurant1Enough),
        (Moment.StoryBegan, 10100501, GameEventFteTaskStart),
        (Moment.StoryBegan, 10100601, GameEventFteCompleteFloor2),
        (Moment.StoryBegan, 10100701, GameEventFteCompleteTable),
        (Moment.StoryBegan, 10110301, GameEventFteRestaurant1Start),
        (Moment.StoryBegan, 10111201, GameEventFteTreeStart),

        (Moment.SignTapped, 3100220, GameEventFteSignBoardPop),
        (Moment.SignTapped, 3100310, GameEventFteGatePop),
        (Moment.SignTapped, 3100330, GameEventFteStairBuildIconTap),
        (Moment.SignTapped, 3101620, GameEventFteRestaurant1BuildPop),

        (Moment.BuildConfirmed, 3100220, GameEventFteSignBoardConfirm),
        (Moment.BuildConfirmed, 3100310, GameEventFteGateSelect),
        (Moment.BuildConfirmed, 3100320, GameEventFtePathBuildIconTap),
        (Moment.BuildConfirmed, 3100330, GameEventFteStairSelect),
        (Moment.BuildConfirmed, 3100340, GameEventFteFlowerEnd),
        (Moment.BuildConfirmed, 3101620, GameEventFteRestaurant1BuildSelect),
        (Moment.BuildConfirmed, 3101670, GameEventFteTreeBuildingComplete),

        (Moment.GuideStarted, 1005001, GameEventFteMailboxTaskIcon),
        (Moment.GuideStarted, 1005002, GameEventFteMailboxTaskIconTap),
        (Moment.GuideStarted, 1005003, GameEventFteMailboxGoShow),
        (Moment.GuideStarted, 1005301, GameEventFteFloorTaskIcon),
        (Moment.GuideStarted, 1005302, GameEventFteFloorTaskIconTap),
        (Moment.GuideStarted, 1005303, GameEventFteFloorGoShow),
        (Moment.GuideStarted, 1005401, GameEventFteFountainTaskIcon),

        (Moment.GuideEnded, 1005003, GameEventFteMailboxGo),
        (Moment.GuideEnded, 1005303, GameEventFteFloorGo),
        (Moment.GuideEnded, 1005401, GameEventFteFountainTaskIconTap),

        (Moment.GuideShown, 1000101, GameEventFteGateBuildIcon),
        (Moment.GuideShown, 1000102, GameEventFteGateTap),
        (Moment.GuideShown, 1000201, GameEventFtePathBuildIcon),
        (Moment.GuideShown, 1010301, GameEventFteCookingStart),
        (Moment.GuideShown, 1010801, GameEventFtePopUpgradeEntry),
        (Moment.GuideShown, 1011001, GameEventFteUpgrade2Pop),
        (Moment.GuideShown, 1011101, GameEventFtePopCandyTutorial),
        (Moment.GuideShown, 1011202, GameEventPopUltraCookerTutorial),
        (Moment.GuideShown, 1011302, GameEventPopDoublePriceTutorial),
        (Moment.GuideShown, 1011402, GameEventPopInstantCookTutorial),
        (Moment.GuideShown, 1011501, GameEventFteTreeUpgrade),
        (Moment.GuideShown, 1011601, GameEventFteCandyUpgrade),
        (Moment.GuideShown, 1011801, GameEventFteSpin2XText),
        (Moment.GuideShown, 1011901, GameEventFteSpin3XText),
        (Moment.GuideShown, 1012001, GameEventPopAutoServeTutorial),

        (Moment.GuideTapped, 1000101, GameEventFteGateBuildIconTap),
        (Moment.GuideTapped, 1005201, GameEventFteWheelPop),
        (Moment.GuideTapped, 1010101, GameEventFteFailBuildPopWheel),
        (Moment.GuideTapped, 1010501, GameEventFteTaskTap),
        (Moment.GuideTapped, 1010702, GameEventFteLevel11TapPlay),
        (Moment.GuideTapped, 1010802, GameEventFteTapUpgradeButton),
        (Moment.GuideTapped, 1011002, GameEventFteUpgrade2ButtonTap),
        (Moment.GuideTapped, 1011102, GameEventFteTapCandyMaker),
        (Moment.GuideTapped, 1011501, GameEventFteTreeUpgradeTap),
        (Moment.GuideTapped, 1011601, GameEventFteCandyUpgradeTap),
        (Moment.GuideTapped, 1015201, GameEventFteTreeTap),
        (Moment.GuideTapped, 1015201, GameEventFteTreeClaim),

        (Moment.LessonBegan, 201, GameEventTimeModeTutorial61),
        (Moment.LessonBegan, 301, GameEventFteFailThrowFood),
        (Moment.LessonBegan, 401, GameEventFteFailBurnFood),
        (Moment.LessonBegan, 501, GameEventFteFailCustomerLeave),
        (Moment.LessonBegan, 601, GameEventLikeGoalTutorial71),
        (Moment.LessonBegan, 701, GameEventFteComboEnd81),
        (Moment.LessonBegan, 710, GameEventFteComboHighlightDish181),
        (Moment.LessonBegan, 712, GameEventFteComboHighlightDish281),
        (Moment.LessonBegan, 714, GameEventFteComboHighlightDish381),
        (Moment.LessonBegan, 901, GameEventFtePopDoubleClickFood),
        (Moment.LessonBegan, 1001, GameEventFtePopBurnFood),
        (Moment.LessonBegan, 1101, GameEventFtePopUseCandyTutorial),
        (Moment.LessonBegan, 1201, GameEventFtePopCakeTutorial),

        (Moment.LessonEnded, 103, GameEventFteTapPancake),
        (Moment.LessonEnded, 105, GameEventFteServePancake),
        (Moment.LessonEnded, 106, GameEventFteTapChocolate),
        (Moment.LessonEnded, 107, GameEventFteServeChocolatePancake),
        (Moment.LessonEnded, 111, GameEventFteServeDrink),
        (Moment.LessonEnded, 711, GameEventFteComboTapDish181),
        (Moment.LessonEnded, 713, GameEventFteComboTapDish281),
        (Moment.LessonEnded, 714, GameEventFteComboTapDish381),
        (Moment.LessonEnded, 903, GameEventFteThrowFood),
        (Moment.LessonEnded, 1003, GameEventFteThrowBurnedFood),
        (Moment.LessonEnded, 1105, GameEventFteTapUseCandy),
        (Moment.LessonEnded, 1207, GameEventFteTapUseCake),
    ];
}
