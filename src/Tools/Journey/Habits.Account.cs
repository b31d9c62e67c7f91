namespace Dwellory.Tools;

// Login and profile.
sealed partial class Habits
{
    static Rows AccountRows => [];
}
