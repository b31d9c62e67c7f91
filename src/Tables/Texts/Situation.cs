namespace Dwellory.Tables;

/// <summary>
/// What may be asleep, owned, full or done for a player. A text or a row that would be untrue then names it: "key if TreeAsleep =
/// another text", or a column "Unless".
/// </summary>
public enum Situation
{
    /// <summary>Never so.</summary>
    None,

    /// <summary>The apple tree hasn't woken yet.</summary>
    TreeAsleep,

    /// <summary>The apple tree can't grow any more.</summary>
    TreeFullyGrown,

    /// <summary>Cooking costs no energy for a while.</summary>
    FreeCooking,

    /// <summary>The cooking energy is full.</summary>
    EnergyFull,

    /// <summary>The level that is being played has cost no energy.</summary>
    FreeLevel,

    /// <summary>No level of a win streak is won yet.</summary>
    NoStreak,

    /// <summary>No purple piece of the clover chests is missing.</summary>
    PurpleComplete,

    /// <summary>Every hut of the beach party is earned or bought.</summary>
    HutsEarned,

    /// <summary>The store is open.</summary>
    InStore,

    /// <summary>The piggy bank's event goes on: a bank that is over begins anew.</summary>
    PiggyStays,

    /// <summary>The player is connected with the neighbours.</summary>
    Connected,

    /// <summary>The spin energy is enough for a smaller bet only.</summary>
    BetTooHigh,

    /// <summary>The disk is full or locked: what pays or costs has to wait.</summary>
    CannotSave,
}
