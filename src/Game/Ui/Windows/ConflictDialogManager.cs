using System.Text.Json;

namespace Quenlo;

/// <summary>
/// Decides whether a window may appear over those that are open. Each has an order; a higher one keeps lower ones away,
/// except its friends.
/// </summary>
[NotUsed]
public sealed class ConflictDialogManager : Manager<ConflictDialogManager>
{
    /// <param name="OrderId">Windows below 1 never conflict.</param>
    /// <param name="Friends">Windows that may appear over this one although they are lower.</param>
    public sealed record OrderConfig(int OrderId, string DialogName, List<string>? Friends);

    sealed record Table(List<OrderConfig>? order);

    static readonly string[] friendsOfAll =
        ["Common/Pause", "Common/Exit", "Common/BigMagicPuddingStore", "Common/Moreguest", "Common/LevelFailedUI", "Common/ChooseProgress"];

    public List<OrderConfig> OrderConfigs { get; private set; } = [];

    public void InitConfigs() => InitConfigs(ResourcesManager.Instance.LoadResource<string>("Configs/CommonConfig/conflict"));

    public void InitConfigs(string? table)
    {
        if (string.IsNullOrEmpty(table))
            DebugUtil.LogError("Load conflict config error!");
        else
            OrderConfigs = JsonSerializer.Deserialize<Table>(table)?.order ?? [];
    }

    public int GetWindowOrder(string windowName) => Find(windowName)?.OrderId ?? -1;

    public List<string> GetFrinends(string windowName) => [.. friendsOfAll, .. Find(windowName)?.Friends ?? []];

    /// <summary>Whether a window must not appear now.</summary>
    public bool CheckConflict(string windowName, IReadOnlyDictionary<string, UIWindow> windows)
    {
        var order = GetWindowOrder(windowName);
        return order >= 1 && windows.Any(open =>
            open.Value.IsWindowOpened && GetWindowOrder(open.Key) > order && !GetFrinends(open.Key).Contains(windowName));
    }

    OrderConfig? Find(string windowName) => OrderConfigs.Find(row => row.DialogName == windowName);
}
