/*
 * Tests the save on the local disk: what is written, when, and what the next start makes of it. A
 * test typically changes Cook or Common, plays for a while so that the save reaches Stage.Store,
 * then restarts and looks at the values read back. Entries such as StorageData are also read or
 * overwritten directly, to see the stored text or to damage it. LocalVersion rises with each
 * change and is stored apart from the data, so some tests compare both. Where the local save is
 * damaged, GetOrCreateProfile brings in the server's copy.
 */
using System.Text.Json.Nodes;

namespace Game.Tests.Storage;

public sealed class LocalSaveTests : SavedGame
{
    [Fact]
    public void What_was_played_is_there_after_the_program_was_killed()
    {
        // Time without changes comes first, so that 0.1 seconds are enough for the write below.
        // Right after another write, the changes would wait for the second to pass.
        Play(1.5);
        Cook.HomeLevel = 7;
        Cook.LevelProgressDic[1] = 1000005;
        Cook.BuildingInBag.AddRange([12, 13]);
        Cook.WorldMap.Add(1, new StorageCookWorld());
        Cook.WorldMap[1].WorldAreaData.Add(101, new StorageCookWorldArea { State = 2 });
        Cook.SpringChallengeActivity.CurrProbability = 2.5f;
        // Values that are easily lost on the way through text: a number too large for a long or an
        // exact double, and a name with quotes and characters beyond ASCII.
        Common.PlayerId = ulong.MaxValue;
        Common.FacebookName = "Zoë \"Z\" 🍰";
        Play(0.1);
        var (version, written) = (Save.LocalVersion, Time.UtcMilliseconds);

        Restart(later: TimeSpan.FromDays(1));
        Assert.InRange(written - (long)Common.UpdatedAt, 0, 100); // by this the player tells two copies apart
        Assert.Equal(version, Save.LocalVersion);
        Assert.Equal(7, Cook.HomeLevel);
        Assert.Equal(1000005, Cook.LevelProgressDic[1]);
        Assert.Equal([12, 13], Cook.BuildingInBag);
        Assert.Equal(2, Cook.WorldMap[1].WorldAreaData[101].State);
        Assert.Equal(2.5f, Cook.SpringChallengeActivity.CurrProbability);
        Assert.Equal(ulong.MaxValue, Common.PlayerId);
        Assert.Equal("Zoë \"Z\" 🍰", Common.FacebookName);
    }

    [Fact]
    public void Whoever_minimises_or_ends_the_game_loses_nothing()
    {
        // Nothing is played between the change and the restart, so only the call to leave can save
        // it. The levels differ, so the second round can't pass on what the first has stored.
        foreach (var (level, leave) in new (int, Action)[] { (7, () => Stage.TellPaused(true)), (8, Stage.TellQuitting) })
        {
            Cook.HomeLevel = level;
            leave();
            Restart();
            Assert.Equal(level, Cook.HomeLevel);
        }
    }

    [Fact]
    public void Killed_at_any_moment_the_disk_holds_a_whole_save_of_one_moment()
    {
        var file = Path.Combine(Machine.DataFolder, "store.json");
        using var store = new KeyValueStore(file);
        Stage.Store = store;
        HashSet<string> found = [];
        for (var moment = 1; found.Count < 5 && moment < 100_000; moment++)
        {
            // Ties the version to the content: moment 3 has homeExp 3 and version 1030. A file
            // mixed from two moments would fail the comparison at the end.
            Save.LocalVersion = 1000 + (ulong)moment * 10;
            Save.FromJson($"{{\"StorageCook\":{{\"homeExp\":{moment}}}}}");
            Save.SaveToLocal();
            store.Flush();
            // Reads the file at whatever point the writing has reached, until five different texts
            // are found. The limit ends the loop if nothing new appears.
            if (File.Exists(file))
                found.Add(File.ReadAllText(file));
        }

        Assert.Equal(5, found.Count);
        foreach (var text in found)
        {
            File.WriteAllText(file + ".copy", text);
            using var copy = new KeyValueStore(file + ".copy");
            Stage.Store = copy;
            Save.ReadFromLocal();
            Assert.Equal(1000 + (ulong)Cook.HomeExp * 10, Save.LocalVersion);
        }
    }

    [Fact]
    public void Each_change_of_a_list_or_dictionary_counts_once_and_reaches_the_disk()
    {
        var (bag, levels) = (Cook.BuildingInBag, Cook.LevelProgressDic);
        // The order matters, as each step works on what the last one has left. The bag goes from
        // 5, 3, 9, 4, 1 to 2, 3, 4, 1 after RemoveAt and to 1, 2, 3, 7 after the sort, and ends
        // empty. AddRange counts as one change for its five items.
        Action[] changes =
        [
            () => bag.AddRange([5, 3, 9, 4, 1]), () => bag[0] = 6, () => bag.Insert(1, 2), () => bag.Remove(9), () => bag.RemoveAt(0),
            () => bag.RemoveAll(static one => one == 4), () => bag.Add(7), () => bag.Sort(static (one, other) => one - other), bag.Reverse, bag.Clear,
            () => levels.Add(1, 11), () => levels[1] = 12, () => levels.Remove(1), () => levels[2] = 21, levels.Clear,
        ];
        foreach (var change in changes)
        {
            var version = Save.LocalVersion;
            change();
            Assert.Equal(version + 1, Save.LocalVersion);
            // Longer than the second for which changes may be held back.
            Play(1.1);
            Assert.Equal(BothOf(Save.ToJson()), BothOf(Utils.ReadFromLocal("StorageData", "")));
        }

        static (string?, string?) BothOf(string save)
        {
            var cook = JsonNode.Parse(save)!["StorageCook"]!;
            // A missing entry gives null, and then it has to be missing on both sides.
            return (cook["buildingInBag"]?.ToJsonString(), cook["levelProgressDic"]?.ToJsonString());
        }
    }

