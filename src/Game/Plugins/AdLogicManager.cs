namespace Quenlo;

/// <summary>Decides whether an advertisement may show now.</summary>
public sealed class AdLogicManager
{
    public static AdLogicManager Instance { get; } = new();

    /// <summary>Notes when the game went to the background.</summary>
    public void RecordBackgroundTime() { }

    /// <summary>Shows an advertisement if it may; tells whether it did.</summary>
    public bool TryShowInterstitial(InterstitialEnumeration pos) => false;
}

/// <summary>Places where an advertisement may come between two things.</summary>
public enum InterstitialEnumeration { E_EnterGame, E_Background, E_ReturnChooseScene, E_DailyTaskReward, E_PopupClose }
