namespace Dwellory;

public sealed class SceneFsmUpgradeShop : FsmState<SceneFsm>;
