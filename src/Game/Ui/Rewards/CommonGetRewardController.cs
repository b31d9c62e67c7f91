using System.Numerics;

namespace Dwellory;

/// <summary>Shows what the player has got; on OK it flies to the counters. The rewards are in the save before the window opens.</summary>
public class CommonGetRewardController : UIWindow
{
    public const string Path = "UICommon/CommonGetReward";

    const string RowPath = "UI/UICommon/CommonRewardItem";

    // More rewards than have room get smaller, and many stand in two rows.
    const int MostInOneRow = 5;
    static readonly Vector2 room = new(510, 216);

    readonly List<CommonRewardItemController> rows = [];
    Grid content = null!;
    Action? arrived;

    /// <param name="closed">Runs once, however the window closes.</param>
    /// <param name="isGranted">The player has them already. Otherwise the callback grants them.</param>
    /// <param name="title">The key of what they are for, when that isn't plain.</param>
    public static void Open(IReadOnlyList<Proceeds> rewards, Action? closed = null, bool isGranted = true, string? title = null)
    {
        var window = UIManager.Instance.OpenWindow<CommonGetRewardController>();
        window?.Part<LocalizeTextLabel>("Title/Text").SetTerm(title ?? "&key.UI_reward_title");
        window?.SetData(rewards, closed, isGranted);
    }

    protected override void PrivateAwake()
    {
        content = this.Part<Grid>("Content");
        this.Bind("Button", OnBtnOK);
    }

    /// <summary>Adds rewards to the window. When it is open already, it hands over the earlier ones too.</summary>
    /// <param name="callback">Runs once, however the window closes.</param>
    /// <param name="isGranted">The player has them already. Otherwise the callback grants them.</param>
    public void SetData(IEnumerable<Proceeds> proceedsList, Action? callback, bool isGranted = true)
    {
        WhenClosed(callback);
        if (isGranted)
            arrived += EffectManager.Instance.Expect(proceedsList);
        rows.AddRange(RewardView.Spawn<CommonRewardItemController>(RowPath, content.Node, proceedsList));
        content.Columns = rows.Count > MostInOneRow ? (rows.Count + 1) / 2 : rows.Count;
        content.Node.LayoutNow();
        var fit = room / Vector2.Max(content.Node.WithRect().Size, room);
        content.Node.SetScale(Math.Min(fit.X, fit.Y));
    }

    public void OnBtnOK()
    {
        foreach (var row in rows)
            row.FlyReward();
        CloseWindowWithinUIMgr(false);
    }

    protected override void OnCloseWindow(bool destroy)
    {
        arrived?.Invoke();
        arrived = null;
    }

    // The rewards stay in the window while it fades, or while another one hides it.
    protected override void OnOpenWindow(object[] objs) => RewardView.Recycle(rows);
    protected override void OnRecycle() => RewardView.Recycle(rows);
}
