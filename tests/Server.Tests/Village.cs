/*
 * Runs a real GameServer in a temporary folder, on tables held here as JSON text and on a clock
 * that tests control. Found writes the content and opens the server, Enter logs a client in, and
 * Restart opens a new server on the same data and clock. The server gets its tables through Read,
 * which hands out the constants by path. SetClock keeps time and timer apart: Pass moves the time,
 * Ring runs the timer's callback.
 */
using Dwellory.Tables;
using TorvikSDK.Network.API.Protocol;

namespace Dwellory.Server.Tests;

/// <summary>A server with a clock of its own, small tables and a data folder that outlives it.</summary>
sealed class Village : ITableTexts, IAsyncDisposable
{
    /// <summary>
    /// The other constants lean on these ids: shop item 6 is in the promotions of Calendar, 16 in
    /// the inline table in Read, and items 101 and 401 in many rewards. Lists in a bundle pair up
    /// by position, so item 10 holds 200 of 101 and 300 of 401.
    /// </summary>
    const string Common = """
        { "global": [ { "FBFriendEnergyDailyClaimLimitation": 1, "InitialFriendTreeCoin": 30, "CookingMap1Level1Spin": 100000, "FriendTreeSpecialGiftReward": "601,100#101,50" } ],
          "dynamictimeline": [ {} ],
          "resource": [ { "Id": 101, "Name": "Diamond" }, { "Id": 401, "Name": "SpinEnergy" }, { "Id": 601, "Name": "Apple" } ],
          "shop": [ { "Id": 1, "Product_Id": "gems", "ProductType": 0, "Amount": 80 },
                    { "Id": 6, "Product_Id": "spins", "ProductType": 1, "Amount": 100 },
                    { "Id": 10, "Product_Id": "bundle", "ProductType": 3 },
                    { "Id": 13, "Product_Id": "tree", "ProductType": 18 },
                    { "Id": 16, "Product_Id": "rescue", "ProductType": 12 } ],
          "bundle": [ { "ShopItemId": 10, "BundleItemList": [101, 401], "BundleItemCountList": [200, 300] } ],
          "shopdailysale": [ { "Id": 4, "Content": "401,30" } ] }
        """;

    /// <summary>
    /// Area 300 is in no world here, and point 3101670 is named by an OpenValue without having a
    /// row of its own.
    /// </summary>
    const string Home = """
        { "homelevel": [ { "HomeLevel": 1, "HomeEXP": 30, "LevelupReward": "101,5#401,20" }, { "HomeLevel": 2, "HomeEXP": 75, "LevelupReward": "101,5#401,20" },
                         { "HomeLevel": 3, "HomeEXP": 135, "LevelupReward": "101,5#401,20" } ],
          "friendtreelevel": [ { "Level": 1, "Limit": 30, "RefillTime": 3600, "RefillAmount": 10 }, { "Level": 2, "Limit": 45, "RefillTime": 3600, "RefillAmount": 15 } ],
          "worlds": [ { "WorldId": 1, "AreaId": "100#101" } ],
          "areas": [ { "AreaId": 100, "JoinMaxArea": 1, "HungPoint": "3100030#3100310" }, { "AreaId": 101, "JoinMaxArea": 1, "HungPoint": "3101620" }, { "AreaId": 300 } ],
          "buildingpoints": [ { "Id": 3100030, "DefaultBuilding": 13000301 }, { "Id": 3100310, "DefaultBuilding": 31003100, "ReplaceableBuilding": "31003101#31003105" },
                              { "Id": 3101620, "DefaultBuilding": 31016200, "ReplaceableBuilding": "31016201" }, { "Id": 3100560, "OpenValue": "3101670" } ],
          "building": [ { "BuildingId": 13000301 }, { "BuildingId": 31003101, "OpenType": 1, "OpenResource": 501, "HomeEXP": 40 },
                        { "BuildingId": 31003105, "OpenType": 1, "OpenResource": 21100001 }, { "BuildingId": 31016201, "OpenType": 1, "OpenResource": 501 } ] }
        """;

