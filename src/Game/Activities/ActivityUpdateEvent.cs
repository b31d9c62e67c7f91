namespace Dwellory;

/// <summary>A live event or the level pass has begun or ended: the entries on the main screen are looked over.</summary>
public sealed class ActivityUpdateEvent() : BaseEvent("ACTIVITY_UPDATE");
