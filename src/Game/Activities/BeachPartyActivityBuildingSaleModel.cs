namespace Dwellory;

/// <summary>The sale that goes with a beach party. There is none yet.</summary>
public sealed class BeachPartyActivityBuildingSaleModel : Manager<BeachPartyActivityBuildingSaleModel>
{
    public bool IsActivityOpened() => false;

    /// <summary>In milliseconds.</summary>
    public ulong GetActivityLeftTime() => 0;
}
