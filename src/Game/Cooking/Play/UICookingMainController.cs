using System.Numerics;

namespace Dwellory;

/// <summary>What lies over the kitchen while a level is played: goal, time, combo, props.</summary>
public class UICookingMainController : UIWindow
{
    /// <summary>The end of the level was announced.</summary>
    public bool IsGameEnd { get; set; }

    public bool IsPause { get; private set; }

    protected override void PrivateAwake() { }

    public void Init(LevelCollection collection) { }
    public void ResetByGame() { }

    /// <summary>Shows the goal, with the level paused until it is read.</summary>
    public void ShowGameTargetUI() { }

    public void Tick(float deltaTime) { }
    public void Pause() => IsPause = true;
    public void Resume() => IsPause = false;

    public void OnPrivideFood(Customer customer) { }
    public void OnCombo(Customer customer, int comboCount) { }
    public void OnOrderFinish(Customer customer) { }

    public void SetComboCount(int count) { }

    /// <summary>How much of the combo's time is left, from 0 to 1.</summary>
    public void SetComboProgressValue(float percent) { }

    public void FlySmallFoodEffect(Vector3 targetPos, Action? cb) => cb?.Invoke();
    public void FlyBigFoodEffect(Action? action = null) => action?.Invoke();

    public void RefreshFoodBoostUI() { }
    public void RefreshBoostIconVisible() { }

    /// <summary>A touch that a lesson has let through, in the display's own space.</summary>
    public void CheckClickEvent(Vector2 clickLocalPos) { }

    /// <summary>Reminds the player of what giving up costs. False: it costs nothing, and the caller goes on.</summary>
    public bool TryWaringBeforeFailing(Action? actionOpenLastWindow, Action closeWarningCallback) => false;

    public virtual void ActionWhenCustomerWalkIn(int walkInCustomerCount) { }
}
