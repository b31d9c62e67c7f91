using static Dwellory.Tables.ConstDefine;

namespace Dwellory;

/// <summary>What the hill still offers when every task is done: other looks for what stands, in the main half of the task window.</summary>
public sealed class OtherLooks
{
    readonly Node[] rows;
    readonly DecorationBuilding?[] looks;

    public OtherLooks(UITaskController window, Node root)
    {
        rows = [.. root.Numbered("Look")];
        looks = new DecorationBuilding?[rows.Length];
        foreach (var (i, row) in rows.Index())
            window.Bind(row.Part<Button>("ToDoButton"), () => GoTo(looks[i]));
    }

    /// <summary>One look each for coins, apples and pieces: the best that the player can pay, or else the next to save up for.</summary>
    public static IEnumerable<DecorationBuilding> Next() => GameMain.App.DecorationMgr.BuildingPoints.Values
        .Where(static point => point is { Area.IsUnlock: true, HasBuilding: true, IsUpgrade: false, EnableDecorate: true })
        .SelectMany(BuildingChoice.Offered)
        .Where(static look => look is { IsUnlock: false, IsSold: true, Config.OpenActivityType: < 1 })
        .GroupBy(static look => look.CostsFragments ? 0 : look.Config.OpenResource)
        .OrderByDescending(static group => group.Key == RESOURCE_BUILDING_COIN_ID).ThenByDescending(static group => group.Key)
        .Select(static group => group.Where(static look => look.IsAffordable).MaxBy(static look => look.Config.Price)
            ?? group.MinBy(static look => look.Config.Price - UserDataMoudule.Instance.GetResourceAmount(look.Config.OpenResource))!);

    /// <summary>False when there is none left.</summary>
    public bool Show()
    {
        List<DecorationBuilding> next = [.. Next().Take(rows.Length)];
        foreach (var (i, row) in rows.Index())
        {
            looks[i] = next.ElementAtOrDefault(i);
            row.Active = looks[i] is not null;
            if (looks[i] is { Config: var config } look)
            {
                row.Part<Image>("TaskCircleImage/TaskContentImage").Sprite = Icons.OfBuilding(config.BuildingIcon);
                row.Part<LocalizeTextLabel>("Name").SetTerm(config.Name);
                row.Part<Image>("Currency").Sprite =
                    look.CostsFragments ? Icons.CornerOf(config.OpenResource) : Icons.OfResource(config.OpenResource);
                row.Part<LocalizeTextLabel>("Price").SetText(look.CostsFragments
                    ? $"{Math.Min(UserDataMoudule.Instance.GetResourceAmount(config.OpenResource), config.Price)}/{config.Price}" : config.Price.ToString("N0"));
            }
        }
        return next.Count > 0;
    }

    static void GoTo(DecorationBuilding? look)
    {
        if (look is not null)
            MainTaskCellController.GoTo(look.BuildingPoint.Id, look.Id);
    }
}
