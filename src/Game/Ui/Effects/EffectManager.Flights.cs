/*
 * Sends icons to the counters, with the look and shape of a flight kept in a static Flight row. A
 * public method picks a row and a count; Fly then spawns the icons, gives each a curve and a start
 * delay, and lets an optional dress step adjust it. From there EffectFly moves the icon and
 * returns it to the pool. Callbacks hang on separate timers, not on an arrival, so they are
 * scheduled even if nothing could be spawned, and a changed count or gap has to be weighed against
 * them.
 */
using System.Numerics;

namespace Dwellory;

/// <summary>The flights to the counters. They differ in what flies, how many, how they scatter and how they bend: a row each.</summary>
public sealed partial class EffectManager
{
    /// <param name="Path">The template that flies.</param>
    /// <param name="Gap">Seconds between one icon's start and the next.</param>
    /// <param name="Scatter">How far from the source the icons start, in world units.</param>
    /// <param name="BendX">How far the curve leans sideways, as a share of the way.</param>
    /// <param name="BendY">At which share of the way's height the curve bends.</param>
    sealed record Flight(string Path, float Gap, float Scatter, Range BendX, Range BendY);

    readonly record struct Range(float From, float To)
    {
        /// <summary>
        /// Equal ends give a fixed value. For wide, a random 0.75 gives -1.2 + 0.75 * 2.4 = 0.6.
        /// </summary>
        public float Draw() => From + (float)Stage.Random.NextDouble() * (To - From);
    }

    /// <summary>
    /// Has to stand above the rows: static fields are set in textual order, and a row built earlier
    /// would copy ranges that are still zero.
    /// </summary>
    static readonly Range low = new(0.1f, 0.1f), high = new(0.2f, 0.9f), narrow = new(-0.1f, 0.1f), wide = new(-1.2f, 1.2f);

    static readonly Flight coins = new("UI/UIEffect/FlyCoin", 0.03f, 0, narrow, low);
    static readonly Flight friendCoins = new("UI/UIEffect/Friendship", 0.05f, 0, narrow, low);
    static readonly Flight friendCoinsOfMany = new("UI/UIEffect/Friendship", 0.05f, 0.6f, narrow, low);
    static readonly Flight candies = new("UI/UIEffect/FlyCandy", 0.05f, 0.1f, narrow, low);
    static readonly Flight easterEggs = new("UI/UIEasterChallenge/FlyEgg", 0.05f, 0, narrow, low);
    static readonly Flight sprites = new("UI/UIEffect/CommonFlySprite", 0.03f, 0, new(-0.4f, 0.4f), high);
    static readonly Flight spinEnergy = new("UI/UIEffect/Energy", 0.15f, 0, new(-0.4f, 0.4f), high);
    /// <summary>
    /// Fixed shares, so the star's curve is the same each time: from (0, 0) to (10, 10) it bends at
    /// (6, -8), first away from the goal's height.
    /// </summary>
    static readonly Flight experience = new("UI/UIEffect/star", 0, 0, new(0.6f, 0.6f), new(-0.8f, -0.8f));
    static readonly Flight diamonds = new("UI/UIEffect/DiamondRotation", 0.03f, 0.5f, new(-0.6f, 0.6f), high);

    public void FlyCoin(Vector2 src, Vector2 dest, float time, Action? action = null)
    {
        // The callback comes about when the first coin lands; the tenth starts 9 * 0.03 = 0.27 s
        // after it.
        Fly(coins, 10, src, dest, time);
        Tween.Later(time, action);
    }

    public void FlyFriendCoin(Vector2 src, Vector2 dest, float time, Action? action = null)
    {
        Fly(friendCoins, 4, src, dest, time);
        Tween.Later(time, action);
    }

    public void FlyCandyCollect(int count, Vector2 src, Vector2 dest, float time, Action? action = null)
    {
        Fly(candies, count, src, dest, time);
        Tween.Later(time + 0.2f, action);
    }

    /// <summary>Coins that friends left, each with its friend's mark; of many only ten fly.</summary>
    public void FlyFriendCoinCollect(int count, IReadOnlyList<string>? spriteNames, Vector2 src, Vector2 dest, float time,
        Action? action = null)
    {
        count = Math.Min(count, 10);
        // Null and empty both fall back to one default mark, so the modulo below has no zero
        // divisor.
        var names = spriteNames is { Count: > 0 } ? spriteNames : ["Common_Currency_Friendship"];
        Fly(friendCoinsOfMany, count, src, dest, time, (fly, i) =>
            fly.Part<Image>("EnergyImage").Sprite = ResourcesManager.Instance.GetSpriteVariant("CommonIconsAtlas", names[i % names.Count]));
        // Waits for the last icon: ten of them add 9 * 0.05 = 0.45 s. Max keeps a count of 0 from
        // shortening the time.
        Tween.Later(time + Math.Max(0, count - 1) * friendCoinsOfMany.Gap, action);
    }

