namespace Dwellory;

/// <summary>The game's scenes. It comes with the object "GameRoot"; there is one for the whole run.</summary>
public sealed class SceneFsm : Component
{
    readonly FsmStateMachine<SceneFsm> mFsm;
    readonly Dictionary<SceneType, FsmState<SceneFsm>> mStateDictionary = new()
    {
        [SceneType.Launch] = new SceneFsmLaunch(),
        [SceneType.Login] = new SceneFsmLogin(),
        [SceneType.CG] = new SceneFsmCG(),
        [SceneType.World] = new SceneFsmWorld(),
        [SceneType.Game] = new SceneFsmGame(),
        [SceneType.UpgradeShop] = new SceneFsmUpgradeShop(),
        [SceneType.Visit] = new SceneFsmFriendWorld(),
        [SceneType.Steal] = new SceneFsmStealWorld(),
    };

    public SceneFsm() => mFsm = new FsmStateMachine<SceneFsm>(this);

    public static SceneFsm mInstance { get; private set; } = null!;

    public static bool IsAtHome => mInstance.GetCurrSceneType() == SceneType.World;
    public static bool IsInLevel => mInstance.GetCurrSceneType() == SceneType.Game;

    protected override void OnCreated() => mInstance = this;

    /// <summary>Enters the first scene.</summary>
    public void InitState() => mFsm.InitCurrentState(mStateDictionary[SceneType.Launch], [SceneType.Launch]);

    /// <summary>Leaves the current scene and enters another one, both within this call.</summary>
    public void ChangeScene(SceneType type, params object[] objs) => mFsm.ChangeState(mStateDictionary[type], objs);

    /// <summary>Changes the scene two frames later.</summary>
    [NotUsed]
    public async Task ChangeState(SceneType type, params object[] objs)
    {
        await Wait.Frame;
        await Wait.Frame;
        ChangeScene(type, objs);
    }

    /// <summary>Enters a scene as if nothing had been before: <see cref="GetPreSceneType"/> keeps its answer.</summary>
    public void ForceChangeToState(SceneType type) => mFsm.InitCurrentState(mStateDictionary[type], []);

    public void UpdateCurrFSM(float deltaTime) => mFsm.FsmUpdate(deltaTime);

    public SceneType GetCurrSceneType() => TypeOf(mFsm.GetCurrentState());
    public SceneType GetPreSceneType() => TypeOf(mFsm.GetPreviousState());

    SceneType TypeOf(FsmState<SceneFsm>? state)
    {
        foreach (var (type, known) in mStateDictionary)
            if (known == state)
                return type;
        return default;
    }
}
