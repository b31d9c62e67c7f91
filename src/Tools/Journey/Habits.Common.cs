namespace Dwellory.Tools;

// Settings and the windows that every feature uses.
sealed partial class Habits
{
    static Rows CommonRows => new()
    {
        [typeof(CommonSetController)] = static (_, window) => Leave(window),
    };

    bool CommonErrands() => false;
}
