namespace Dwellory;

/// <summary>Leads into the target's home, sends the steal, and leads back to the wheel.</summary>
public sealed class StealManager
{
    static StealModule Module => StealModule.Instance;
    static DecorationManager Map => GuestWorld.Map;

    /// <summary>Nothing can be tapped until the window's cat is there.</summary>
    public void EnterWorld()
    {
        GuestWorld.Show(Module.Home!).PinchMap?.FocusStealPosition();
        Map.PauseAll();
    }

    public void ShowStealMainUI() => UIManager.Instance.OpenWindow<UIStealController>();

    /// <summary>The player has tapped the tree.</summary>
    public void RequestSteal()
    {
        if (!SpinNotices.NeedNetwork())
            return;
        ShowArrow(false);
        GameNetConnection.Instance.RequestSteal(
            Module.m_StealPlayerId, Module.m_RevengeHistoryId,
            Module.m_BetPlayerInfoList.Select(static player => player.PlayerId));
    }

    /// <summary>Fetches another target and goes there behind the hedge.</summary>
    /// <param name="historyId">The steal that this one repays; empty for none.</param>
    /// <param name="onAgreed">Called when the server has agreed.</param>
    public void ChangeTarget(uint playerId, string historyId, Action onAgreed) =>
        GameNetConnection.Instance.RequestStealMapData(isThere =>
        {
            if (!isThere)
            {
                SpinNotices.TellServerError();
                return;
            }
            onAgreed();
            ShowArrow(false);
            Module.m_RevengeHistoryId = historyId;
            UIRoot.Instance.ShowVisitOrStealLoading(static () => SceneFsm.mInstance.ChangeScene(SceneType.Steal), ShowStealMainUI);
        }, playerId, waitLoading: true);

    public void ExitWorld(bool backToWorld)
    {
        Module.ClearData();
        GuestWorld.Leave(() =>
        {
            // When only the answer was lost, the steal is made: this asks for it.
            GameNetConnection.Instance.RequestSyncBagData(isForce: false);
            if (backToWorld)
                UIManager.Instance.OpenWindow<UISpinController>();
        });
    }

    /// <summary>Turns back, since the server doesn't answer. The steal stays owed.</summary>
    public void PutOff()
    {
        (SpinModule.Instance.IsTripPutOff, SpinModule.Instance.m_IsAutoSpinState) = (true, false);
        ExitWorld(backToWorld: true);
    }

    public static void ShowArrow(bool isShown) => FriendTreeModule.Instance.FriendTree?.RefreshFriendTreeArrow(isShown);

    /// <summary>Gives the map back as it was.</summary>
    public void Clean()
    {
        ShowArrow(false);
        Map.ResumeAll();
    }
}
