namespace Dwellory;

/// <summary>
/// Goods that were earned, whatever has become of the event that promised them. They are the player's when the window with them
/// has been confirmed. What only the server can pay comes by a <see cref="Claim"/>; here it is only shown.
/// </summary>
/// <param name="Reason">None for goods that have been granted and are only to be shown.</param>
/// <param name="Text">The key of a notice that comes before them.</param>
/// <param name="Title">The key of what has earned them.</param>
public sealed record RewardDue(
    Proceeds[] Goods, ItemChangeReason? Reason, string Data1 = "", string? Text = null, string? Title = null) : Due
{
    public override async Task Tell()
    {
        if (Text is not null)
            await Questions.Ask(new NoticeUIData { DescString = LocalizationManager.Instance.GetLocalizedString(Text), HasCloseButton = false });
        if (Goods.Length > 0)
            await Wait.Answer<bool>(answer =>
                CommonGetRewardController.Open(Sums(), () => answer(true), isGranted: Reason is null, Title));
    }

    // The flights from the window tell the counters.
    public override void Settle()
    {
        if (Reason is { } reason)
            UserDataMoudule.Instance.Grant(Goods, new(reason) { data1 = Data1 });
    }

    /// <summary>Each resource once.</summary>
    Proceeds[] Sums() =>
        [.. Goods.GroupBy(static line => line.m_ResourceId, static (id, lines) => new Proceeds(id, lines.Sum(line => line.m_Amount)))];
}
