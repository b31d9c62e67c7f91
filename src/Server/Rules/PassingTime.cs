namespace Dwellory.Server;

/// <summary>Changes players as of now: before anything else they get what time has brought them.</summary>
sealed class PassingTime(Economy economy, Callers callers, Friends friends, TimeProvider clock)
{
    public T Change<T>(Player player, Func<T> change) => player.Change(() =>
    {
        player.LookAtClock(clock.Now());
        economy.Grow(player);
        callers.ComeBy(player);
        friends.Act(player);
        var result = change();
        economy.SetClocks(player.State);
        return result;
    });

    public void Pass(Player player) => Change(player, () => true);
}
