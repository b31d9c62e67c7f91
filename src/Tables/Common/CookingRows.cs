namespace Dwellory.Tables;

/// <summary>One boost of the cooking levels.</summary>
public sealed class BoostConfig
{
    public int Id { get; set; }
    public string Name { get; set; } = "";
    public int Duration { get; set; } // seconds
    public int UnlockLevel { get; set; }
    public int CostDiamond { get; set; }
    public int BuyCount { get; set; } // boosts for that price
    [NotUsed] public string DescCn { get; set; } = "";
    public string Image { get; set; } = "";
    [NotUsed] public int CanBuy { get; set; }
    public string Desc { get; set; } = "";
    public bool IsFreeinTutorial { get; set; } // the first purchase costs nothing
    public int InitAmount { get; set; }
}

/// <summary>One step of a combo: serve again in time to reach the next.</summary>
public sealed class ComboConfig
{
    public int Id { get; set; }
    [NotUsed] public int ComboCount { get; set; }
    public float Time { get; set; } // seconds
    public int Score { get; set; } // coins, before the map's factor
    public bool Display { get; set; }
    public string Audio { get; set; } = "";
    public int Effect { get; set; }
}

/// <summary>How customers wait and walk.</summary>
public sealed class CustomerTypeConfig
{
    public int CutomerId { get; set; }
    public List<float> DecPatienceSpeed { get; set; } = []; // how fast patience falls: while content, while upset, while angry
    public List<float> PatientSteps { get; set; } = []; // shares of the patience below which the mood sinks, lowest first
    public float CustomerWalkSpeed { get; set; }
    public int ServingPatience { get; set; } // seconds given back for each dish
}

/// <summary>From what ranges a level is made for players of one tier.</summary>
public sealed class PlayerTierConfig
{
    public int Tier { get; set; }
    public float MinDensity { get; set; } // wishes for each customer
    public float MaxDensity { get; set; }
    public float MinSpawn { get; set; } // seconds between customers
    public float MaxSpawn { get; set; }
    public int MinCustomerCount { get; set; }
    public int MaxCustomerCount { get; set; }
    public int MinTimeout { get; set; } // seconds
    public int MaxTimeout { get; set; }
    public int MinPatience { get; set; } // seconds
    public int MaxPatience { get; set; }
    public List<int> ModeWeight { get; set; } = []; // until the last customer, against the clock
    public List<int> PassWeight { get; set; } = []; // coins, dishes, likes
    public List<int> FailWeight { get; set; } = []; // none, throwing away, burning, leaving, all
    public float TimeCoefficient { get; set; }
    public float TipsCoefficient { get; set; }
    public float ComboCoefficient { get; set; }
}

/// <summary>How the game follows the player's skill: the first row of its table.</summary>
public sealed class DynamicTimelineConfig
{
    [NotUsed] public int InitialPlayerTier { get; set; }
    public List<int> PlayerTierIncControl { get; set; } = []; // wins in a row that lift each tier
    public float BoostInstanctCookScore { get; set; } // what each help takes off a win
    public float BoostNoBurnScore { get; set; }
    public float BoostAutoServeScore { get; set; }
    public float BoostDoubleCoinsScore { get; set; }
    public float BoostRespawnScore { get; set; }
    public float BoostMoreCustomerScore { get; set; }
    public float BoostMoreCustomerAdScore { get; set; }
    public float BoostMoreTimeScore { get; set; }
    public float BoostMoreTimeAdScore { get; set; }
}

/// <summary>A run of levels.</summary>
public sealed class RoundConfig
{
    public int Id { get; set; }
    public string LevelRegion { get; set; } = ""; // first and last level, "[1000001,1000040]"
    [NotUsed] public int UnlockFragmentCount { get; set; }
    [NotUsed] public int MapId { get; set; }
    public int WorldId { get; set; }
}
