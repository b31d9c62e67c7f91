namespace Dwellory;

public sealed class SceneFsmLogin : FsmState<SceneFsm>;
