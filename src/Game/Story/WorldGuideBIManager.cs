/*
 * Turns the player's first actions into analytics events. The methods for particular steps go
 * through SendBIOnce, so repeating a step sends nothing new, while SendGuideBI sends on each call.
 */
namespace Dwellory;

/// <summary>Sends the analytics events that trace a player's first steps.</summary>
public sealed class WorldGuideBIManager
{
    public void SendGuideBI(GameEventType gameEvent, string? data1 = null, string? data2 = null, string? data3 = null) =>
        DIZE.SendGameEvent(gameEvent, data1, data2, data3);

    /// <summary>Sends an event unless this save has sent one of its type before.</summary>
    public void SendBIOnce(GameEventType gameEvent, string? data1 = null, string? data2 = null, string? data3 = null) =>
        UserDataMoudule.Instance.SendGuideBIOnce(gameEvent, data1, data2, data3);

    public void SendClickBuildTip(int buildPointId)
    {
        // FirstSteps decides which events belong to this build point.
        foreach (var gameEvent in FirstSteps.At(FirstSteps.Moment.SignTapped, buildPointId))
            SendBIOnce(gameEvent);
    }

    public void SendClickConfirmBuildSuccess(int buildPointId, int buildId)
    {
        // A buildId below 1 is sent as no data: 3 gives "3", 0 gives null.
        foreach (var gameEvent in FirstSteps.At(FirstSteps.Moment.BuildConfirmed, buildPointId))
            SendBIOnce(gameEvent, buildId >= 1 ? buildId.ToString() : null);
    }

    /// <summary>
    /// The item goes first and the map second, the reverse of the parameters.
    /// </summary>
    public void SendUpgradeClickItemBI(int mapId, int itemId) =>
        SendBIOnce(GameEventType.GameEventFteTapFood2, itemId.ToString(), mapId.ToString());

    public void SendUpgradeLevelUpBI(int mapId, int itemId) =>
        SendBIOnce(GameEventType.GameEventFteCompleteUpgrade2, itemId.ToString(), mapId.ToString());
}
