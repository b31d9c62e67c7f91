using System.Text.Json.Serialization;

namespace Dwellory.Tables;

/// <summary>A food, a part of one, or what a machine makes of it.</summary>
public sealed class FoodConfig
{
    public int Id { get; set; }
    public string Name { get; set; } = "";
    [NotUsed] public string Description { get; set; } = "";
    public string Type { get; set; } = ""; // letters: b goes on a machine, c joins others on a plate, d is burnt, e can be served, f is a wish
    public int Servable { get; set; }
    public int UnlockLevel { get; set; }
    public int FormulaId { get; set; } // the recipe whose weights give the price
    public List<int> Ingredients { get; set; } = [];
    public List<int> Price { get; set; } = []; // by food level
    public string Audio { get; set; } = "";
    public string FoodHungPoint { get; set; } = ""; // where it shows on a plate as a part
    public string OrderPrefab { get; set; } = "";
    public string OrderHungPoint { get; set; } = ""; // nodes of the dish's picture that show it, joined by ","
    public string MutexHungPoint { get; set; } = ""; // the node that shows while it is missing
    public int FoodHungPointKeyFoodId { get; set; } // the food whose level chooses the picture
}

/// <summary>How often a food is wished for, and what may stand in for it.</summary>
public sealed class FoodGroupConfig
{
    [NotUsed] public string GroupName { get; set; } = "";
    public int GroupId { get; set; }
    public int GroupWeight { get; set; }
    public int Id { get; set; }
    public string Name { get; set; } = "";
    [NotUsed] public string Description { get; set; } = "";
    public int Weight { get; set; }
    public List<int> Ancestors { get; set; } = []; // simpler foods
    public List<int> Children { get; set; } = []; // harder foods
}

/// <summary>One step of a recipe.</summary>
public sealed class FormulaConfig
{
    public int Id { get; set; }
    public int OutPut { get; set; }
    public List<int> Ingredients { get; set; } = [];
    public List<int> Priority { get; set; } = []; // by ingredient; higher ones go on first
    public List<int> PriceWeights { get; set; } = []; // by ingredient
    [NotUsed] public int AutoApply { get; set; }
}

/// <summary>A place that holds a food: a bowl, a bottle, a row of cups.</summary>
public sealed class FoodRegionConfig
{
    public int Id { get; set; }
    public int AreaId { get; set; }
    public int SupplyMaterial { get; set; }
    public int Limit { get; set; } // -1: never runs out
    [NotUsed] public int OriginalCount { get; set; }
    public string HungNode { get; set; } = "";
}

/// <summary>A plate.</summary>
public sealed class PlateRegionConfig
{
    public int Id { get; set; }
    public int AreaId { get; set; }
    public List<int> SupplyMaterials { get; set; } = [];
    public string HungNode { get; set; } = "";
    public int StaticSpritesBindFood { get; set; }
    public int StaticSpritesBindArea { get; set; }
    public bool IsTrayDishFromCooker { get; set; }
    public bool IsCombinedRawFood { get; set; }
}

/// <summary>A machine. The file has a row for each thing it can cook; loading makes one of them.</summary>
public sealed class CookRegionConfig
{
    public int Id { get; set; }
    public int AreaId { get; set; }
    [NotUsed] public string Name { get; set; } = "";
    public int SupplyMaterial { get; set; }
    public int AutoStart { get; set; }
    public int AutoGatherCount { get; set; } // plates served at once
    public List<int> PhaseTime1 { get; set; } = []; // seconds until done, by machine level
    public int PhaseFormulaId1 { get; set; }
    public List<int> PhaseTime2 { get; set; } = []; // seconds until burnt, by machine level
    public int PhaseFormulaId2 { get; set; }
    public int ProgressBarStyle { get; set; } // 1: a ring
    public string AudioBegin { get; set; } = "";
    public string AudioWork { get; set; } = ""; // one for each machine level, joined by ","
    public string AudioEnd { get; set; } = "";
    public string AudioBurnt { get; set; } = "";
    public int ActionInstantCook { get; set; }
    public string HungNode { get; set; } = "";
    public string AnimNode { get; set; } = "";
    public int AnimType { get; set; } // 2 spoon, 3 static, 4 bottle and cup, else bottle
    public List<float> AnimSpeedRatio { get; set; } = [];
    public bool IsDirectServeToCustomer { get; set; }

