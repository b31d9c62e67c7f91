namespace Dwellory;

/// <summary>The row of three shields, in the wheel's window and on the main screen.</summary>
public sealed class ShieldGroupController : Component
{
    ShieldItemController[] Slots =>
        field ??= [.. Enumerable.Range(1, ConstDefine.MAX_SHIELD_NUM).Select(n => this.Part<ShieldItemController>("Shield" + n))];

    static int Held => (int)UserDataMoudule.Instance.ShieldNum;

    protected override void OnCreated() => this.ListenWhileShown<ServerPushDefenseEvent>(_ => OnPushDefense());

    // While a spin's shields are stored but not shown yet, the stored count names the wrong slot.
    public void OnPushDefense()
    {
        if (UISpinController.Shown is { IsSpinning: true } or { CanCloseSpin: false })
            LocalShieldChange(add: false, overflow: false);
        else
            ShieldChange(add: false, overflow: false);
    }

    /// <summary>Shows the stored count.</summary>
    public void InitNormalState()
    {
        for (var i = 0; i < Slots.Length; i++)
            Slots[i].SetNormalState(i < Held);
    }

    /// <summary>Shows one shield more or less than the row shows now: it fills while the shields land.</summary>
    public void LocalShieldChange(bool add, bool overflow) => Play(
        !add ? Array.FindLast(Slots, static slot => !slot.IsEmpty)
        : overflow ? Slots[^1]
        : Array.Find(Slots, static slot => slot.IsEmpty),
        add,
        overflow);

    /// <summary>Shows the change that has led to the stored count.</summary>
    public void ShieldChange(bool add, bool overflow) =>
        Play(Slots[Math.Clamp(add ? Held - 1 : Held, 0, Slots.Length - 1)], add, overflow);

    /// <summary>The slots from one index up to another, as far as the row has them.</summary>
    public List<Node> GetEmptyShieldSlots(int from, int to) =>
        [.. Slots.Where((_, i) => i >= from && i < to).Select(static slot => slot.Node)];

    public Node GetLastShieldSlot() => Slots[^1].Node;

    static void Play(ShieldItemController? slot, bool add, bool overflow)
    {
        if (!add)
            slot?.PlayLoseShieldAnim();
        else if (overflow)
            slot?.PlayOverflowShieldAnim();
        else
            slot?.PlayGetShieldAnim();
    }
}

public sealed class ShieldItemController : Component
{
    public bool IsEmpty => !this.Part("EnabledImage").Active;

    public void SetNormalState(bool full) => this.Part("EnabledImage").Active = full;

    public void PlayGetShieldAnim() => Change(full: true);
    public void PlayLoseShieldAnim() => Change(full: false);
    public void PlayOverflowShieldAnim() => this.Part<Animator>("").Play("Shield_disappear_spin");

    void Change(bool full)
    {
        SetNormalState(full);
        this.Part<Animator>("").Play("Shield_appear");
    }
}
