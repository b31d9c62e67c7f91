using static Dwellory.SpinActivityTargetItemFromType;

namespace Dwellory;

/// <summary>An activity whose items come from visits and steals, and fill one step after the other.</summary>
public interface IStepCollection : ICollectionActivity
{
    /// <summary>Items that were collected, and that the bar under the wheel has not shown yet.</summary>
    int LastCollectItemAmount { get; set; }

    int GetCurrStepIdx();
    int GetItemCollectedAmount();
    int GetItemTargetAmount();
    int GetItemAmountFromType(SpinActivityTargetItemFromType fromType);

    /// <summary>What a visit or steal that ends like this brings now; null while the activity is closed.</summary>
    EventDrop? DropFrom(SpinActivityTargetItemFromType fromType);
}

/// <summary>What the spring challenge and the lantern festival do alike.</summary>
public static class StepCollection
{
    public static int GetItemAmount_FromSteal(this IStepCollection activity) => activity.GetItemAmountFromType(Steal);
    public static int GetItemAmount_FromStealBlocked(this IStepCollection activity) => activity.GetItemAmountFromType(StealBlocked);
    public static int GetItemAmount_FromVisit(this IStepCollection activity) => activity.GetItemAmountFromType(Visit);
    public static int GetItemAmount_FromVisitPerfect(this IStepCollection activity) => activity.GetItemAmountFromType(VisitPerfect);

    public static int AmountOf(StepCollectionConfig? row, SpinActivityTargetItemFromType fromType) => fromType switch
    {
        Steal => row?.Steal,
        StealBlocked => row?.Stealblock,
        Visit => row?.Visit,
        VisitPerfect => row?.Visitperfect,
        _ => null,
    } ?? 0;

    /// <param name="step">The steps that are done, with this one.</param>
    public static void Grant(Proceeds reward, int step) => UserDataMoudule.Instance.AddResource(
        reward.m_ResourceId, reward.m_Amount,
        new(ItemChangeReason.EventChest) { data1 = $"{reward.m_Amount}", data2 = $"{step}" }, disEvent: true);
}