    // Filled on loading.
    [JsonIgnore] public bool IsCombinedFoodCook { get; set; }
    [JsonIgnore] public List<int> SupplyMaterialList { get; set; } = [];
    [JsonIgnore] public List<int> PhaseFormulaId1_List { get; set; } = [];
    [JsonIgnore] public List<int> PhaseFormulaId2_List { get; set; } = [];
    [JsonIgnore] public List<int> IngredientsList { get; set; } = [];
}

/// <summary>When a place of the kitchen can be used.</summary>
public sealed class UnlockRegionConfig
{
    public int Id { get; set; } // the place
    public int Level { get; set; } // the place's own level
    public int LevelId { get; set; } // the highest level passed
    public List<int> LevelRange { get; set; } = []; // first and last level, if only some have it
}

/// <summary>One level of one upgrade item.</summary>
public sealed class UpgradeConfig
{
    [NotUsed] public string Notes { get; set; } = "";
    public int Id { get; set; }
    public int Level { get; set; }
    public string Name { get; set; } = "";
    public string Image { get; set; } = "";
    public int Type { get; set; } // 0 food, 1 machine
    public List<int> AreaIds { get; set; } = [];
    public List<int> FoodIds { get; set; } = [];
    [NotUsed] public int Cash { get; set; }
    public int UnlockLevelId { get; set; }
    [NotUsed] public int RecommendLevel { get; set; }
    [NotUsed] public int RecommendPriority { get; set; }
    public int ShowPriority { get; set; } // the same for all levels of an item, and only for them
    public string UpgradeUnlockImage { get; set; } = "";
}

/// <summary>The fixed kitchen of one event level: the level of each upgrade item.</summary>
public sealed class ActivityUpgradeConfig
{
    public int activityLevelId { get; set; }
    public int C1 { get; set; }
    public int C2 { get; set; }
    public int C3 { get; set; }
    public int C4 { get; set; }
    public int C5 { get; set; }
    public int C6 { get; set; }
    public int C7 { get; set; }
    public int C8 { get; set; }
    public int C9 { get; set; }
    public int C10 { get; set; }
    public int C11 { get; set; }
    public int C12 { get; set; }
    public int C13 { get; set; }
    public int C14 { get; set; }
    public int C15 { get; set; }
    public int C16 { get; set; }

    public int GetCookLv(int item) => item switch
    {
        1 => C1,
        2 => C2,
        3 => C3,
        4 => C4,
        5 => C5,
        6 => C6,
        7 => C7,
        8 => C8,
        9 => C9,
        10 => C10,
        11 => C11,
        12 => C12,
        13 => C13,
        14 => C14,
        15 => C15,
        16 => C16,
        _ => 0,
    };
}

/// <summary>A piece of the kitchen's furnishing that comes and goes with the player's progress.</summary>
public sealed class DecorationConfig
{
    [NotUsed] public int DecorationId { get; set; }
    public int OpenType { get; set; } // 0 always, 1 highest passed level, 2 from this level on, 3 before this level
    public int OpenValue { get; set; }
    public int UnlockBindType1 { get; set; } // 1 food unlocked, 2 food locked, 3 place unlocked, 4 place locked
    public int UnlockBindValue1 { get; set; }
    public int UnlockBindType2 { get; set; }
    public int UnlockBindValue2 { get; set; }
    public int UltraBindType { get; set; } // 1 only while super cook works, 2 only without it
    public int UpgradeBindType { get; set; } // its picture follows the level of a food (1) or a place (2)
    public int UpgradeBindValue { get; set; }
    public string HungNode { get; set; } = "";
}
