using System.Text.Json.Serialization;

namespace Dwellory.Tables;

/// <summary>How a resource is called and drawn.</summary>
public sealed class ResourceConfig
{
    public int Id { get; set; }
    public string Name { get; set; } = "";
    [NotUsed] public int BoostId { get; set; }
    public string Image { get; set; } = ""; // "atlas#sprite"
    [Kind<Named<RewardType>>] public int Type { get; set; }
    public int Worth { get; set; } // diamonds that are paid in its place when the player has no use for it
    public string AtlasName { get; set; } = "";
    public string IconName { get; set; } = "";

    [JsonIgnore] public RewardType Kind => (RewardType)Type;

    /// <summary>What comes in place of so much of it. Of a time each hour counts.</summary>
    public int WorthOf(int amount) => Worth * (Id == ConstDefine.RESOURCE_BUFF_FLOWER_DOUBLE ? amount / 3600 : amount);

    /// <summary>Splits Image into its two names; an image without "#" leaves them as they are.</summary>
    public void SplitIconAndAtlas()
    {
        if (Image.Split('#') is [var atlas, var icon, ..])
            (AtlasName, IconName) = (atlas, icon);
    }
}

public enum RewardType
{
    Diamond = 1,
    Coin = 2,
    Energy = 3,
    SpinEnergy = 4,
    Boost = 5,
    FriendCoin = 6,
    FriendFertilizer = 7,
    BuildCoin = 8,
    BuildFragment = 21,
    ActivityCurrency = 22,
    BuffDelegate = 23,
}