    /// <summary>
    /// Slot 1 has two rows, which meet without overlapping: stages 1 to 2 and 3 to 9. Slot 2 begins
    /// at stage 3, so the Odds of the rows for stage 1 add up to 8 and for stage 3 to 9. Bets 2 and
    /// 3 ask for home levels 6 and 10, above the three levels in Home.
    /// </summary>
    const string Wheel = """
        { "stage": [ { "Stage": 1, "BuildingPoint": 3101620, "CoinUnit": 50 }, { "Stage": 3, "BuildingPoint": 3101670, "CoinUnit": 100 } ],
          "slot": [ { "Slot": 0, "FromStage": 1, "UntilStage": 9, "Type": 0, "Amount": 1, "Odds": 4 },
                    { "Slot": 1, "FromStage": 1, "UntilStage": 2, "Type": 0, "Amount": 2, "Odds": 1 }, { "Slot": 1, "FromStage": 3, "UntilStage": 9, "Type": 5, "Amount": 1, "Odds": 1 },
                    { "Slot": 2, "FromStage": 3, "UntilStage": 9, "Type": 4, "Amount": 1, "Odds": 1 }, { "Slot": 3, "FromStage": 1, "UntilStage": 9, "Type": 3, "Amount": 1, "Odds": 1 },
                    { "Slot": 4, "FromStage": 1, "UntilStage": 9, "Type": 1, "Amount": 3, "Odds": 1 }, { "Slot": 5, "FromStage": 1, "UntilStage": 9, "Type": 2, "Amount": 20, "Odds": 1 } ],
          "bet": [ { "Bet": 1, "HomeLevel": 1 }, { "Bet": 2, "HomeLevel": 6 }, { "Bet": 3, "HomeLevel": 10 } ],
          "visitbox": [ { "Box": 0, "Odds": 1, "ItemId": 501, "Min": 2, "Max": 4 }, { "Box": 1, "Odds": 1, "ItemId": 21121, "Min": 1, "Max": 1 },
                        { "Box": 2, "Odds": 1 }, { "Box": 3, "Odds": 1, "ItemId": 21122, "Min": 1, "Max": 1 } ] }
        """;

    const string Tasks = """
        { "dailytask": [ { "Id": 1, "Reward": 401, "RewardCount": 20 } ], "dailytaskbonus": [ { "Id": 1, "Bonus": "401,20#101,10" } ] }
        """;

    /// <summary>
    /// The bonus list names rows of the bonus table by id. Row 8 has equal bounds and so a fixed
    /// amount of 15, while row 7 spans 1 to 9; video 1001 has no bonus.
    /// </summary>
    const string Videos = """
        { "configrewardad": [ { "id": 1, "limitPerDay": 2, "bonus": [7, 8] }, { "id": 1001, "limitPerDay": 4 } ], "bonus": [ { "id": 7, "rewardid": 101, "min": 1, "max": 9 }, { "id": 8, "rewardid": 401, "min": 15, "max": 15 } ] }
        """;

    /// <summary>
    /// Where Length equals Every, one round ends as the next begins; "early" is the entry with a
    /// gap. The bundle "ui/streak" needs the file that Found writes, and the letter's title needs
    /// its key in the locale table in Read.
    /// </summary>
    const string Calendar = """
        { "event": [ { "Id": "streak", "Type": "OPS_EVENT_TYPE_WIN_STREAK", "Length": 86400, "Every": 86400, "RewardLength": 3600, "Bundles": ["ui/streak"] },
                     { "Id": "summer", "Type": "OPS_EVENT_TYPE_EXTERNAL_RESTAURANT", "Length": 86400, "Every": 86400 } ],
          "letter": [ { "Id": "hello", "After": 86400, "Length": 86400, "Title": "&key.letter_hello", "Reward": "601,10" } ],
          "promotion": [ { "Id": "free", "Type": "BUY_GET_FREE", "Length": 86400, "Every": 86400, "ShopItemId": 6, "Count": 2, "BuildingPoint": 3101620 },
                         { "Id": "early", "Type": "SECOND_DISCOUNT", "Length": 3600, "Every": 86400, "ShopItemId": 6, "Count": 2 } ],
          "coupon": [ { "Id": "WELCOME", "Until": 86400, "Reward": "401,50" } ] }
        """;

    readonly string folder = Directory.CreateTempSubdirectory("village").FullName;
    GameServer? server;

    public SetClock Clock { get; } = new();

    public bool AllowsCheats { get; set; }

    public int? CalendarDay { get; set; }

    public string DataFolder => Path.Combine(folder, "data");

    /// <summary>
    /// Null until Open has finished, which Found sees to; after Restart it is the new server.
    /// </summary>
    public GameServer Server => server!;

