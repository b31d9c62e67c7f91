namespace Dwellory.Tables;

/// <summary>The rules of one video place for one group of players.</summary>
public sealed class AdRewardConfig
{
    public int id { get; set; } // group * 1000 + place + 1
    [NotUsed] public int placeId { get; set; }
    [NotUsed] public string dest { get; set; } = "";
    [NotUsed] public int userGroup { get; set; }
    public int showInterval { get; set; } // seconds
    public int limitPerDay { get; set; }
    public List<int> bonus { get; set; } = []; // AdBonusConfig ids
    public List<int> bonusWeight { get; set; } = [];
    public List<int> limitPerDayCoeffect { get; set; } = []; // places that share the daily limit
    public int arg1 { get; set; } // for a building: the most missing coins that a video covers
}

/// <summary>What a video may pay.</summary>
public sealed class AdBonusConfig
{
    public int id { get; set; }
    public int rewardid { get; set; }
    [NotUsed] public string type { get; set; } = "";
    public int min { get; set; }
    public int max { get; set; } // the amount stays below it
    public string image { get; set; } = "";
}

/// <summary>A country whose players stay in the first group.</summary>
public sealed class AdCountryConfig
{
    public int id { get; set; }
    public string code { get; set; } = "";
    [NotUsed] public string note { get; set; } = "";
}

/// <summary>How long a new player is left alone; the row with id 1 counts.</summary>
public sealed class AdRegistrationTimeConfig
{
    public int id { get; set; }
    public int registrationTime { get; set; } // days
    [NotUsed] public string desc { get; set; } = "";
}

[NotUsed]
public sealed class AdUserGroupConfig
{
    public int id { get; set; }
    public int userGroup { get; set; }
    public string desc { get; set; } = "";
}

/// <summary>From which levels there are videos: the first row of its table.</summary>
public sealed class AdConfig
{
    [NotUsed] public int ADSettingMaxCount { get; set; }
    public int ADSettingLevel { get; set; } // interstitials
    [NotUsed] public int ADMinInterval { get; set; }
    public int ADRewardLevel { get; set; } // videos with a reward
    [NotUsed] public int ShowAds { get; set; }
    [NotUsed] public int ShowReward { get; set; }
}

/// <summary>The settings of one place for interstitials.</summary>
public sealed class AdSettingConfig
{
    public int Id { get; set; }
    public int PlaceId { get; set; }
    public string Desc { get; set; } = "";
    public int ShowInterval { get; set; }
    public int ShowAfterNewBee { get; set; }
}
