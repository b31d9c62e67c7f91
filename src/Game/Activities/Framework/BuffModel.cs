namespace Dwellory;

/// <summary>A buff begins ("BUFF_ADD") or is taken away ("BUFF_REMOVE"). One that runs out only ends its countdown.</summary>
public sealed class BuffEvent(string type, BuffModel.BuffType buffType) : BaseEvent(type)
{
    [NotUsed] public BuffModel.BuffType BuffType { get; } = buffType;
}

/// <summary>A buff that multiplies the shells of the beach party. Several add up: double and triple are four times as many.</summary>
public sealed record ShellBuff(int ResourceId, BuffModel.BuffType Type, int Times)
{
    /// <summary>By BuffRewardFactor, from 1 on.</summary>
    public static readonly IReadOnlyList<ShellBuff> All =
    [
        new(ConstDefine.RESOURCE_BUFF_BEACHPARTY_DOUBLE, BuffModel.BuffType.Buff_BeachParty_Double, 2),
        new(ConstDefine.RESOURCE_BUFF_BEACHPARTY_TRIPLE, BuffModel.BuffType.Buff_BeachParty_Triple, 3),
    ];

    public static ShellBuff? Of(int resourceId) => All.FirstOrDefault(buff => buff.ResourceId == resourceId);
}

/// <summary>Bonuses for a limited time. Each is a countdown, so it goes on while the game is closed.</summary>
public sealed class BuffModel : Manager<BuffModel>
{
    const int PartyCurrency = ConstDefine.RESOURCE_SHELL;

    public enum BuffType
    {
        Buff_BeachParty_Double = 0,
        Buff_BeachParty_Triple = 1,
        Buff_Flower_Double = 2,
    }

    static JobModule Jobs => JobModule.Instance;

    /// <summary>Starts a buff for so many milliseconds from now, whatever was left of it.</summary>
    public bool AddBuff(BuffType buffType, ulong remainingTime)
    {
        if (JobOf(buffType, "AddBuff") is not { } job)
            return false;
        Jobs.UpdateJob(job, remainingTime);
        EventDispatcher.Instance.DispatchEvent(new BuffEvent("BUFF_ADD", buffType));
        return true;
    }

    public bool RemoveBuff(BuffType buffType)
    {
        if (JobOf(buffType, "RemoveBuff") is not { } job)
            return false;
        Jobs.StopJob(job);
        EventDispatcher.Instance.DispatchEvent(new BuffEvent("BUFF_REMOVE", buffType));
        return true;
    }

    public bool IsBuffActive(BuffType buffType) =>
        JobOf(buffType, "IsBuffRunning") is { } job && Jobs.GetJob(job) is { } running && running.IsRuning();

    public ulong GetBuffRemainingSecondTime(BuffType buffType) =>
        JobOf(buffType, "GetBuffRemainingTime") is { } job ? Jobs.GetJob(job)?.RemainingTime ?? 0 : 0;

    /// <summary>By how much running buffs multiply what is won of a resource. They rest while their event is off.</summary>
    public float CalculateResourceBuffFactor(int resourceId)
    {
        if (resourceId != PartyCurrency || !BeachPartyActivityModel.Instance.IsActivityOpened())
            return 1;
        return 1 + ShellBuff.All.Where(buff => IsBuffActive(buff.Type)).Sum(static buff => buff.Times - 1);
    }

    static JobType? JobOf(BuffType buffType, string asker)
    {
        switch (buffType)
        {
            case BuffType.Buff_BeachParty_Double: return JobType.Buff_BeachParty_Double;
            case BuffType.Buff_BeachParty_Triple: return JobType.Buff_BeachParty_Triple;
            case BuffType.Buff_Flower_Double: return JobType.Buff_Flower_Double;
            default:
                DebugUtil.LogError($"{asker} Error, not found buff job: {buffType}");
                return null;
        }
    }
}
