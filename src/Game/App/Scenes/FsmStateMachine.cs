namespace Dwellory;

/// <summary>Holds the current state of an owner and the one before it. A change is complete when the call returns.</summary>
public sealed class FsmStateMachine<T>(T owner)
{
    FsmState<T>? current;
    FsmState<T>? previous;

    public FsmState<T>? GetCurrentState() => current;
    public FsmState<T>? GetPreviousState() => previous;

    /// <summary>Enters a state without remembering the one that is left.</summary>
    public void InitCurrentState(FsmState<T>? state, object[] objs)
    {
        current?.Exit();
        if (state is null)
            DebugUtil.LogError("can't set null state");
        else
            Enter(state, objs);
    }

    public void ChangeState(FsmState<T>? state, object[] objs)
    {
        if (state is null)
        {
            DebugUtil.LogError("can't use null state");
            return;
        }
        current?.Exit();
        previous = current;
        Enter(state, objs);
    }

    [NotUsed] public void ReverToPreviousState() => ChangeState(previous, []);

    public void FsmUpdate(float deltaTime) => current?.Update(deltaTime);

    void Enter(FsmState<T> state, object[] objs)
    {
        current = state;
        state.mTarget = owner;
        state.Enter(objs);
    }
}
