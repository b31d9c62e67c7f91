namespace Dwellory.Tables;

/// <summary>Whom a collection activity admits, and where its buildings stand.</summary>
public abstract class CollectionConfig
{
    public int AreaID { get; set; }
    public List<int> OpenType { get; set; } = [];
    public List<int> OpenTypeParam { get; set; } = [];
}

/// <summary>The items that each end of a steal or a visit brings.</summary>
public abstract class StepCollectionConfig : CollectionConfig
{
    public int Steal { get; set; }
    public int Stealblock { get; set; }
    public int Visit { get; set; }
    public int Visitperfect { get; set; }
}

/// <summary>A currency that lies on the wheel.</summary>
public abstract class SlotDropConfig : CollectionConfig
{
    public string DoubleDropTime { get; set; } = "";
    public string PreviewFocusBuildingPointId { get; set; } = "";
    public string SpinSlot { get; set; } = ""; // slot, least and most
    public string BetFactor { get; set; } = "";
}

/// <summary>One section of Petal Week. The chest members belong to the first four chests; later ones use the loop.</summary>
public sealed class SpringChallengeConfig : StepCollectionConfig, ISectionRow
{
    public int SectionId { get; set; }
    public int NextSectionId { get; set; }
    [NotUsed] public int DoubleDropStartTime { get; set; }
    public List<int> FragmentIds { get; set; } = [];
    public List<int> ChestPrice { get; set; } = []; // the last entry serves all later chests
    public string Chest1Reward { get; set; } = "";
    public string Chest2Reward { get; set; } = "";
    public string Chest3Reward { get; set; } = "";
    public string Chest4Reward { get; set; } = "";
    public string LoopChestReward { get; set; } = "";
    public string Chest1Weight { get; set; } = "";
    public string Chest2Weight { get; set; } = "";
    public string Chest3Weight { get; set; } = "";
    public string Chest4Weight { get; set; } = "";
    public string LoopChestWeight { get; set; } = "";
    public int BasicRewardInterval { get; set; }
    public float InitialProbability { get; set; } // percent for each multiple of the bet
    public float DeltaProbability { get; set; }
    public int BuffDuration { get; set; } // seconds
}

/// <summary>Lantern Week: four rewards, then one that repeats.</summary>
public sealed class LanternFestivalConfig : StepCollectionConfig
{
    [NotUsed] public string ActivityAssetName { get; set; } = "";
    public int Reward1Require { get; set; }
    public int Reward2Require { get; set; }
    public int Reward3Require { get; set; }
    public int Reward4Require { get; set; }
    public int LoopRewardRequire { get; set; }
    public string Reward1Content { get; set; } = "";
    public string ExtraReward1Content { get; set; } = "";
    public int ExtraReward1Time { get; set; } // milliseconds, like all below
    public string Reward2Content { get; set; } = "";
    public string ExtraReward2Content { get; set; } = "";
    public int ExtraReward2Time { get; set; }
    public string Reward3Content { get; set; } = "";
    public string ExtraReward3Content { get; set; } = "";
    public int ExtraReward3Time { get; set; }
    public string Reward4Content { get; set; } = "";
    public string ExtraReward4Content { get; set; } = "";
    public int ExtraReward4Time { get; set; }
    public string LoopRewardContent { get; set; } = "";
    public string ExtraLoopRewardContent { get; set; } = "";
    public int ExtraLoopRewardTime { get; set; }
}

/// <summary>The Egg Hunt.</summary>
public sealed class EasterChallengeConfig : SlotDropConfig
{
    [NotUsed] public int StartStoryId { get; set; }
    public int FinishStoryId { get; set; }
    public int FreeGivingEgg { get; set; }
    public string GoodsList { get; set; } = ""; // building and price
    public string GiftBox1 { get; set; } = ""; // the nests it takes, then what is inside
    public string GiftBox2 { get; set; } = "";
    public string GiftBox3 { get; set; } = "";
}

/// <summary>The clover chests; the pumpkin chests use the same rows.</summary>
public sealed class GreenbackTreasureConfig : SlotDropConfig
{
    public int CurrencyId { get; set; }
    public int OncePrice { get; set; }
    public int TenTimesPrice { get; set; }
    public int FreeCurrency { get; set; }
    public int ParticipationAward { get; set; } // diamonds
    public string Rarity1List { get; set; } = ""; // blue items
    public string Rarity2List { get; set; } = ""; // purple
    public string Rarity3List { get; set; } = ""; // golden
    [NotUsed] public int GoldenBuildingId { get; set; }
    public string LoopRewardList { get; set; } = "";
    public float Greenback2Gem { get; set; }
    public float Fragment2GreenbackBlue { get; set; }
    public float Fragment2GreenbackPurple { get; set; }
    public float fragment2GreenbackGolden { get; set; }
    public string TargetOpenChestTimes { get; set; } = "";
    public string TargetOpenChestRewards { get; set; } = "";
}

/// <summary>How likely an item of the chests is.</summary>
public sealed class GreenbackTreasureWeightConfig
{
    public int Id { get; set; }
    public int Weight { get; set; }
}

/// <summary>An offer beside a collection event.</summary>
public sealed class GreenNotesConfig : ActivityBundleConfig
{
    public List<int> ExtraRewardItemList { get; set; } = [];
    public List<int> ExtraRewardItemCountList { get; set; } = [];
    public int ExtraRewardType { get; set; } // 0: once a day; else until the building below is owned
    public int ExtraRewardParam { get; set; }
}

/// <summary>The offer of double petals.</summary>
public sealed class DoubleFlowerActivityConfig : ActivityBundleConfig;
