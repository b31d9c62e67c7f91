using System.Text;

namespace Dwellory;

/// <summary>What a player recognises one of two saves by.</summary>
public sealed class ChooseProgressData
{
    public ChooseProgressData(string json)
    {
        this.json = json;
        StorageCommon common = new();
        StorageCook cook = new();
        try
        {
            SaveText.Read(Encoding.UTF8.GetBytes(json), new StorageMap([common, cook]));
        }
        catch (InvalidDataException error)
        {
            Log.Error("A save that the player could choose is unreadable; it shows as one without progress.", error);
            (common, cook) = (new(), new());
        }

        MapIndex = cook.MaxPassedLevelId.Keys.Append(0).Max();
        Level = cook.MaxPassedLevelId.GetValueOrDefault(MapIndex);
        if (MapIndex == 0)
            (MapIndex, Level) = (1, LevelIds.Of(1, 1));
        Time = common.UpdatedAt;
        HomeLevel = cook.HomeLevel;
        (HomeExp, HomeNeedExp) = CalcHomeExpByHomeLevel(HomeLevel, cook.HomeExp);
    }

    [NotUsed] public string json { get; }

    /// <summary>The last map on which a level was won, and the highest level won there.</summary>
    public int MapIndex { get; }
    public int Level { get; }

    /// <summary>When it was last saved, in milliseconds since 1970.</summary>
    public double Time { get; }

    public int HomeLevel { get; }

    /// <summary>What has been gathered within the home level, and what the level needs.</summary>
    public int HomeExp { get; }
    public int HomeNeedExp { get; }

    /// <summary>How much of a home level has been gathered, from 0 to 1.</summary>
    public static float ShareOfHomeLevel(int level, int totalExp)
    {
        var (gathered, needed) = CalcHomeExpByHomeLevel(level, totalExp);
        return needed == 0 ? 1 : gathered / (float)needed;
    }

    public static (int Exp, int NeedExp) CalcHomeExpByHomeLevel(int level, int totalExp)
    {
        var before = level > 1 ? Config.Decoration.GetHomeLevel(level - 1)?.HomeEXP ?? 0 : 0;
        var gathered = totalExp - before;
        return (gathered, Config.Decoration.GetHomeLevel(level)?.HomeEXP - before ?? gathered);
    }
}
