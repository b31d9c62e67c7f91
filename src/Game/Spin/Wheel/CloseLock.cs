namespace Dwellory;

/// <summary>A lock with any number of holders. A holder that never lets go loses its hold by time.</summary>
sealed class CloseLock
{
    sealed class Holder(double until)
    {
        public bool IsOver => Time.Now >= until;
    }

    readonly List<Holder> holders = [];

    public bool IsFree => holders.TrueForAll(static holder => holder.IsOver);

    /// <summary>Takes a hold; what comes back lets it go.</summary>
    public Action Hold(float longest)
    {
        var holder = new Holder(Time.Now + longest);
        holders.RemoveAll(static other => other.IsOver);
        holders.Add(holder);
        return () => holders.Remove(holder);
    }
}
