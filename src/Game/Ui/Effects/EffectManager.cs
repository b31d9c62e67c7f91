using System.Numerics;

namespace Dwellory;

/// <summary>
/// Flies icons to the counters and plays effects above the windows. Nothing here changes what the player owns: that is in
/// the save before the first icon flies.
/// </summary>
public sealed partial class EffectManager : Manager<EffectManager>
{
    public Node EffectRoot => UIRoot.Instance.EffectRoot;

    /// <summary>Spin energy is on its way; the next level waits for it.</summary>
    public bool IsFlyingSpinEnergy { get; private set; }

    /// <summary>Something flies or sparkles above the windows.</summary>
    public bool IsPlaying => EffectRoot.Children.Any(static effect => effect.Active);

    /// <summary>A point of the curve from a to c that b bends.</summary>
    public static Vector2 Bezier(float t, Vector2 a, Vector2 b, Vector2 c)
    {
        t = Math.Clamp(t, 0, 1);
        return Vector2.Lerp(Vector2.Lerp(a, b, t), Vector2.Lerp(b, c, t), t);
    }

    /// <summary>Plays an effect for some seconds of real time.</summary>
    public void PlayEffect(string path, float duration)
    {
        if (Spawn(path) is { } effect)
            Tween.Later(duration, () => SceneObjectPoolManager.Return(effect), ignoreTimeScale: true);
    }

    /// <summary>Celebrates a new restaurant. The effect has its own length, whatever the caller says.</summary>
    [NotUsed] public void PlayUnlockNewRestaurantEffect(float duration) => PlayEffect("UI/UIWorld/Map_NewRestaurant_Unlock", 2);

    Node? Spawn(string path) => GameMain.App.ObjectPoolMgr.SpawnSceneObject(path, EffectRoot);
}
