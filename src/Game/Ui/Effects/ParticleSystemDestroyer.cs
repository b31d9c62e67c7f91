namespace Dwellory;

/// <summary>Plays a lent effect for some time and gives it back. The wheel can't be left meanwhile.</summary>
public sealed class ParticleSystemDestroyer : Component
{
    UISpinController? spin;

    public void DelayRecycle(float delayTime)
    {
        foreach (var particles in Node.GetAllInTree<Particles>())
            particles.Play();
        spin = UIManager.Instance.GetOpenWindow<UISpinController>();
        spin?.CanCloseSpin = false;
        Run(() => Recycle(delayTime));
    }

    async Task Recycle(float delay)
    {
        await Wait.Seconds(delay);
        SceneObjectPoolManager.Return(Node);
    }

    // Also when somebody else takes the effect back before its time.
    protected override void OnDisabled()
    {
        spin?.CanCloseSpin = true;
        spin = null;
    }
}
