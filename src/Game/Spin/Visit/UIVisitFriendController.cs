/*
 * Draws the visit at hand over the visited home and keeps no state of its own: host, dig count and
 * latest result are read from the module. VisitFriendManager opens it and, once a dig has
 * uncovered its find, calls RefreshShovelStatus and then, for a chest, awaits ShowChest. Both need
 * a dig taken first, because CurrDigResult is null until then.
 */
namespace Dwellory;

/// <summary>What lies over the visited home: who lives there, the three shovels and the chests.</summary>
public sealed class UIVisitFriendController : UIWindow
{
    public const string Path = "UIVisit/UIVisitFriend";

    static VisitFriendMoudule Module => VisitFriendMoudule.Instance;

    UIVisitOpenChestController Chest => this.Part<UIVisitOpenChestController>("UIVisitGetBox");

    protected override void PrivateAwake()
    {
        CurrentUIType.IsLockMapMove = false;
        GuestWorld.FitTablet(this, "TopGroup/TargetPlayerInformationGroup", "FrequencyGroup");
    }

    protected override void OnOpenWindow(object[] objs)
    {
        var host = this.Part<UITargetPlayerInfomationController>("TopGroup/TargetPlayerInformationGroup");
        if (Module.IsGuided)
            host.SetTutoralNpcData(Module.m_PlayerInfo);
        else
            host.SetData(Module.m_PlayerInfo);
        for (var dig = 1; dig <= VisitFriendMoudule.MAX_DIG_AMOUNT; dig++)
            Shovel(dig).SetStatus(ShovelStatus.Waiting);
        Chest.Node.Active = false;
    }

    public void SetAreaDownloadTips(bool downloaded) => this.Part("AreaNotDownloadTips").Active = !downloaded;

    /// <summary>Says what to do, until the first dig.</summary>
    public void ShowHint(bool show) => this.Part("Hint").Active = show && Module.DigCount == 0;

    /// <summary>
    /// DigOnce has already raised DigCount, so it names the shovel just used: after the first dig
    /// it is 1 and FrequencyState_1 changes. Call it before the next dig is taken, or the wrong
    /// shovel is marked.
    /// </summary>
    public void RefreshShovelStatus() =>
        Shovel(Module.DigCount).SetStatus(
            Module.CurrDigResult!.m_RewardType == DigRewardType.None ? ShovelStatus.Empty : ShovelStatus.Found);

    /// <summary>Shows the chest of the latest dig; it ends when the chest was opened and has gone.</summary>
    public Task ShowChest(bool isPerfect) => Chest.ShowChest(Module.CurrDigResult!.m_ChestRewardList, isPerfect);

    UIVisitFriendShovel Shovel(int dig) => this.Part<UIVisitFriendShovel>($"FrequencyGroup/FrequencyState_{dig}");
}

public enum ShovelStatus { Waiting, Found, Empty }

public sealed class UIVisitFriendShovel : Component
{
    /// <summary>
    /// Sets all three pictures, so exactly one shows whatever the shovel showed before.
    /// </summary>
    public void SetStatus(ShovelStatus status)
    {
        this.Part("ShovelImage").Active = status == ShovelStatus.Waiting;
        this.Part("GetRewardImage").Active = status == ShovelStatus.Found;
        this.Part("UnGetRewardImage").Active = status == ShovelStatus.Empty;
    }
}
