namespace Dwellory;

public sealed class SceneFsmGame : FsmState<SceneFsm>;
