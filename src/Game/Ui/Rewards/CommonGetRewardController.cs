namespace Dwellory;

/// <summary>Shows what the player has got; on OK it flies to the counters. The rewards are in the save before the window opens.</summary>
public sealed class CommonGetRewardController : UIWindow
{
    const string RowPath = "UI/UICommon/CommonRewardItem";

    // Of more rewards than fit side by side all get smaller.
    const float Room = 510;

    readonly List<CommonRewardItemController> rows = [];
    Node content = null!;
    Action? onConfirmed;

    protected override void PrivateAwake()
    {
        content = this.Part("Content");
        this.Part<Button>("Button").OnClick(this, OnBtnOK);
    }

    /// <summary>Adds rewards to the window. When it is open already, OK confirms the earlier ones too.</summary>
    public void SetData(IEnumerable<Proceeds> proceedsList, Action? callback)
    {
        onConfirmed += callback;
        foreach (var proceeds in proceedsList)
        {
            if (GameMain.App.ObjectPoolMgr.SpawnSceneObject(RowPath) is not { } node)
                continue;
            CommonUtils.AddChild(content, node, resetState: true);
            var row = node.GetOrAdd<CommonRewardItemController>();
            row.SetData(proceeds);
            rows.Add(row);
        }
        content.LayoutNow();
        content.SetScale(Math.Min(1, Room / Math.Max(1, content.WithRect().Width)));
    }

    public void OnBtnOK()
    {
        foreach (var row in rows)
            row.PlayFlyEffect();
        var callbacks = onConfirmed;
        onConfirmed = null;
        // First: a callback may open the window again for the next rewards.
        CloseWindowWithinUIMgr(false);
        callbacks?.Invoke();
    }

    // The rewards stay in the window while it fades, or while another one hides it.
    protected override void OnOpenWindow(object[] objs) => Clear();
    protected override void OnRecycle() => Clear();

    void Clear()
    {
        onConfirmed = null;
        foreach (var row in rows)
            row.Recycle();
        rows.Clear();
    }
}
