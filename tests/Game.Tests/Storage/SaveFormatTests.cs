/*
 * Pins down the text form of the save, how it is read back, and how changes are counted in
 * Save.LocalVersion. The tests fill the records, send them through Save or SaveText, and compare
 * exact text, values or steps of the version. One test walks over the record types by reflection,
 * so a new field is covered without a new test. Speed is judged by the bytes allocated for each
 * character of the save.
 */
namespace Game.Tests.Storage;

public sealed class SaveFormatTests : SavedGame
{
    [Fact]
    public void The_save_has_one_form_for_the_disk_the_server_and_those_who_look_inside()
    {
        Cook.UserResourceDic[101] = 5;
        Cook.UserResourceDic[501] = 1200;
        Cook.StoreData.DailySaleData.Add(new StorageDailySale { Id = 3, State = 1 });
        Cook.Privacy_agreed = true;
        // Null tells the two forms apart: ToJson writes it out, while the text kept in the local
        // store leaves the field away.
        Common.Locale = null!;
        var text = Save.ToJson();

        // The checks match names, order and nesting to the letter, odd spellings included, so
        // renaming or moving a field fails here. Numeric dictionary keys appear as quoted text.
        Assert.StartsWith("{\"StorageCommon\":{\"playerId\":0,\"deviceId\":\"\",", text);
        Assert.Contains("\"locale\":null", text);
        Assert.Contains("\"naviveVersion\":\"", text);
        Assert.Contains("\"marketing\":{\"tracker\":\"\",\"network\":\"\"", text);
        Assert.Contains(",\"StorageCook\":{\"isNotDeleteTest\":false,\"convertProfile\":false,\"homeLevel\":0,", text);
        Assert.Contains("\"userResourceDic\":{\"101\":5,\"501\":1200}", text);
        Assert.Contains("\"dailySaleData\":[{\"id\":3,\"state\":1}]", text);
        Assert.Contains("\"privacy_agreed\":true", text);
        Assert.Contains("\"day7bonus\":{", text);
        Assert.Contains("\"activityLastPurchaseTimeDict\":{}},\"giftClaims\":{},\"mailClaims\":{},\"coupons\":{}", text);

        Save.SaveToLocal();
        Assert.DoesNotContain("\"locale\":", Utils.ReadFromLocal("StorageData", ""));
    }

    [Fact]
    public void Reading_fills_what_is_there_and_counts_as_no_change()
    {
        Cook.HomeLevel = 4;
        Common.Email = "a@b.c";
        var version = Save.LocalVersion;
        // Holds what a reader has to bear: unknown fields, nulls, absent fields and the largest
        // ulong. The level isn't mentioned and stays 4, the null leaves the email as it was, and
        // the null entry "b" is not added.
        Save.FromJson("""
            {"StorageCook":{"homeExp":9,"fromTheFuture":{"a":[1]},"taskModel":{"taskDict":{"7":1},"dailyTask":{"id":2}},
             "jobData":{"3":{"jobType":3,"endTime":18446744073709551615}},"worldGuideData":{"a":true,"b":null}},
             "StorageCommon":{"email":null},"Unknown":1}
            """);

        Assert.Equal(version, Save.LocalVersion);
        Assert.Equal((4, 9, "a@b.c"), (Cook.HomeLevel, Cook.HomeExp, Common.Email));
        Assert.Equal((1, 2), (Cook.TaskModel.TaskDict[7], Cook.TaskModel.DailyTask.Id));
        Assert.Equal(ulong.MaxValue, Cook.JobData[3].EndTime);
        Assert.Equal(["a"], Cook.WorldGuideData.Keys);
    }

    /// <summary>What a setter turns round, or doesn't tell, is lost at the next start.</summary>
    [Fact]
    public void Every_field_keeps_what_it_is_given_and_asks_once_to_be_written()
    {
        // The records made here belong to no running save, yet their setters move
        // Save.LocalVersion, which is what the test measures. Each type needs a constructor
        // without parameters.
        foreach (var type in typeof(StorageBase).Assembly.GetTypes().Where(static type => type.IsSubclassOf(typeof(StorageBase))))
        {
            var (record, read) = (Activator.CreateInstance(type), Activator.CreateInstance(type));
            // Properties without a setter are passed over, since there is nothing to assign.
            var fields = type.GetProperties().Where(static field => field.CanWrite).ToList();
            foreach (var field in fields)
            {
                // Turns 7 into whatever the property holds, such as "7" for text or true for a
                // bool. Countdown can't be converted to and is built directly.
                var value = field.PropertyType == typeof(Countdown) ? new Countdown(7, 7) : Convert.ChangeType(7, field.PropertyType);
                var version = Save.LocalVersion;
                field.SetValue(record, value);
                // The second, equal assignment must not count, so the version moves by exactly 1
                // for the pair. The field's name stands in the compared tuple so that a failure
                // tells which field it was.
                field.SetValue(record, value);
                Assert.Equal(($"{type.Name}.{field.Name}", value, 1ul), ($"{type.Name}.{field.Name}", field.GetValue(record), Save.LocalVersion - version));
            }
            SaveText.Read(SaveText.Write((ISaved)record!, withNulls: false), (ISaved)read!);
            Assert.All(fields, field => Assert.Equal(field.GetValue(record), field.GetValue(read)));
        }
    }

