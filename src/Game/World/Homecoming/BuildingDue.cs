namespace Dwellory;

/// <summary>A building that was earned or paid for. Nothing is said of one that the player has taken meanwhile.</summary>
/// <param name="Text">The key of the notice that tells of it.</param>
public sealed record BuildingDue(int Building, string Text) : Due
{
    bool IsTaken => !GameMain.App.DecorationMgr.IsBuildingLock(Building);

    public override async Task Tell()
    {
        if (!IsTaken)
            await Questions.Ask(new NoticeUIData { DescString = LocalizationManager.Instance.GetLocalizedString(Text), HasCloseButton = false });
    }

    public override void Settle()
    {
        if (!IsTaken)
            GameMain.App.DecorationMgr.RewardBuilding(Building, autoBuild: true);
    }
}
