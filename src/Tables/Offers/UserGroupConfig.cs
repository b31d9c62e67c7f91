namespace Dwellory.Tables;

/// <summary>A group of players by what they have spent. Amounts are US dollars and times are days, both written as text.</summary>
public abstract class PayerGroupConfig
{
    public string AvgPaymentMax { get; set; } = "";
    public string AvgPaymentMin { get; set; } = "";
    public int Id { get; set; }
    public string LastPaymentTimeMax { get; set; } = "";
    public string LastPaymentTimeMin { get; set; } = "";
    public string PaymentAmountMax { get; set; } = "";
    public string PaymentAmountMin { get; set; } = ""; // below 0: the group for everybody else

    public double RevenueUSDCentsMin => Number(PaymentAmountMin) * 100;
    public double RevenueUSDCentsMax => Number(PaymentAmountMax) * 100;
    public double RevenueTimeMin => Number(LastPaymentTimeMin) * TimeSpan.MillisecondsPerDay;
    public double RevenueTimeMax => Number(LastPaymentTimeMax) * TimeSpan.MillisecondsPerDay;
    public double AvgRevenueUSDCentsMin => Number(AvgPaymentMin) * 100;
    public double AvgRevenueUSDCentsMax => Number(AvgPaymentMax) * 100;

    /// <summary>Whether a payer belongs here: above each lower bound, and not above the upper one.</summary>
    public bool Matches(PaymentHistory payer) =>
        RevenueUSDCentsMin >= 0
        && payer.Cents > RevenueUSDCentsMin && payer.Cents <= RevenueUSDCentsMax
        && payer.MillisecondsSinceLast > RevenueTimeMin && payer.MillisecondsSinceLast <= RevenueTimeMax
        && payer.AverageCents > AvgRevenueUSDCentsMin && payer.AverageCents <= AvgRevenueUSDCentsMax;

    static double Number(string text) => double.TryParse(text, out var number) ? number : 0;
}

/// <summary>Gives a group its row of piggy banks.</summary>
public sealed class UserGroupConfig : PayerGroupConfig
{
    [NotUsed] public string Desc { get; set; } = "";
    public int PiggyListId { get; set; }
}

/// <summary>Gives a group its chain of special sales.</summary>
public sealed class SaleUserGroupConfig : PayerGroupConfig
{
    [NotUsed] public string Desc1 { get; set; } = "";
    [NotUsed] public string Desc2 { get; set; } = "";
    public int DoubleSaleListId { get; set; }
    public int SingleSaleListId { get; set; }
}

/// <summary>What a player has paid so far.</summary>
public readonly record struct PaymentHistory(double Cents, double MillisecondsSinceLast, double AverageCents);
