namespace Dwellory;

/// <summary>The machine in the garden that makes candies, one batch at a time.</summary>
public sealed class CandyMakerModule : ModuleBase
{
    static StorageCook Save => StorageManager.Instance.GetStorage<StorageCook>();

    /// <summary>Candies of one batch at the machine's level.</summary>
    public int GetCurrentLevelProduce()
    {
        var levels = Config.Decoration.GetCandyList();
        return levels[Math.Clamp(Save.CandyMakerLevel - 1, 0, levels.Count - 1)].RefillAmount;
    }

    public static CandyMakerModule Instance => GameMain.App.ModuleMgr.FindModule<CandyMakerModule>();

    public int GetCurrentLevelLimit() => Config.Decoration.GetCandyList()[Math.Max(0, Save.CandyMakerLevel - 1)].Limit;

    /// <summary>Begins with a full machine.</summary>
    public void GenerateJob()
    {
        Save.CandyMakerNum = GetCurrentLevelProduce();
        JobModule.Instance.UpdateJob(JobType.Candy, 0);
    }

    /// <summary>Credits a batch that was finished while the game was closed.</summary>
    public void CheckGenerateJob()
    {
        if (Save.CandyMakerNum == 0)
            AddCandy();
    }

    public void AddCandy() => Save.CandyMakerNum += GetCurrentLevelProduce();
}