    /// <summary>The built content, for tests that put something into it.</summary>
    public string ContentFolder => Path.Combine(folder, "content");

    public static async Task<Village> Found()
    {
        // Most tables are missing here, and nobody needs to hear of it.
        TableLog.Error = _ => { };
        var village = new Village();
        // This also creates the content folder, so it comes before Open hands that folder to the
        // server.
        village.Write("ui/streak.ab", "streak");
        await village.Open();
        return village;
    }

    /// <summary>Puts a bundle or version file into the built content.</summary>
    public void Write(string name, string text)
    {
        var file = Path.Combine(ContentFolder, "android", name);
        Directory.CreateDirectory(Path.GetDirectoryName(file)!);
        File.WriteAllText(file, text);
    }

    /// <summary>
    /// The settings are passed on here, and Found has already opened the server when a test gets
    /// the village. A change to AllowsCheats or CalendarDay therefore needs a Restart to count. The
    /// fixed seed makes the random numbers begin with the same sequence at every start.
    /// </summary>
    public async Task Open() => server = await GameServer.Start(new ServerOptions
    {
        DataFolder = DataFolder,
        Tables = GameTables.Load(this),
        Content = new BuiltContent(ContentFolder),
        Clock = Clock,
        AllowsCheats = AllowsCheats,
        CalendarDay = CalendarDay,
        Random = new Random(1),
    });

    public async Task Restart()
    {
        // The old server is closed first, so that two never work on the same data folder at once.
        // Clients made before were given the old server.
        await Server.DisposeAsync();
        await Open();
    }

    /// <summary>A client that has logged in with its device.</summary>
    public async Task<Client> Enter(string device = "device")
    {
        var client = new Client(Server);
        // The login itself goes out before there is a token; its answer brings the one for later
        // requests.
        client.Token = (await client.Ask<SLogin>(Client.Login(device, Server.Secret))).Token;
        return client;
    }

    /// <summary>
    /// Paths must match exactly. Null stands for a table that is missing, which is the case for any
    /// path not listed.
    /// </summary>
    public string? Read(string path) => path switch
    {
        GameConfigManager.Path => Common,
        DecorationConfigManager.Path => Home,
        WheelConfigManager.Path => Wheel,
        TaskConfigManager.Path => Tasks,
        AdConfigManager.Path => Videos,
        CalendarConfigManager.Path => Calendar,
        MoreguestBundleConfigManager.Path => """{"config":[{"ShopItemId":16,"RewardItemList":[8,401],"RewardItemCountList":[5,70]}]}""",
        "Configs/EventConfig/streak" => """{"activityconfig":[]}""",
        "Configs/LocaleConfig/locale_en" => """[{"Key":"letter_hello","Value":"Hello there"}]""",
        _ => null,
    };

    public async ValueTask DisposeAsync()
    {
        // The server goes first, as it may still use files in the folder, which holds both data
        // and content.
        await Server.DisposeAsync();
        Directory.Delete(folder, recursive: true);
    }
}

/// <summary>A clock that only moves when a test moves it.</summary>
sealed class SetClock : TimeProvider
{
    /// <summary>
    /// Starting at noon UTC leaves twelve hours before the date changes: Pass of 11 hours stays on
    /// 1 January, 12 hours reach 2 January.
    /// </summary>
    DateTimeOffset now = new(2030, 1, 1, 12, 0, 0, TimeSpan.Zero);

    public override DateTimeOffset GetUtcNow() => now;

    // The server's own timer would come at any moment of a test: it rings when it is told to.
    public override ITimer CreateTimer(TimerCallback callback, object? state, TimeSpan dueTime, TimeSpan period)
    {
        // Ring runs the callback at once on the caller's thread. It keeps the latest timer only,
        // so after a Restart it belongs to the new server if that has created one.
        Ring = () => callback(state);
        // The caller still gets a real timer to hold and dispose, but the infinite times keep it
        // from firing; dueTime and period are ignored.
        return base.CreateTimer(callback, state, Timeout.InfiniteTimeSpan, Timeout.InfiniteTimeSpan);
    }

    /// <summary>
    /// Does nothing until a timer has been created, so it is never null.
    /// </summary>
    public Action Ring { get; private set; } = static () => { };

    /// <summary>
    /// Moves the time without ringing: a test that wants the timer's work done at the new time
    /// calls Ring afterwards.
    /// </summary>
    public void Pass(TimeSpan time) => now += time;
}
