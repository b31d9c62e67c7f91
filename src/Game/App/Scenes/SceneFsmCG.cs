namespace Dwellory;

/// <summary>The opening film plays; when it stops, the world begins.</summary>
public sealed class SceneFsmCG : FsmState<SceneFsm>;
