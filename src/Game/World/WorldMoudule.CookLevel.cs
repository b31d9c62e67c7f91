namespace Dwellory;

public sealed partial class WorldMoudule
{
    /// <summary>A level that is about to be played, with the boosts that may come along.</summary>
    public sealed class CookLevel
    {
        static readonly int[] boosts =
            [(int)BoostTypeEnum.E_SupperCook, (int)BoostTypeEnum.E_DoubleProfit, (int)BoostTypeEnum.E_InstantCook,
                (int)BoostTypeEnum.E_AutoServe];

        /// <param name="autoSelectBoostId">A boost to choose ahead; -1 for none.</param>
        public CookLevel(CopyConfig cfg, EActivityType type, int autoSelectBoostId)
        {
            (m_LevelCfg, ActivityType, m_AutoSelectBoostId) = (cfg, type, autoSelectBoostId);
            Boosts = [.. boosts.Select(id => new BoostModel(Config.Common.BoostConfigs.First(row => row.Id == id), type))];
        }

        public CopyConfig m_LevelCfg { get; }
        public EActivityType ActivityType { get; }
        public int m_AutoSelectBoostId { get; }
        public BoostModel[] Boosts { get; }

        [NotUsed] public LevelPassType ThePassType => (LevelPassType)m_LevelCfg.LevelPassType;
        [NotUsed] public int LevelPassValue => m_LevelCfg.LevelPassValue;
        public FailedType TheFailedType => (FailedType)m_LevelCfg.LevelFailType;
        [NotUsed] public GlobalLimitType TheGlobalLimitType => m_LevelCfg.TimeOut > 0 ? GlobalLimitType.TimeOut : GlobalLimitType.PeopleNum;

        public void Refresh()
        {
            foreach (var boost in Boosts)
                boost.Refresh();
        }
    }

    public enum BoostState { Locked, Enough, NeedBuy, Unlimited }

    /// <summary>A boost that may come along, and whether the player has it.</summary>
    public sealed class BoostModel
    {
        public BoostModel(BoostConfig config, EActivityType type)
        {
            (m_BoostConfig, m_ActivityType) = (config, type);
            Refresh();
        }

        public BoostConfig m_BoostConfig { get; }
        public EActivityType m_ActivityType { get; }
        public BoostTypeEnum m_TheBoostType => (BoostTypeEnum)m_BoostConfig.Id;
        public BoostState m_TheBoostState { get; private set; }
        public int Count { get; private set; }

        /// <summary>Why the boost wouldn't help in the prepared level. A locked one says first when it opens.</summary>
        public NoNeed? NoNeed =>
            m_TheBoostState == BoostState.Locked ? null : BoostUse.NoNeedOf(m_TheBoostType, m_ActivityType);

        public void Refresh()
        {
            Count = StoreUIModel.Instance.BoostCount(m_BoostConfig.Id);
            m_TheBoostState =
                m_ActivityType != EActivityType.OPS_EVENT_TYPE_EXTERNAL_RESTAURANT
                    && WinStreakActivityModel.Instance.IsHaveBuff(m_BoostConfig.Id) ? BoostState.Unlimited
                : !StoreUIModel.Instance.IsBoostUnlocked(m_BoostConfig.Id) ? BoostState.Locked
                : Count < 1 ? BoostState.NeedBuy
                : BoostState.Enough;
        }
    }
}

/// <summary>What must not happen in a level.</summary>
public enum FailedType { Non, Throw, Scorch, Angry, All }

/// <summary>What ends a level: the last customer or the clock.</summary>
public enum GlobalLimitType { PeopleNum, TimeOut }
