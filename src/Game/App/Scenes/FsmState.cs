namespace Dwellory;

/// <summary>A state of a machine. It is one object for the whole run: what must be fresh is set in <see cref="Enter"/>.</summary>
public class FsmState<T>
{
    /// <summary>Whose state it is; set before each <see cref="Enter"/>.</summary>
    public T mTarget { get; internal set; } = default!;

    public virtual void Enter(object[] objs) { }
    public virtual void Update(float deltaTime) { }
    public virtual void Exit() { }
}
