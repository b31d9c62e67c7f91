namespace Dwellory;

/// <summary>What a slot of the wheel pays.</summary>
public enum SpinRewardType { Non = -1, Coins, Diamond, SpinEnergy, Visit, Steal, Shield }

public static class ReelElements
{
    extension(Reel.Types.ReelElement slot)
    {
        public SpinRewardType Kind => (SpinRewardType)slot.ItemType;
    }
}
