/*
 * Plays the same stretch of cooking in two new games, one after the other, and compares the
 * stories they tell line by line. A robot cooks while the test clicks the windows away.
 */
using Dwellory.Tools;
using Game.Tests.App;

namespace Game.Tests.Cooking;

public sealed class ScriptedRunTests
{
    [Fact]
    public void Ten_minutes_of_cooking_go_the_same_way_twice()
    {
        Assert.Equal(Cook(), Cook());

        static List<string> Cook()
        {
            // Disposed when Cook returns, so the first game is gone before the second begins.
            using var game = new NewGame();
            return game.CookForTenMinutes();
        }
    }

    sealed class NewGame : BuiltGame
    {
        /// <summary>The robot goes from level to level. Tells when each was over, what was won by then, and where chance stood.</summary>
        public List<string> CookForTenMinutes()
        {
            PlayUntilHome();
            List<string> story = [];
            // The time is checked only between levels, so the last level may end after the 600
            // seconds.
            for (var level = 1; Time.Now < 600; level++)
            {
                GameRun.Enter(LevelIds.Of(1, level)).SceneFsmGame.Robot!.Running = true;
                PlayUntil(static () =>
                {
                    // Only the click matters, not whether it hit anything, so its result is
                    // dropped.
                    _ = Time.Frame % 30 == 0 && GameRun.Click("ConfirmButton", "CloseButton", "close");
                    return Scene == SceneType.World;
                });
                // Drawing a number shows a difference in the use of chance even where frame and
                // energy agree.
                story.Add($"level {level} over in frame {Time.Frame} with {UserDataMoudule.Instance.SpinEnergy} energy, chance {Stage.Random.Next()}");
            }
            return story;
        }
    }
}
