namespace Dwellory;

public sealed class SceneFsmWorld : FsmState<SceneFsm>;
