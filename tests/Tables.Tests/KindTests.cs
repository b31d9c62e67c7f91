/*
 * Compares the tables of kinds with the types they describe, sorted, so that a missing, surplus or
 * doubled row fails.
 */
namespace Dwellory.Tables.Tests;

public sealed class KindTests
{
    [Fact]
    public void Every_kind_has_a_row_that_tells_the_game_what_to_do_with_it()
    {
        Assert.Equal(Enum.GetValues<EDailyTaskType>(), DailyTaskKind.All.Select(static kind => kind.Type).Order());
        Assert.Equal(Enum.GetValues<ProductType>(), ProductKind.All.Select(static kind => kind.Type).Order());
        // These types are constants of a class, not an enum, hence the reflection.
        Assert.Equal(typeof(StoryTriggerType).GetFields().Select(static type => (int)type.GetRawConstantValue()!).Order(), StoryStart.All.Select(static start => start.Type).Order());
    }
}
