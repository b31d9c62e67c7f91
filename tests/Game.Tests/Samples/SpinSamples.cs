using Dwellory.Tools;

namespace Game.Tests.Samples;

/// <summary>The wheel, and the homes to which it leads.</summary>
static class SpinSamples
{
    public static readonly WindowSample[] All =
    [
        new(UISpinController.Path, static () => OpenWheel()),
        UISpinNoticeGetEnergyBuyVideoController.Path,
        NoticeSpinSwitchToCookingController.Path,
    ];

    /// <summary>Opens the wheel of a home whose apple tree is awake, so that it has every kind of slot.</summary>
    public static UISpinController OpenWheel(int homeLevel = 10)
    {
        UserDataMoudule.Instance.HomeLevel = homeLevel;
        GameRun.PlayUntil(static () => SpinModule.Instance.PrepareCheckBuildingPointIdList is not null && !UIRoot.Instance.IsShowingCookingLoading());
        var home = new UnlockCondition { HomeLevel = (uint)homeLevel };
        home.BuildingNodes.Add(SpinModule.Instance.PrepareCheckBuildingPointIdList!.Take(3).Select(p => new NodeStatus { NodeId = (ulong)p, NodeUnlock = true }));
        APIManager.Instance.Send<CPrepareSpin, SPrepareSpin>(new() { UnlockCondition = home }, reply => { SpinModule.Instance.SetReelList(reply.ReelList); UIManager.Instance.OpenWindow<UISpinController>(); }, null);
        GameRun.PlayUntil(static () => UISpinController.Shown is not null);
        return UISpinController.Shown!;
    }
}
