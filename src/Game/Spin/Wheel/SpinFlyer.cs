using System.Numerics;

namespace Dwellory;

/// <summary>A prize of the wheel that shows itself and then flies to its place. Its own clip says when it sets out.</summary>
public abstract class SpinFlyer : Component
{
    Vector2 from, bend, to;
    float time, tick;
    bool isFlying;

    protected void Start(Node start, Node end, float time, float speed)
    {
        (isFlying, tick, this.time) = (false, 0, time / speed);
        (from, to) = (start.WorldPosition.AsVector2(), end.WorldPosition.AsVector2());
        bend = from + (to - from) * new Vector2(0.7f, -0.3f);
        Node.PlaceAt(from);
        if (Node.Get<Animator>() is not { } animator)
            return;
        animator.Speed = speed;
        animator.Play("Spin_shield");
    }

    protected override void OnCreated() => Node.Get<Animator>()?.OnEvent(this, "move", () => isFlying = true);

    protected abstract void Arrived();

    protected override void OnUpdate(float seconds)
    {
        if (!isFlying)
            return;
        if (tick < time)
        {
            Node.PlaceAt(EffectManager.Bezier((tick += seconds) / time, from, bend, to));
            return;
        }
        isFlying = false;
        SceneObjectPoolManager.Return(Node);
        Arrived();
    }
}

/// <summary>A shield on its way to its slot. One for which there is no room breaks.</summary>
public sealed class SpinRewardShieldFlyer : SpinFlyer
{
    const float SHIELD_FLY_TIME = 1, LongestFlight = 3; // seconds

    bool isBreaking;
    Action? release;

    public void InitData(Node start, Node end, bool isBreakShield, float speedFactor)
    {
        isBreaking = isBreakShield;
        Start(start, end, SHIELD_FLY_TIME, speedFactor);
        release = UISpinController.KeepOpen(LongestFlight);
    }

    protected override void Arrived()
    {
        EventDispatcher.Instance.DispatchEvent(new UpdateShieldEvent(isAdded: true, isBreaking));
        release?.Invoke();
    }
}

/// <summary>What an event collects, on its way to its counter.</summary>
public sealed class SpinEffectFlyEggController : SpinFlyer
{
    const float EGG_FLY_TIME = 1;

    public void InitData(Node start, Node end, int amount)
    {
        this.Part<LocalizeTextLabel>("Number").SetText(RewardView.AmountText(amount));
        Start(start, end, EGG_FLY_TIME, speed: 1);
    }

    protected override void Arrived() { }
}