    [Fact]
    public void Builds_with_the_same_key_read_each_other_s_saves()
    {
        // Gives the bytes 0, 1, 2 and so on as Base64: 0 to 31 for the key and 0 to 15 for the
        // vector. With both fixed, the encrypted text is the same on each run, and the letter ë
        // makes it depend on the text encoding too.
        static string Bytes(int count) => Convert.ToBase64String([.. Enumerable.Range(0, count).Select(number => (byte)number)]);
        ConfigurationController.Instance = ConfigurationController.Instance with { RijndaelKey = Bytes(32), RijndaelIV = Bytes(16) };
        Restart();
        Assert.Equal("7oezLiS94r1D5Q8ejkC7PQ==", Convert.ToBase64String(RijndaelManager.Instance.EncryptStringToBytes("Zoë")));
    }

    /// <summary>
    /// The number is how far the version must move from the state set up in
    /// Each_change_counts_once. Removing a missing key or clearing an empty list counts although
    /// nothing differs afterwards, and AddRange counts once for all five items. The text built with
    /// new string is another object with equal content, so the comparison has to go by value.
    /// </summary>
    public static readonly TheoryData<string, Action<StorageCook>, int> Changes = new()
    {
        { "a new value", cook => cook.HomeLevel = 2, 1 },
        { "the old value", cook => cook.HomeLevel = 1, 0 },
        { "a new amount", cook => cook.UserResourceDic[101] = 6, 1 },
        { "the old amount", cook => cook.UserResourceDic[101] = 5, 0 },
        { "removing what isn't there", cook => cook.UserResourceDic.Remove(9), 1 },
        { "clearing an empty list", cook => cook.UnlockedSpinIdList.Clear(), 1 },
        { "five items at once", cook => cook.BuildingInBag.AddRange([1, 2, 3, 4, 5]), 1 },
        { "the old item", cook => cook.BuildingInBag[0] = 77, 0 },
        { "a copy that is no part of the save", cook => cook.BuildingInBag.ConvertAll(id => id).Add(1), 0 },
        { "inside an entry", cook => cook.JobData[1].EndTime = 5, 1 },
        { "the old text", cook => cook.ExtensionData["a"].Parm1 = new string('x', 1), 0 },
    };

    /// <summary>
    /// The cases hold delegates, which the test runner can't serialise, so they are listed when the
    /// test runs and not at discovery.
    /// </summary>
    [Theory]
    [MemberData(nameof(Changes), DisableDiscoveryEnumeration = true)]
    public void Each_change_counts_once(string what, Action<StorageCook> change, int counted)
    {
        Cook.HomeLevel = 1;
        Cook.UserResourceDic[101] = 5;
        Cook.BuildingInBag.Add(77);
        Cook.JobData.Add(1, new StorageJob());
        Cook.ExtensionData.Add("a", new StorageExtensionData { Parm1 = "x" });
        // Read after the preparations, which move the version themselves.
        var version = Save.LocalVersion;
        change(Cook);
        Assert.True(counted == (int)(Save.LocalVersion - version), what);
    }

    [Fact]
    public void A_whole_year_of_play_is_written_and_read_quickly()
    {
        // Builds 12 areas with 40 points of 4 buildings, 1920 buildings in all. The keys stay
        // unique because point * 10 + building is at most 393: area 101, point 2, building 3 gives
        // 101023.
        for (var area = 101; area <= 112; area++)
        {
            var record = new StorageCookWorldArea { State = 2 };
            for (var point = 0; point < 40; point++)
            {
                var built = new StorageCookBuildPoint { BuildingId = point };
                for (var building = 0; building < 4; building++)
                    built.BuildData.Add(area * 1000 + point * 10 + building, new StorageCookBuild { Tag = 3 });
                record.BuildPointData.Add(area * 1000 + point, built);
            }
            if (!Cook.WorldMap.ContainsKey(1))
                Cook.WorldMap.Add(1, new StorageCookWorld());
            Cook.WorldMap[1].WorldAreaData.Add(area, record);
        }
        for (var level = 1000001; level <= 1000400; level++)
            Cook.EnterLevelCount.Add($"{level}", 3);
        for (var activity = 0; activity < 60; activity++)
            Cook.LevelRushActivity.Add($"Activity_{activity}", new StorageCookLevelRushActivity { Round = 4, Claimed = true });

        // Memory stands in for time, which depends on the machine: what is slow here makes objects for each value.
        var length = Save.ToJson().Length;
        // The limits are bytes for each character of the save. The division drops the remainder,
        // so 12.9 still passes as 12. Saving comes first, which gives the reading below this very
        // save to work on.
        Assert.InRange(Allocated(Save.SaveToLocal) / length, 0, 12);
        Assert.InRange(Allocated(Save.ReadFromLocal) / length, 0, 40);

        // The first run isn't measured, so what is made just once, such as caches, stays out of
        // the count. The counter covers the current thread alone.
        static long Allocated(Action action)
        {
            action();
            var before = GC.GetAllocatedBytesForCurrentThread();
            action();
            return GC.GetAllocatedBytesForCurrentThread() - before;
        }
    }
}
