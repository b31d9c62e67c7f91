namespace Dwellory;

/// <summary>Plays a lent effect for some time and gives it back. The wheel can't be left while it shows.</summary>
public sealed class ParticleSystemDestroyer : Component
{
    Action? release;

    public void DelayRecycle(float delayTime)
    {
        foreach (var particles in Node.GetAllInTree<Particles>())
            particles.Play();
        release = UISpinController.KeepOpen(Math.Min(delayTime, Node.Get<Animator>()?.Length("show") ?? delayTime));
        Run(() => Recycle(delayTime));
    }

    async Task Recycle(float delay)
    {
        await Wait.Seconds(delay);
        SceneObjectPoolManager.Return(Node);
    }

    // Also when somebody else takes the effect back before its time.
    protected override void OnDisabled() => release?.Invoke();
}
