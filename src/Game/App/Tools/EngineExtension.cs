using System.Numerics;
using System.Runtime.InteropServices;

namespace Quenlo;

/// <summary>Chance for any thread, apart from the game's own, which a seed repeats.</summary>
[NotUsed]
public static class ThreadSafeRandom
{
#pragma warning disable RS0030 // Stage.Random is the main thread's.
    public static Random ThisThreadsRandom => Random.Shared;
#pragma warning restore RS0030
}

[NotUsed]
public static class EngineExtension
{
    static int m_Flag;

    public static void RandomShuffle<T>(this List<T> list) => ThreadSafeRandom.ThisThreadsRandom.Shuffle(CollectionsMarshal.AsSpan(list));

    /// <summary>A number from a range that grows by one with each call: the first is 0.</summary>
    public static int GetRandomInt() => ThreadSafeRandom.ThisThreadsRandom.Next(++m_Flag);

    /// <summary>Starts the particles of an object and of all below it.</summary>
    public static void PlayParticle(this Node? target) => target?.GetAllInTree<Particles>().ForEach(static particles => particles.Play());

    public static void StopParticle(this Node? target) => target?.GetAllInTree<Particles>().ForEach(static particles => particles.Stop());
}

public static class TransformExtension
{
    /// <summary>
    /// Hangs an object under another one where it stands or, with <paramref name="resetMat"/>, at the parent's own place.
    /// </summary>
    [NotUsed]
    public static void ChangeParent(this Node? transform, Node? parent, bool resetMat)
    {
        transform?.SetParent(parent);
        if (resetMat)
            transform.Reset();
    }

    public static void Reset(this Node? transform)
    {
        if (transform is null)
            return;
        transform.Position = Vector3.Zero;
        transform.Rotation = 0;
        transform.Scale = Vector2.One;
    }
}

/// <summary>Holds an object at an angle, whatever else turns it.</summary>
[NotUsed]
public sealed class QuaternionExt : Component
{
    /// <summary>Degrees.</summary>
    public float UIRotation { get; set; }

    protected override void OnUpdate(float seconds) => Node.Rotation = UIRotation;
}
