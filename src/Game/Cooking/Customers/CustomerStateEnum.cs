namespace Dwellory;

public enum CustomerStateEnum
{
    E_None,

    /// <summary>Let in, and waiting for a free seat.</summary>
    E_Enter,

    E_ReadyWalkIn,
    E_WalkIning,
    [NotUsed] E_Waiting,

    /// <summary>At the seat: patience runs, food is welcome.</summary>
    E_WaitFinishing,

    E_ReadyWalkOut,
    E_WalkOuting,
    E_Exit,
}

/// <summary>How much patience is left, in the words of a mood.</summary>
public enum PatienceStageEnum { E_None, E_Angry, E_Upset, E_Normal, E_Happy }
