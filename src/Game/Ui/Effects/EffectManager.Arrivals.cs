namespace Dwellory;

/// <summary>What the player has already and still sees coming. Counters leave it out until it has landed.</summary>
public sealed partial class EffectManager
{
    sealed class Arrival(Proceeds goods)
    {
        public Proceeds Goods => goods;
        public bool IsFlying { get; set; }
    }

    readonly List<Arrival> arrivals = [];

    /// <summary>How much of a resource a counter shows.</summary>
    public int Landed(int resourceId)
    {
        var amount = UserDataMoudule.Instance.GetResourceAmount(resourceId);
        foreach (var arrival in arrivals)
            if (arrival.Goods.m_ResourceId == resourceId)
                amount -= arrival.Goods.m_Amount;
        return Math.Max(0, amount);
    }

    /// <summary>Keeps goods that are granted now out of their counters until they fly there.</summary>
    /// <returns>Lets the counters have what has not taken off. Call it when nothing more will fly.</returns>
    public Action Expect(IEnumerable<Proceeds> goods)
    {
        List<Arrival> expected = [.. goods.Select(static line => new Arrival(line))];
        arrivals.AddRange(expected);
        News.Tell();
        return () => Remove(arrival => !arrival.IsFlying && expected.Contains(arrival));
    }

    /// <summary>Goods set out for their counter, expected or not.</summary>
    public void TakeOff(int resourceId, int amount)
    {
        var goods = new Proceeds(resourceId, amount);
        var arrival = arrivals.Find(expected => !expected.IsFlying && expected.Goods == goods);
        if (arrival is null)
            arrivals.Add(arrival = new(goods));
        arrival.IsFlying = true;
        News.Tell();
    }

    /// <summary>The first goods of a resource have arrived.</summary>
    public void Land(int resourceId)
    {
        if (arrivals.Find(arrival => arrival.IsFlying && arrival.Goods.m_ResourceId == resourceId) is { } landed)
            Remove(landed.Equals);
    }

    void Remove(Predicate<Arrival> isOver)
    {
        if (arrivals.RemoveAll(isOver) > 0)
            News.Tell();
    }
}