    [Fact]
    public void Changes_are_written_together_once_a_second_and_what_was_earned_at_once()
    {
        // After a pause, the first change is written at once. The next is still held back after
        // 0.8 seconds, and 0.3 more take it past the second.
        Play(3);
        Cook.HomeExp = 1;
        Play(0.1);
        Assert.Equal(1, Stored().HomeExp);

        Cook.HomeExp = 2;
        Play(0.8);
        Assert.Equal(1, Stored().HomeExp);
        Play(0.3);
        Assert.Equal(2, Stored().HomeExp);

        Cook.HomeExp = 3;
        // A changed resource doesn't wait for the second, and it takes the waiting HomeExp along,
        // because both are in the same stored text.
        Cook.UserResourceDic[101] = 50;
        Play(0.1);
        Assert.Equal((3, 50), Stored());
    }

    [Fact]
    public void The_first_start_gives_its_presents_once()
    {
        var presents = 0;
        Assert.True(Save.RunOnce(() => presents++));
        Save.SaveToLocal();
        Assert.False(Save.RunOnce(() => presents++));
        Restart();
        Assert.False(Save.RunOnce(() => presents++));

        // Clearing the save makes the next call the first one again, hence two presents in all.
        Save.ClearAll();
        Assert.True(Save.RunOnce(() => presents++));
        Assert.Equal(2, presents);
    }

    [Theory]
    [InlineData("not even Base64!")]
    [InlineData("AAAAAAAAAAAAAAAAAAAAAA==")]
    [InlineData("")]
    public void A_damaged_save_is_put_aside_and_the_servers_copy_goes_on(string damaged)
    {
        if (damaged != "")
            TestLog.Expect("The save is unreadable");
        Save.RunOnce(() => Cook.HomeLevel = 1);
        Cook.HomeLevel = 30;
        // The server has to hold level 30 before the damage, as it comes back from there.
        Save.GetOrCreateProfile(_ => { });
        Play(40);
        Assert.Contains("\"homeLevel\":30", server.Profile!.Json);
        Stage.Store.Set("StorageData", damaged);

        Restart();
        Assert.Equal(damaged, Stage.Store.GetString("StorageDataUnreadable"));
        Assert.True(Save.RunOnce(() => Cook.HomeLevel = 1));
        // An empty save is treated as unusable, but not as a loss.
        Assert.Equal(damaged != "", Save.IsLost);
        Save.GetOrCreateProfile(_ => { });
        Play(40);
        // The level 1 of the new start has given way to the server's 30, with no conflict left
        // open, and the check below shows that the 1 hasn't replaced the server's copy.
        Assert.Equal((false, false, 30), (Save.InConflict, Save.IsLost, Cook.HomeLevel));
        Assert.Contains("\"homeLevel\":30", server.Profile.Json);
        Restart();
        Assert.Equal(30, Cook.HomeLevel);
    }

    [Fact]
    public void Who_has_lost_their_game_here_and_has_no_copy_on_the_server_is_told_once()
    {
        TestLog.Expect("The save is unreadable");
        var told = 0;
        EventManager.Instance.Subscribe<ConfirmWindowEvent>(_ => told++);
        Cook.HomeLevel = 30;
        Play(2);
        Stage.Store.Set("StorageData", "not even Base64!");
        for (var start = 0; start < 2; start++)
        {
            Restart();
            Save.GetOrCreateProfile(static _ => { });
            Play(40);
            // The second start finds a save that can be read again, so the count stays at 1.
            Assert.Equal((1, false), (told, Save.IsLost));
        }
    }

    [Fact]
    public void A_lost_version_number_costs_no_progress()
    {
        TestLog.Expect("versions are unreadable");
        Cook.HomeLevel = 30;
        Play(2);
        Stage.Store.Set("StorageVersion", "AAAA");
        // Only the version is damaged, so the data stored apart from it must still be used.
        Restart();
        Assert.Equal(30, Cook.HomeLevel);
    }

    [Fact]
    public void Another_version_of_the_game_announces_itself_once()
    {
        List<string> heard = [];
        EventManager.Instance.Subscribe<NativeVersionChanged>(change => heard.Add($"{change.OldVersion} to {change.NewVersion}"));
        Play(5);
        Common.NaviveVersion = "3";
        Play(100);
        // The long play after the change brings a single message.
        Assert.Equal([$"3 to {TorvikNativeBridge.GetVersionCode()}"], heard);
    }

    /// <summary>
    /// Reads the stored text instead of the objects in memory, so it shows what a killed program
    /// would leave behind. Resource 101 counts as 0 while it has no entry, but homeExp has to be
    /// there.
    /// </summary>
    static (int HomeExp, int Gems) Stored()
    {
        var cook = JsonNode.Parse(Utils.ReadFromLocal("StorageData", ""))!["StorageCook"]!;
        return ((int)cook["homeExp"]!, (int?)cook["userResourceDic"]!["101"] ?? 0);
    }
}
