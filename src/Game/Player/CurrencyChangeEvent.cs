namespace Dwellory;

/// <summary>The player has more or less of something now. Counters redraw themselves.</summary>
public sealed class CurrencyChangeEvent(int cId, int cAmount, int preValue) : BaseEvent("CURRENCY_CHANGED")
{
    public int CurrencyId { get; set; } = cId;
    [NotUsed] public int CurrencyAmount { get; set; } = cAmount;
    [NotUsed] public int PreAmount { get; set; } = preValue;
}
