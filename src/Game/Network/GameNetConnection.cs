namespace Dwellory;

/// <summary>The game's requests to the server, each with what its answer changes.</summary>
public sealed class GameNetConnection : Manager<GameNetConnection>
{
    const float LongestWait = 30; // seconds

    /// <summary>Tells the server what was won without it, if there is anything or if forced.</summary>
    public void RequestSyncBagData(bool isForce) { }

    /// <summary>Asks the server to drop what it holds of this player. Calls back whether it did or not.</summary>
    public void RequestReplacePlayerData(Action callback)
    {
        GameMain.App.ClientHelper.ShowMiniLoading(LongestWait, 0);
        IServerClient.Current.Send<CReplacePlayerData, SReplacePlayerData>(new(), _ => GoOn(), (_, _, _) => GoOn());

        void GoOn()
        {
            GameMain.App.ClientHelper.HideMiniLoading();
            callback();
        }
    }
}
