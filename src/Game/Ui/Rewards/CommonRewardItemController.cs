namespace Dwellory;

/// <summary>One reward of the reward window.</summary>
public sealed class CommonRewardItemController() : RewardView("Image", "Text", AmountStyle.Times)
{
    [NotUsed] public void SetData(Proceeds proceeds) => Show(proceeds);
    [NotUsed] public void PlayFlyEffect() => FlyReward();
}
