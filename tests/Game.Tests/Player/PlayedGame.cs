/*
 * Prepares a game for the tests of this folder: it loads small tables from text, starts the
 * application with its storage, and puts Heart into the scene tree so that time played also moves
 * the modules. OnStarted does this in a fixed order, and a class that overrides it has to call the
 * base first. Tests then use the shortcuts Player, Jobs and Reason, and Hear to record events.
 */
using Dwellory.Tables.Tests;
using Game.Tests.Storage;

namespace Game.Tests.Player;

/// <summary>An installed game with small tables and all its modules, after the login.</summary>
public abstract class PlayedGame : SavedGame
{
    protected const int Gems = ConstDefine.RESOURCE_GEM_ID, Energy = ConstDefine.RESOURCE_ENERGY_ID;
    protected static readonly DIZE.ItemChangeReasonArgs Reason = new(ItemChangeReason.Debug);

    /// <summary>
    /// The tests repeat these figures in their expectations, so a change here has to be carried
    /// over, for example EnergyRefillTime to the 1800 seconds of EnergyTests. A LevelupReward lists
    /// pairs of resource and amount, parted by #.
    /// </summary>
    static readonly WrittenTexts texts = new()
    {
        ["Configs/CommonConfig/game"] = """
            {"global":[{"MaxUserEnergy":5,"EnergyRefillTime":1800,"EnergyRefillAmount":1,"EnergyGemPrice":10,"GemInitialAmount":50,
              "BuildingCoinInitialAmount":200,"CandyInitialAmount":1,"InviteRewardLevel":1000010}],
             "dynamictimeline":[{}],"boosts":[{"Id":1,"InitAmount":2},{"Id":2,"InitAmount":0}]}
            """,
        ["Configs/WorldConfig/world"] = """{"worlds":[{"WorldId":1}],"world1":[{"MapId":1},{"MapId":2}]}""",
        ["Configs/Map1Config/mapconfigs"] = """
            {"level":[{"LevelId":1000001},{"LevelId":1000002}],
             "upgrade":[{"Id":7,"Level":0},{"Id":7,"Level":1},{"Id":8,"Level":0}]}
            """,
        ["Configs/DecorationConfig/decoration"] = """
            {"homelevel":[{"HomeLevel":1,"HomeEXP":100,"LevelupReward":"101,5#401,3"},{"HomeLevel":2,"HomeEXP":150,"LevelupReward":"501,7"},
              {"HomeLevel":3,"HomeEXP":300}],
             "buildingpoints":[{"Id":3100010,"DefaultBuilding":12}],"building":[{"BuildingId":12}],
             "candybuildinglevel":[{"Level":1,"RefillAmount":3}]}
            """,
    };

    protected static UserDataMoudule Player => UserDataMoudule.Instance;
    protected static JobModule Jobs => JobModule.Instance;

    protected override void OnStarted()
    {
        // The small tables leave most files out, which is no error here.
        TableLog.Error = static _ => { };
        Config.Tables = GameTables.Load(texts);
        // TableLog.Error is static, so the silent handler would otherwise stay in place for
        // whatever loads tables later.
        TableLog.Error = Log.Error;
        GameMain.App = new GameApp();
        GameMain.App.Init();
        GameMain.App.InitStorage();
        Stage.Root.AddChild("App").Add<Heart>();
        Stage.Root.AddChild("Scenes").Add<SceneFsm>();
        // The values are dropped; what counts is that both instances have been asked for before a
        // test begins.
        _ = EnergyModel.Instance;
        _ = EventDispatcher.Instance;
    }

    /// <summary>
    /// The list returned is live and grows as events arrive, so call this before the step that
    /// should raise them. The cast fails if the name belongs to an event of another class than T.
    /// </summary>
    protected static List<T> Hear<T>(string type) where T : BaseEvent
    {
        List<T> heard = [];
        EventDispatcher.Instance.AddEventListener(type, happened => heard.Add((T)happened));
        return heard;
    }

    /// <summary>Moves the modules on, as the running game does.</summary>
    sealed class Heart : Component
    {
        protected override void OnUpdate(float seconds) => GameMain.App.ModuleMgr.Update(seconds);
    }
}
