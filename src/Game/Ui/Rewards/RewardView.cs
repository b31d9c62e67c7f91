using System.Numerics;

namespace Dwellory;

/// <summary>How the amount of a reward is written. A time always reads "2h" or "30min".</summary>
public enum AmountStyle
{
    /// <summary>"50"</summary>
    Plain,

    /// <summary>"x50"</summary>
    Times,

    /// <summary>"x50", and nothing for a single one.</summary>
    TimesAboveOne,

    /// <summary>"X50", where one amount stands large.</summary>
    LargeTimes,
}

/// <summary>One reward in any window: its icon and how much of it. A subclass says where its template has the two.</summary>
public abstract class RewardView(string iconPath, string amountPath, AmountStyle style) : Component
{
    CommonItemController? item;

    /// <summary>What is shown; none in an empty cell.</summary>
    public Proceeds? Proceed { get; private set; }

    /// <summary>The reward is on its way to its counter.</summary>
    public bool FlyRewarding { get; private set; }

    public Node Icon => this.Part(iconPath);

    LocalizeTextLabel Amount => this.Part<LocalizeTextLabel>(amountPath);

    public void Show(Proceeds proceeds)
    {
        (Proceed, FlyRewarding) = (proceeds, false);
        // Displays show the same again and again: the icon stays.
        if (item is null)
            item = CommonItemController.Create(proceeds.m_ResourceId, Icon);
        else
            item.SetData(proceeds.m_ResourceId);
        Amount.SetText(AmountText(proceeds, style));
    }

    public static string AmountText(Proceeds proceeds, AmountStyle style) => proceeds switch
    {
        (_, <= 1) when style == AmountStyle.TimesAboveOne => "",
        (ConstDefine.RESOURCE_INFINITY_ENERGY_ID or ConstDefine.RESOURCE_BUFF_FLOWER_DOUBLE, var seconds) =>
            TimeText(seconds),
        (_, var amount) => AmountText(amount, style),
    };

    /// <summary>A time that is a reward: "2h" or "30m".</summary>
    public static string TimeText(int seconds)
    {
        var (number, unit) = seconds >= 3600 ? (seconds / 3600, "&key.UI_common_time_h") : (seconds / 60, "&key.UI_common_time_m");
        return number.ToString() + LocalizationManager.Instance.GetLocalizedString(unit);
    }

    /// <summary>An amount of something that is no time.</summary>
    public static string AmountText(int amount, AmountStyle style = AmountStyle.Times) =>
        style switch { AmountStyle.Plain => "", AmountStyle.LargeTimes => "X", _ => "x" } + Utils.FormatNumber(amount);

    /// <summary>Shows something that has no counter, such as a building.</summary>
    public void Show(Sprite? picture)
    {
        Clear();
        var image = this.Part<Image>(iconPath);
        (image.Sprite, image.Enabled) = (picture, true);
        Amount.SetText("");
    }

    public void Clear()
    {
        item?.Node.Destroy();
        (item, Proceed, FlyRewarding) = (null, null, false);
    }

    public void FlyReward()
    {
        if (Proceed is null)
            return;
        FlyRewarding = true;
        Fly(Proceed, Icon.WorldPosition, () => FlyRewarding = false);
    }

    /// <summary>
    /// Flies a reward to its counter on the main screen. Elsewhere the counters only hear of it, and it has arrived at once.
    /// </summary>
    public static void Fly(Proceeds proceeds, Vector3 from, Action? arrived = null)
    {
        if (UIManager.Instance.GetOpenWindow<UIWorldMainController>() is { } main)
        {
            main.AotoPlayFlyAddRewardAnimation(proceeds.m_ResourceId, proceeds.m_Amount, from, () => arrived?.Invoke());
            return;
        }
        EventDispatcher.Instance.DispatchEvent(
            new CurrencyChangeEvent(proceeds.m_ResourceId, UserDataMoudule.Instance.GetResourceAmount(proceeds.m_ResourceId), 0));
        arrived?.Invoke();
    }

    /// <summary>Fills a row with a cell out of the pool for each reward.</summary>
    public static List<T> Spawn<T>(string template, Node row, IEnumerable<Proceeds> rewards) where T : RewardView, new()
    {
        List<T> cells = [];
        foreach (var reward in rewards)
            if (GameMain.App.ObjectPoolMgr.SpawnSceneObject(template, row)?.GetOrAdd<T>() is { } cell)
            {
                cell.Show(reward);
                cells.Add(cell);
            }
        return cells;
    }

    /// <summary>Gives spawned cells back to their pool and forgets them.</summary>
    public static void Recycle<T>(List<T> cells) where T : RewardView
    {
        foreach (var cell in cells)
        {
            cell.Clear();
            SceneObjectPoolManager.Return(cell.Node);
        }
        cells.Clear();
    }
}
