using System.Numerics;

namespace Dwellory;

/// <summary>What the wheel pays, shown in style.</summary>
public sealed partial class EffectManager
{
    const float ShieldSeconds = 2.8f;
    const float GemSeconds = 1.2f;

    Node WheelCenter => UISpinController.Shown?.EffectStart ?? EffectRoot;

    Node? SpawnOnWheel(string path)
    {
        var effect = Spawn(path);
        effect?.WorldPosition = WheelCenter.WorldPosition;
        effect?.Alpha = 1;
        effect?.Part<PrizeLight>("PrizeLight");
        return effect;
    }

    /// <summary>The last prize plays to its end unseen: it would lie over a window that opens now.</summary>
    public void HideWheelPrizes()
    {
        foreach (var light in EffectRoot.GetAllInTree<PrizeLight>(hidden: false))
            light.Node.Parent!.Alpha = 0;
    }

    /// <param name="size">3 for the greatest sums, 2 for large ones, anything else for small ones.</param>
    public void SpinEffectBuildCoin(int size, int amount)
    {
        if (SpawnOnWheel(size switch { 3 => "UI/Spin/10000Coin", 2 => "UI/Spin/1000Coin", _ => "UI/Spin/100Coin" }) is not { } effect)
            return;
        effect.Part<LocalizeTextLabel>("CoinText").SetText("+" + Utils.FormatNumber(amount));
        effect.GetOrAdd<ParticleSystemDestroyer>().DelayRecycle(size == 3 ? 5 : 3);
    }

    /// <summary>
    /// Flies the shields that were won to their places, then those for which there is none. Two or more fly twice as fast.
    /// </summary>
    public void SpinEffectShield(IReadOnlyList<Node> slots, Node excessSlot, SpinRewardShield result, Action? callback)
    {
        var speed = Math.Clamp(result.m_GetedShieldCount + result.m_ExceedCount, 1, 2);
        var delay = 0f;
        foreach (var slot in slots.Take(result.m_GetedShieldCount))
            Send(slot, isOverflow: false);
        for (var i = 0; result.m_IsShieldExceed && i < result.m_ExceedCount; i++)
            Send(excessSlot, isOverflow: true);
        // Between two flights, too. Each flight then holds the window itself.
        UISpinController.KeepOpen(delay - ShieldSeconds / speed + 0.1f);
        Tween.Later(delay + 1, callback, ignoreTimeScale: true);

        void Send(Node slot, bool isOverflow)
        {
            var wait = delay;
            Run(() => DelayFlyShield(slot, wait, isOverflow, speed));
            delay += ShieldSeconds / speed;
        }
    }

    async Task DelayFlyShield(Node slot, float delay, bool isOverflow, float speedFactor)
    {
        if (delay > 0)
            await Wait.Seconds(delay);
        Spawn("UI/Spin/Spin_shield")?.GetOrAdd<SpinRewardShieldFlyer>().InitData(WheelCenter, slot, isOverflow, speedFactor);
    }

    public void SpinEffectEnergy(int amount)
    {
        if (SpawnOnWheel("UI/Spin/Spin_Bottle") is not { } effect)
            return;
        effect.GetOrAdd<SpinEffectEnergyController>().InitData(amount);
        Tween.Later(5, () => SceneObjectPoolManager.Return(effect), ignoreTimeScale: true);
    }

    /// <summary>Flies diamonds to their counter. The wheel can't be left meanwhile.</summary>
    public void SpinEffectGem(Node start, Node counter, int count) =>
        FlyDiamonds(start.WorldPosition.AsVector2(), counter.WorldPosition.AsVector2(), GemSeconds, count,
            UISpinController.KeepOpen(GemSeconds + 1));

    /// <summary>The door to the home of the player whom the wheel has chosen.</summary>
    public void SpinEffectVisit() => StartCard("UI/Spin/Spin_door", SceneType.Visit, static card => card.SetTopPlayerInfo());

    /// <summary>Pim sets out for apples.</summary>
    public void SpinEffectSteal() => StartCard("UI/Spin/Spin_Cat", SceneType.Steal, static card => card.ResetSpine());

    static void StartCard(string path, SceneType scene, Action<SpinVisitOrStealEffectController> prepare)
    {
        if (GameMain.App.ObjectPoolMgr.SpawnSceneObject(path, UIRoot.Instance.mUILoadingRoot) is not { } node)
            return;
        var card = node.GetOrAdd<SpinVisitOrStealEffectController>();
        prepare(card);
        card.StartPlayEffect(scene);
    }

    public void SpinEffectEasterEgg(Node target, int amount) => FlyToken("UI/UIEasterChallenge/Spin_Easter", target, amount);
    public void SpinEffectGreenback(Node target, int amount) =>
        FlyToken("UI/UIOpenTreasureBoxActivity/Spin_Greenback", target, amount);

    void FlyToken(string path, Node target, int amount) =>
        Spawn(path)?.GetOrAdd<SpinEffectFlyEggController>().InitData(
            UISpinController.Shown?.Part("SpinMain/TokenStart") ?? WheelCenter, target, amount);
}
