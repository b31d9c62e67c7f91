namespace Dwellory.Tables;

/// <summary>What a daily task can ask for.</summary>
public enum EDailyTaskType
{
    COOK = 1,
    DISH = 2,
    LIKE = 3,
    SPIN = 4,
    FRIEND_COIN = 5,
    VISIT = 6,
    STEAL = 7,
    ULTRA = 8,
    INSTANT = 9,
    DOUBLE = 10,
    AUTO_SERVE = 11,
}

/// <summary>Where the button "Go" of a daily task leads.</summary>
public enum TaskPlace { Kitchen, Wheel, AppleTree }

/// <summary>
/// Where each kind of daily task is counted, and where its "Go" leads. A new kind is a row here, and a call of "TaskProgressEvent.Book"
/// where the game decides what it counts; one that counts a boost needs only the row.
/// </summary>
/// <param name="Boost">The boost whose use counts; -1 for none.</param>
public sealed record DailyTaskKind(EDailyTaskType Type, string Word, TaskPlace Place, int Boost = -1) : IKinds
{
    public static IReadOnlyList<DailyTaskKind> All { get; } =
    [
        new(EDailyTaskType.COOK, "Cook", TaskPlace.Kitchen), // a won level
        new(EDailyTaskType.DISH, "Dish", TaskPlace.Kitchen), // a food served, where a level asks for dishes
        new(EDailyTaskType.LIKE, "Like", TaskPlace.Kitchen), // a happy customer, where a level asks for likes
        new(EDailyTaskType.SPIN, "Spin", TaskPlace.Wheel), // a spin, whatever was bet
        new(EDailyTaskType.FRIEND_COIN, "Apple", TaskPlace.AppleTree), // an apple, wherever it comes from
        new(EDailyTaskType.VISIT, "Visit", TaskPlace.Wheel), // a visit, at its end
        new(EDailyTaskType.STEAL, "Steal", TaskPlace.Wheel), // a steal, when the server has allowed it
        new(EDailyTaskType.ULTRA, "SuperCook", TaskPlace.Kitchen, ConstDefine.RESOURCE_ULTRA_COOKER_ID),
        new(EDailyTaskType.INSTANT, "InstantCook", TaskPlace.Kitchen, ConstDefine.RESOURCE_INSTANT_COOK_ID),
        new(EDailyTaskType.DOUBLE, "DoublePay", TaskPlace.Kitchen, ConstDefine.RESOURCE_DOUBLE_PRICE_ID),
        new(EDailyTaskType.AUTO_SERVE, "AutoServe", TaskPlace.Kitchen, ConstDefine.RESOURCE_AUTO_SERVE_ID),
    ];

    public static IReadOnlyDictionary<string, int> Words { get; } = All.ToDictionary(static kind => kind.Word, static kind => (int)kind.Type);

    /// <summary>A server may send a task of a kind that this version doesn't know.</summary>
    public static DailyTaskKind Of(EDailyTaskType type) => All.FirstOrDefault(kind => kind.Type == type) ?? new(type, "", TaskPlace.Kitchen);
}
