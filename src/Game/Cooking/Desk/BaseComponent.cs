namespace Dwellory;

/// <summary>
/// A thing of the kitchen that can be tapped: a machine, a plate, a bowl. The prechecks tell whether a tap would do
/// something now, without doing it.
/// </summary>
public abstract class BaseComponent : Component
{
    /// <summary>The number of the place in the kitchen's tables.</summary>
    public int BaseAreaId { get; protected set; }

    public abstract void Reset();

    // Only machines work and only they are stepped; the others are never asked.
    public virtual void StartWork() => throw NotSupported();
    public virtual bool IsIdle() => throw NotSupported();
    public virtual bool IsWork() => throw NotSupported();
    public virtual void Pause() => throw NotSupported();
    public virtual void Resume() => throw NotSupported();
    public virtual void Tick(float dt) => throw NotSupported();

    /// <summary>From where a served food starts to fly.</summary>
    public virtual Node GetFlyTransform() => throw NotSupported();

    /// <summary>Where a food lands that a machine delivers, and where a machine's own one lies until then.</summary>
    public virtual Node? GetAnchorNode() => throw NotSupported();

    /// <summary>Gives back a food that was thrown away in a lesson.</summary>
    public virtual void RecoverDropFood(int foodId) { }

    /// <param name="doScale">True for the player's own taps, which the thing answers by a pulse.</param>
    public virtual bool OnBtnClick(bool doScale) => Answer(doScale);

    /// <param name="doScale">True for the player's own taps, which the thing answers by a pulse.</param>
    public virtual bool OnDoubleClick(bool doScale) => Answer(doScale);

    public virtual bool Precheck_OnBtnClick() => false;
    public virtual bool Precheck_OnDoubleClick() => false;

    bool Answer(bool doScale)
    {
        if (doScale)
            Pulse();
        return false;
    }

    protected virtual void Pulse() => PulseWith(Node);

    protected void PulseWith(Node node) => node.Pulse(BaseAreaId.ToString(), checkTag: true);

    NotSupportedException NotSupported() => new($"{GetType().Name} '{Node.Name}' does no work of its own.");
}