    /// <summary>Five eggs in a row along one curve.</summary>
    public void FlyEasterEgg(Vector2 src, Vector2 dest, float time, Action? action = null)
    {
        // Drawn once, before the loop, and put over the bend that Fly draws for each egg. As this
        // row has no scatter, the eggs also share their start.
        var bend = Bend(easterEggs, src, dest);
        Fly(easterEggs, 5, src, dest, time, (fly, _) => fly.ControlPos = bend);
        Tween.Later(time + 0.2f, action);
    }

    public void FlySprite(Sprite? sprite, Vector2 src, Vector2 dest, float time, Action? action = null, float scale = 1) =>
        FlySomeSprites(sprite, src, dest, time, 1, action, scale);

    public void FlySomeSprites(Sprite? sprite, Vector2 src, Vector2 dest, float time, int count, Action? action = null, float scale = 1)
    {
        Fly(sprites, count, src, dest, time, (fly, _) => fly.SetSprite(sprite, scale));
        Tween.Later(time, action);
    }

    public void FlySpineEnergys(Vector2 src, Vector2 dest, float time, int count, Action? action = null)
    {
        IsFlyingSpinEnergy = true;
        Fly(spinEnergy, count, src, dest, time);
        var last = time + Math.Max(0, count - 1) * spinEnergy.Gap;
        Tween.Later(last, action);
        // Runs in real time, unlike the callback above, so a changed time scale doesn't stretch
        // the wait for the next level.
        Tween.Later(last + 0.3f, () => IsFlyingSpinEnergy = false, ignoreTimeScale: true);
    }

    /// <summary>One star that carries the number of points.</summary>
    public void FlyExp(Vector2 src, Vector2 dest, float delayTime, float endDelayTime, float time, float finishDuration, int count,
        Action? action = null)
    {
        // The dress step runs after InitData has zeroed both delays and Fly has set the start
        // delay, so these values last.
        Fly(experience, 1, src, dest, time, (fly, _) =>
        {
            (fly.Delay, fly.EndDelay) = (delayTime, endDelayTime);
            fly.SetCount(count);
        });
        Tween.Later(finishDuration, action);
    }

    /// <summary>Five diamonds, however many there are.</summary>
    public void FlyDiamonds(Vector2 src, Vector2 dest, float time, int diamondNum, Action? action = null)
    {
        Fly(diamonds, 5, src, dest, time, (fly, i) =>
        {
            // Replaces the bend that was reckoned from the scattered start by one from the common
            // source. The cast below holds because Fly gives this row an EffectDiamond.
            fly.ControlPos = Bend(diamonds, src, dest);
            ((EffectDiamond)fly).PlaceInFlight = i;
        });
        Tween.Later(time + 5 * diamonds.Gap, action);
    }

    /// <summary>Flies an object that the caller has made.</summary>
    public void FlyStealApple(Node apple, Vector2 src, Vector2 dest, float time)
    {
        var way = dest - src;
        // Both axes are drawn separately, up to 1.2 times the way to either side, so the curve may
        // swing behind the source or past the goal.
        apple.GetOrAdd<EffectFly>().InitData(src, src + new Vector2(way.X * wide.Draw(), way.Y * wide.Draw()), dest, time);
    }

    void Fly(Flight flight, int count, Vector2 src, Vector2 dest, float time, Action<EffectFly, int>? dress = null)
    {
        var scatter = new Range(-flight.Scatter, flight.Scatter);
        for (var i = 0; i < count; i++)
        {
            // One failed spawn ends the whole flight; icons that were sent before it fly on.
            if (Spawn(flight.Path) is not { } node)
                return;
            var from = src + new Vector2(scatter.Draw(), scatter.Draw());
            // Compares the reference, as records are otherwise equal by value: a second row with
            // the same numbers would count as diamonds, too.
            var fly = ReferenceEquals(flight, diamonds) ? node.GetOrAdd<EffectDiamond>() : node.GetOrAdd<EffectFly>();
            fly.InitData(from, Bend(flight, from, dest), dest, time);
            // Must follow InitData, which resets the delay. With a gap of 0.15 the third icon
            // waits 0.3 s.
            fly.Delay = i * flight.Gap;
            dress?.Invoke(fly, i);
        }
    }

    /// <summary>
    /// Scales each axis of the way by its own share: from (0, 0) to (10, 20), shares of -0.1 and
    /// 0.1 give (-1, 2). If source and goal are level on an axis, there is no bend along it.
    /// </summary>
    static Vector2 Bend(Flight flight, Vector2 src, Vector2 dest)
    {
        var way = dest - src;
        return src + new Vector2(way.X * flight.BendX.Draw(), way.Y * flight.BendY.Draw());
    }
}
