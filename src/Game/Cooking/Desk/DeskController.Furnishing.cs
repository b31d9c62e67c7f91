/*
 * Decides for each decoration row whether its node shows in the kitchen and which upgrade look it
 * wears. InitDecoration finds the node, shows it only if all the checks below agree, then picks
 * the look by food or area level. It runs when the kitchen is built, on a retry and when super
 * cook starts halfway, so each run must set the state anew, not only hide or only show.
 */
namespace Dwellory;

/// <summary>Furnishings that come and go with the player's progress.</summary>
public sealed partial class DeskController
{
    void InitDecoration()
    {
        foreach (var row in Tables.DecorationConfigs)
        {
            // Only the first of the comma-separated paths is used; a row whose node this map lacks
            // is skipped.
            if (Node.Find(row.HungNode.Split(',')[0]) is not { } node)
                continue;
            node.Active = IsOpen(row) && Fits(row.UnlockBindType1, row.UnlockBindValue1)
                && Fits(row.UnlockBindType2, row.UnlockBindValue2) && FitsCook(row);
            if (row.UpgradeBindType == 1)
                LevelNodes.Show(node, FoodHelper.Instance.GetFoodLevel(LevelCollection, row.UpgradeBindValue));
            else if (row.UpgradeBindType == 2)
                LevelNodes.Show(node, GameHelper.Instance.GetAreaLevel(LevelCollection, row.UpgradeBindValue));
        }
    }

    /// <summary>
    /// With OpenValue 5, type 2 shows from level 5 on and type 3 up to level 4, so such a pair can
    /// replace each other. An unlisted type stays hidden.
    /// </summary>
    bool IsOpen(DecorationConfig row) => row.OpenType switch
    {
        0 => true,
        1 => LevelCollection.CurrentMapUnlockLevelId >= row.OpenValue,
        2 => LevelCollection.LevelId >= row.OpenValue,
        3 => LevelCollection.LevelId < row.OpenValue,
        _ => false,
    };

    /// <summary>
    /// Unlike in IsOpen, an unlisted bind sets no condition and passes, so a row may leave either
    /// of its two binds unused.
    /// </summary>
    bool Fits(int bind, int value) => bind switch
    {
        1 => FoodHelper.Instance.CheckFoodUnlock(LevelCollection, value),
        2 => !FoodHelper.Instance.CheckFoodUnlock(LevelCollection, value),
        3 => GameHelper.Instance.CheckAreaUnlockForDecoration(LevelCollection, value),
        4 => !GameHelper.Instance.CheckAreaUnlockForDecoration(LevelCollection, value),
        _ => true,
    };

    bool FitsCook(DecorationConfig row) => row.UltraBindType switch
    {
        1 => LevelCollection.LevelResult.UseSuperCookBoost,
        2 => !LevelCollection.LevelResult.UseSuperCookBoost,
        _ => true,
    };
}
