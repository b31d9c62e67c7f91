/*
 * A scene state with nothing of its own beyond what FsmState does.
 */
namespace Dwellory;

public sealed class SceneFsmStealWorld : FsmState<SceneFsm>;
