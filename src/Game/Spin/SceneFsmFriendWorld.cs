/*
 * A state of the scene machine that adds no behaviour to FsmState.
 */
namespace Dwellory;

public sealed class SceneFsmFriendWorld : FsmState<SceneFsm>;
