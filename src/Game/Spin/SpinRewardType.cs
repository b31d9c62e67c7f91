namespace Dwellory;

/// <summary>What a slot of the wheel pays.</summary>
public enum SpinRewardType { Non = -1, Coins, Diamond, SpinEnergy, Visit, Steal, Shield }
