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

    /// <summary>
    /// One look each for coins, apples and pieces, and where one of these has none left, the dearest ones for coins to dream of.
    /// </summary>
    public static IEnumerable<DecorationBuilding> Next()
    {
        var left = All.Where(static look => look is { IsUnlock: false, IsSold: true }).ToList();
        var wishes = left.GroupBy(static look => look.CostsFragments ? 0 : look.Config.OpenResource)
            .OrderByDescending(static group => group.Key == RESOURCE_BUILDING_COIN_ID).ThenByDescending(static group => group.Key)
            .Select(static group => Wish([.. group])).ToList();
        return wishes.Concat(left.Except(wishes).Where(static look => look.Config.OpenResource == RESOURCE_BUILDING_COIN_ID)
            .OrderByDescending(static look => look.Config.Price));
    }

    /// <summary>
    /// The next to save up for, from the cheaper to the dearer: it stays until it is built. It stands where the hill has changed
    /// least, so that nobody is sent to replace what is hardly built, and what costs next to nothing comes last.
    /// </summary>
    static DecorationBuilding Wish(List<DecorationBuilding> looks)
    {
        var least = looks.Average(static look => look.Config.Price) / 2;
        return looks.Where(look => look.Config.Price >= least)
            .OrderByDescending(static look => look.CostsFragments && look.IsAffordable)
            // Most of the pieces that are dug up belong to the newest area.
            .ThenByDescending(static look => look.CostsFragments ? look.BuildingPoint.Area.Id : 0)
            .ThenBy(static look => look.BuildingPoint.BuildingDict.Values.Count(static other => other.IsUnlock))
            .ThenBy(static look => look.Config.Price)
            .First();
    }

    /// <summary>What can stand on the places that are built. Events have their own windows.</summary>
    static IEnumerable<DecorationBuilding> All => GameMain.App.DecorationMgr.BuildingPoints.Values
        .Where(static point => point is { Area.IsUnlock: true, HasBuilding: true, IsUpgrade: false, EnableDecorate: true })
        .SelectMany(BuildingChoice.Offered)
        .Where(static look => look.Config.OpenActivityType < 1);

    /// <summary>Shows them, and how many of all looks the player has.</summary>
    public void Show(LocalizeTextLabel words)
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
                    ? $"{Math.Min(UserDataMoudule.Instance.GetResourceAmount(config.OpenResource), config.Price)}/{config.Price}" : Utils.FormatNumber(config.Price));
            }
        }
        var (all, texts) = (All.ToList(), LocalizationManager.Instance);
        words.SetText(next.Count == 0 ? texts.GetLocalizedString("&key.UI_task_all_done")
            : texts.GetLocalizedStringWithFormats("&key.UI_task_other_looks", $"{all.Count(static look => look.IsUnlock)}", $"{all.Count}"));
    }

    static void GoTo(DecorationBuilding? look)
    {
        if (look is not null)
            MainTaskCellController.GoTo(look.BuildingPoint.Id, look.Id);
    }
}
