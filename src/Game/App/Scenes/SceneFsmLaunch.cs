namespace Dwellory;

/// <summary>The launch screen stands; its own chain brings the game to the login.</summary>
public sealed class SceneFsmLaunch : FsmState<SceneFsm>;
