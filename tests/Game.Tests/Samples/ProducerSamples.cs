/*
 * Opens the windows of two buildings that produce things. The buy window and the warning both come
 * from CheckCollect, and what is done just before that call decides which of them appears.
 */
namespace Game.Tests.Samples;

/// <summary>The windows of the friend tree and the candy maker.</summary>
static class ProducerSamples
{
    public static readonly WindowSample[] All =
    [
        UIFriendTreeController.Path,
        new(UIFriendTreeLevelUpController.Path, static () =>
            UIFriendTreeLevelUpController.Announce(FriendTreeModule.Instance.GetBuildingLevelConfig(2))),
        new(UICandyMakerController.Path, static () => UIManager.Instance.OpenWindow<UICandyMakerController>()!.BindBuilding(null)),
        new(UICandyMakerBuyController.Path, static () =>
        {
            CandyMakerModule.Instance.Collect(-1);
            CandyMakerModule.Instance.CheckCollect();
        }),
        new(UICandyMakerGetWarningController.Path, static () =>
        {
            // Sets the amount to 8 whatever the player had, and tells the displays of it, before
            // CheckCollect looks.
            UserDataMoudule.Instance.SetResourceAmount(ConstDefine.RESOURCE_CANDY_ID, 8, dispathEvent: true);
            CandyMakerModule.Instance.CheckCollect();
        }),
    ];
}
