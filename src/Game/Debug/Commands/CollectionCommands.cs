/*
 * Writes the counts of the collecting activities straight into the player's save. Each command
 * needs the home map and a first field with the new count; for spring items and lanterns an empty
 * second field leaves the other figure alone.
 */
namespace Dwellory;

/// <summary>Cheats for the activities in which the wheel brings things to collect.</summary>
static class CollectionCommands
{
    static StorageCook Save => UserDataMoudule.Instance.StorageCook;

    public static Comand SetBells => new("Set spring items\n(count, chests)", Needs.First | Needs.World, Closes: true, input =>
    {
        var record = Save.SpringChallengeActivity;
        // One record serves each run of the activity. If it has no section for the current key,
        // its counts are from before and are zeroed, so an empty second field then means 0 chests.
        if (!record.SectionData.ContainsKey(SpringChallengeModel.Instance.StorageKey))
            (record.CurrItemCount, record.OpenedChestCount) = (0, 0);
        record.CurrItemCount = input.X;
        if (input.Second != "")
            record.OpenedChestCount = input.Y;
    });

    public static Comand SetLanterns => new("Set lanterns\n(count, rewards)", Needs.First | Needs.World, Closes: true, input =>
    {
        var key = LanternFestivalModel.Instance.StorageKey;
        // Lanterns have a record per key, and a missing one is created here so that the count has
        // somewhere to go.
        if (!Save.LanternFestivalActivity.TryGetValue(key, out var record))
            Save.LanternFestivalActivity[key] = record = new() { ExtraRewardBorthTime = new(Time.UtcMilliseconds) };
        record.CurrItemCount = input.X;
        if (input.Second != "")
            (record.ClaimedRewardCount, record.ExtraRewardBorthTime) = (input.Y, new(Time.UtcMilliseconds));
    });

    /// <summary>
    /// Unlike the lanterns, eggs get no new record: without one for the current key, Found ends the
    /// command and nothing is written.
    /// </summary>
    public static Comand SetEggs => new("Set eggs\n(count)", Needs.First | Needs.World, Closes: true, input =>
        CommandInput.Found(Save.ActivityEasterChallenge.GetValueOrDefault(
            EasterChallengeModel.Instance.StorageKey)).EggCount = input.X);
}
