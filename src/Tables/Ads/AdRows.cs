namespace Dwellory.Tables;

/// <summary>The rules of one video place for one group of players.</summary>
public sealed class AdRewardConfig
{
    public int id { get; set; } // group * 1000 + place + 1
    public int placeId { get; set; } // not used
    public string dest { get; set; } = ""; // not used
    public int userGroup { get; set; } // not used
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
    public string type { get; set; } = ""; // not used
    public int min { get; set; }
    public int max { get; set; } // the amount stays below it
    public string image { get; set; } = "";
}

/// <summary>A country whose players stay in the first group.</summary>
public sealed class AdCountryConfig
{
    public int id { get; set; }
    public string code { get; set; } = "";
    public string note { get; set; } = ""; // not used
}

/// <summary>How long a new player is left alone; the row with id 1 counts.</summary>
public sealed class AdRegistrationTimeConfig
{
    public int id { get; set; }
    public int registrationTime { get; set; } // days
    public string desc { get; set; } = ""; // not used
}

/// <summary>Held for the format; nothing reads it.</summary>
public sealed class AdUserGroupConfig
{
    public int id { get; set; }
    public int userGroup { get; set; }
    public string desc { get; set; } = "";
}

/// <summary>From which levels there are videos: the first row of its table.</summary>
public sealed class AdConfig
{
    public int ADSettingMaxCount { get; set; } // not used
    public int ADSettingLevel { get; set; } // interstitials
    public int ADMinInterval { get; set; } // not used
    public int ADRewardLevel { get; set; } // videos with a reward
    public int ShowAds { get; set; } // not used
    public int ShowReward { get; set; } // not used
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
