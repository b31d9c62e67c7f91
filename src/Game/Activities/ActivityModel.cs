namespace Dwellory;

/// <summary>The events that the server has announced.</summary>
public sealed class ActivityModel : Manager<ActivityModel>
{
    public int GetSectionIdx(EActivityType type) => 0;

    public bool IsActivityOpening(EActivityType type) => false;

    /// <summary>Asks the server what is going on.</summary>
    public void RequestActivityInfosFromServer() { }

    /// <summary>Looks anew which events have all their resources.</summary>
    public void CheckActivityResState() { }
}

/// <summary>An event or an offer has begun, changed or ended.</summary>
public sealed class ActivityUpdateEvent() : BaseEvent("ACTIVITY_UPDATE");
